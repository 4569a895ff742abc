import { Monitor, Smartphone } from "lucide-react";
import { createPortal } from "react-dom";
import { IconButton } from "../ui/controls/IconButton";
import {
  canUseDesktopView,
  desktopViewFactor,
  isDesktopViewActive,
  isViewSwitchDevice,
  setDesktopView,
} from "./view-mode";

/** A header button, rendered only where the desktop view is available. */
export function DesktopViewButton({ color = "var(--text)" }: { color?: string }) {
  if (!isViewSwitchDevice() || !canUseDesktopView() || isDesktopViewActive()) return null;
  return (
    <IconButton
      label="Desktop view"
      className="size-9!"
      style={{ color }}
      onClick={() => setDesktopView(true)}
    >
      <Monitor />
    </IconButton>
  );
}

/** Floats over every screen and returns to the mobile view. It keeps its touch size however the page is scaled. */
export function MobileViewButton() {
  if (!isViewSwitchDevice() || !isDesktopViewActive()) return null;
  const factor = desktopViewFactor();
  return createPortal(
    <button
      type="button"
      aria-label="Back to mobile view"
      title="Mobile view"
      onClick={() => setDesktopView(false)}
      style={{
        width: 44 * factor,
        height: 44 * factor,
        bottom: "calc(80px + env(safe-area-inset-bottom, 0px) * var(--dv-k, 1))",
      }}
      className="fixed right-5 z-[300000] grid place-items-center rounded-full bg-brand/95 text-on-brand shadow-card"
    >
      <Smartphone size={22 * factor} />
    </button>,
    document.body,
  );
}
