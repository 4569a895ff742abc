/*
 * Offers three ways to pass on one bill: the system's share sheet, a WhatsApp message and a
 * Telegram message. The messenger items only open a link that carries the bill's text, while the
 * share sheet gets an invoice built from the bill and the form.
 */
import { MessageCircle, Send, Share2 } from "lucide-react";
import { openAddress } from "@/core/device/open-address";
import { DropdownMenu, MenuItem } from "@/core/overlay/DropdownMenu";
import { IconButton } from "@/core/ui/controls/IconButton";
import type { BillForm, WeeklyBill } from "../bills";
import { hasShareSheet, shareInvoice, telegramLink, whatsAppLink } from "./share";

interface BillShareMenuProps {
  bill: WeeklyBill;
  form: BillForm;
  /** The row's own download, used where the system cannot share. */
  download: () => void;
}

export function BillShareMenu({ bill, form, download }: BillShareMenuProps) {
  const openWhatsApp = () => openAddress(whatsAppLink(bill));
  // Where no share sheet exists, the row's download starts first and WhatsApp opens right after
  // it. `download` returns nothing to wait for, so the chat may open before the file is there.
  const share = () => {
    if (hasShareSheet()) return shareInvoice(bill, form);
    download();
    return openWhatsApp();
  };
  return (
    <DropdownMenu
      align="end"
      trigger={
        <IconButton label="Sharing options">
          <Share2 />
        </IconButton>
      }
    >
      <MenuItem icon={<Share2 />} onSelect={share}>
        Native Share (App)
      </MenuItem>
      <MenuItem icon={<MessageCircle className="text-green-600" />} onSelect={openWhatsApp}>
        WhatsApp Text
      </MenuItem>
      <MenuItem icon={<Send className="text-sky-500" />} onSelect={() => openAddress(telegramLink(bill))}>
        Telegram Text
      </MenuItem>
    </DropdownMenu>
  );
}
