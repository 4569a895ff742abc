/*
 * Tries out what the app asks of the device: sounds, the device id, notifications and drawing a QR
 * code on a canvas. The id and the code are filled in once after mounting, while sounds and
 * notifications wait for a press.
 */
import { useEffect, useRef, useState } from "react";
import { getDeviceId } from "@/core/device/device-id";
import { drawQrCode } from "@/core/documents/qr-code";
import { requestNotificationPermission } from "@/core/notifications/permission";
import { showNotification } from "@/core/notifications/show";
import { getPlatform } from "@/core/platform/platform";
import { playSound } from "@/core/sound/sound";
import type { SoundKind } from "@/core/sound/tones";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { CopyButton } from "@/core/ui/controls/CopyButton";
import { Row } from "../Row";

const SOUNDS: readonly SoundKind[] = ["buy", "sell", "login", "logout", "error", "notif"];

export default function Device() {
  // Empty until getDeviceId resolves, so the row title and the copy button first render without an
  // id.
  const [id, setId] = useState("");
  const qrCanvas = useRef<HTMLCanvasElement>(null);
  // Runs after the canvas is in the page, which is why the ref can be read here and not during
  // rendering.
  useEffect(() => {
    getDeviceId().then(setId);
    if (qrCanvas.current) drawQrCode(qrCanvas.current, "upi://pay?pa=someone@bank");
  }, []);
  // Permission comes first: any answer other than "granted" ends in the warning, and no
  // notification is attempted.
  const notify = async () => {
    if ((await requestNotificationPermission()) !== "granted") toast.warning("Notifications are not allowed");
    else showNotification({ title: "Order filled", body: "GOLD 05-DEC, 1 lot" });
  };
  return (
    <div className="grid gap-4">
      <Row title="The brand's sounds">
        {SOUNDS.map((kind) => (
          <Button key={kind} size="small" onClick={() => playSound(kind)}>
            {kind}
          </Button>
        ))}
      </Row>
      <Row title={`${getPlatform().kind} ${id}`}>
        <CopyButton value={id} label="Copy device id" successText="Copied device id" />
        <Button onClick={notify}>Notify</Button>
        <canvas ref={qrCanvas} role="img" aria-label="QR code" className="size-24! bg-white p-2" />
      </Row>
    </div>
  );
}
