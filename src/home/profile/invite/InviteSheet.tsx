/*
 * Shows the invitation in a dialog and offers ways to pass it on: three messaging channels, a
 * plain copy and the device's share sheet. Each of them uses the same content from `invitation`,
 * so the preview matches what is sent.
 */
import { Check, Copy, MessageCircle, MessageSquareText, Send, Share2 } from "lucide-react";
import type { MouseEvent } from "react";
import { unasked } from "@/core/api/busy";
import { openAddress } from "@/core/device/open-address";
import { openShareSheet } from "@/core/device/share";
import { Dialog } from "@/core/overlay/Dialog";
import { Button } from "@/core/ui/controls/Button";
import { useCopy } from "@/core/ui/controls/CopyButton";
import { invitation, shareLinks } from "./invitation";

export function InviteSheet({ open, onClose }: { open: boolean; onClose: () => void }) {
  const content = invitation();
  const [copy, isCopied] = useCopy(content.text, {
    successText: "Invite message copied to clipboard!",
    checkDuration: 2000,
  });
  // The links are built on click, not on each render. The last label changes after a copy, so the
  // buttons are keyed by index; keyed by label, the button just pressed would be replaced. This
  // relies on the entries keeping their order.
  const channels = [
    { label: "WhatsApp", Icon: MessageCircle, onClick: () => openAddress(shareLinks(content).whatsApp) },
    { label: "Telegram", Icon: Send, onClick: () => openAddress(shareLinks(content).telegram) },
    {
      label: "SMS",
      Icon: MessageSquareText,
      // An `sms:` address is opened by navigating this window, unlike the two web links.
      onClick: () => unasked(() => window.location.assign(shareLinks(content).sms)),
    },
    { label: isCopied ? "Copied!" : "Copy", Icon: isCopied ? Check : Copy, onClick: copy },
  ];
  // Falls back to copying the message when the share sheet reports a falsy result, so the press
  // still has an effect.
  const share = async (event: MouseEvent) => {
    if (!(await openShareSheet(content))) await copy(event);
  };
  return (
    <Dialog
      sheetOnPhones
      open={open}
      onClose={onClose}
      title="Invite Friends"
      subtitle="Share trading platform with your contacts"
      className="max-w-md"
      footer={
        <Button variant="primary" size="large" icon={<Share2 className="size-4" />} onClick={share}>
          Share via All Apps
        </Button>
      }
    >
      <div className="rounded-xl bg-well p-3">
        <h3 className="mb-1.5 font-semibold text-muted text-xs">Invitation Message</h3>
        <p className="wrap-anywhere whitespace-pre-line text-dense">{content.text}</p>
      </div>
      <div className="mt-3 grid grid-cols-4 gap-1.5">
        {channels.map(({ label, Icon, onClick }, index) => (
          <button
            key={index}
            type="button"
            onClick={onClick}
            className="grid justify-items-center gap-1.5 rounded-xl border border-line py-3 font-medium text-2xs hover:bg-hover"
          >
            <Icon aria-hidden="true" className="size-5 text-brand" />
            {label}
          </button>
        ))}
      </div>
    </Dialog>
  );
}
