/*
 * Shows buttons for the contacts that apply to the account, and lets an account with the right to
 * edit open the editor for its own. One query supplies both sets: the links to show, which may
 * belong to another level, and the own contacts, which fill the form. The editor is mounted only
 * while open, so it starts from the own contacts as loaded at that time.
 */
import { useState } from "react";
import { unasked } from "@/core/api/busy";
import { useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { openAddress } from "@/core/device/open-address";
import { useSession } from "@/core/session/session";
import { useBrandStyle } from "@/core/ui/brand-style";
import { Button } from "@/core/ui/controls/Button";
import { CONTACTS_LOCK, ContactsEditor } from "./ContactsEditor";
import { readSupportContacts } from "./contacts";

/**
 * Navigating to a tel: address hands the number to the device's dialler and leaves the page in
 * place, so it needs no opening of its own.
 */
const openLink = (href: string) =>
  href.startsWith("tel:") ? unasked(() => window.location.assign(href)) : openAddress(href);

/** The WhatsApp, Telegram and phone contacts that apply to the account. An upline edits its own here. */
export function SupportContactsCard() {
  const { card, line } = useBrandStyle();
  const viewOnly = useSession((session) => session.viewOnly);
  const { data } = useLoad("support_channel_get", {}, { read: readSupportContacts });
  const [isEditing, setEditing] = useState(false);
  // Only the busy flag is wanted here. The saving itself happens in the editor, under the same
  // key.
  const [, isSaving] = useSubmit(CONTACTS_LOCK);
  // The backend grants the right to edit, and a view-only session takes it away again.
  const canEdit = data?.canEdit && !viewOnly;
  // Nothing is drawn until there is data. After that, an account with no links sees the card only
  // if it may edit, since the card holds the button that opens the editor.
  if (!data || (data.links.length === 0 && !canEdit)) return null;
  // The button text depends on own, not on links. An account that sees an upline's contacts but
  // has entered none itself therefore reads "Add contacts".
  const { links, areOwn, own, belowLabel } = data;
  const heading = areOwn ? "Contact support (your contacts)" : "Contact support";
  return (
    <div
      className="mx-4 mt-3 grid shrink-0 gap-2 rounded-xl border p-2.5"
      style={{ background: card, borderColor: line }}
    >
      <div className="flex items-center justify-between gap-2">
        <h2 className="text-xs font-semibold text-muted">
          {links.length > 0 ? heading : "No support contacts yet"}
        </h2>
        {canEdit && (
          <button
            type="button"
            disabled={isSaving}
            onClick={() => setEditing(true)}
            className="-m-2 shrink-0 p-2 text-xs font-semibold text-brand hover:underline disabled:opacity-50"
          >
            {own.whatsapp || own.telegram || own.phone ? "Edit contacts" : "Add contacts"}
          </button>
        )}
      </div>
      {links.length > 0 && (
        <div className="grid auto-cols-fr grid-flow-col gap-1.5">
          {links.map(({ label, Icon, href }) => (
            <Button
              key={label}
              size="small"
              className="px-1!"
              icon={<Icon className="size-4 shrink-0 text-brand @max-[22rem]:hidden" />}
              onClick={() => openLink(href)}
            >
              {label}
            </Button>
          ))}
        </div>
      )}
      {isEditing && (
        <ContactsEditor initial={own} belowLabel={belowLabel} onClose={() => setEditing(false)} />
      )}
    </div>
  );
}
