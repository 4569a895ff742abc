/*
 * Shows the form in which an account edits its own support contacts. The entered values live in
 * local state, while the initial ones are kept untouched, because saving compares the two to find
 * what was changed. Submitting runs under a named lock, reloads the contacts query and then closes
 * the dialog or leaves it open, depending on the outcome.
 */
import { useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { FormDialog } from "@/core/overlay/FormDialog";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { Checkbox } from "@/core/ui/controls/Checkbox";
import { TextField } from "@/core/ui/fields/TextField";
import { type OwnContacts, saveContacts } from "./contacts";

/**
 * The names double as keys of OwnContacts. Without "as const" they would widen to string and could
 * no longer index the contacts.
 */
const FIELDS = [
  { name: "whatsapp", label: "WhatsApp number", type: "tel", placeholder: "+91 98765 43210" },
  {
    name: "telegram",
    label: "Telegram username or number",
    type: "text",
    placeholder: "@desk or +919876543210",
  },
  { name: "phone", label: "Call number", type: "tel", placeholder: "+91 98765 43210" },
] as const;

interface ContactsEditorProps {
  /**
   * The contacts as they were on opening, and the baseline for working out the changes.
   */
  initial: OwnContacts;
  /** The name of the level below, or "" when there is none. */
  belowLabel: string;
  onClose: () => void;
}

/**
 * SupportContactsCard passes the same key to useSubmit, which is how its edit button learns that a
 * save is running.
 */
export const CONTACTS_LOCK = "support-contacts";

export function ContactsEditor({ initial, belowLabel, onClose }: ContactsEditorProps) {
  const [contacts, setContacts] = useState(initial);
  const [submit, isSaving] = useSubmit(CONTACTS_LOCK);
  const closeWhenSent = useCloseWhenSent(onClose, contacts);
  const save = async () => {
    // Taken before the await, so it belongs to the moment of submitting and not to that of the
    // answer.
    const close = closeWhenSent();
    const { status } = await submit(() => saveContacts(initial, contacts), {
      what: "Change your support contacts",
      where: "your support contacts",
      done: "Saved",
      refused: "Could not save",
      reload: ["support_channel_get"],
    });
    // An unknown outcome closes the dialog just like a success. Any other status leaves it open
    // with the entered values still in place, ready for another try.
    if (status === "done" || status === "unknown") close();
  };
  return (
    <FormDialog
      open
      busy={isSaving}
      onSubmit={save}
      onClose={onClose}
      className="max-w-[440px]"
      title="Support contacts"
    >
      <p className="text-sm text-muted">
        Accounts under you see these buttons on their Support screen. Leave a field empty to hide it.
      </p>
      {FIELDS.map(({ name, ...field }) => (
        <TextField
          key={name}
          {...field}
          value={contacts[name]}
          onChange={(value) => setContacts({ ...contacts, [name]: value })}
        />
      ))}
      {belowLabel && (
        <Checkbox
          label={`Let my ${belowLabel} set their own support contacts`}
          hint="Their accounts then see their contacts instead of yours."
          checked={contacts.allow_below}
          onChange={(allow_below) => setContacts({ ...contacts, allow_below })}
        />
      )}
    </FormDialog>
  );
}
