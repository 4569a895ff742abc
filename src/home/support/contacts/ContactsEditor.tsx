import { type SyntheticEvent, useId, useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { Dialog } from "@/core/overlay/Dialog";
import { Button } from "@/core/ui/controls/Button";
import { Checkbox } from "@/core/ui/controls/Checkbox";
import { TextField } from "@/core/ui/fields/TextField";
import { type OwnContacts, saveContacts } from "../actions";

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
  initial: OwnContacts;
  /** The name of the level below, or "" when there is none. */
  belowLabel: string;
  onClose: () => void;
}

export function ContactsEditor({ initial, belowLabel, onClose }: ContactsEditorProps) {
  const formId = useId();
  const [contacts, setContacts] = useState(initial);
  const [submit, isSaving] = useSubmit("support-contacts");
  const save = async (event: SyntheticEvent) => {
    event.preventDefault();
    const { status } = await submit(() => saveContacts(contacts), {
      done: "Saved",
      refused: "Could not save",
      reload: ["support_channel_get"],
    });
    if (status === "done") onClose();
  };
  return (
    <Dialog
      open
      sheetOnPhones
      sticky={isSaving && "pointer"}
      onClose={onClose}
      className="max-w-[440px]"
      title="Support contacts"
      footer={
        <>
          <Button disabled={isSaving} onClick={onClose}>
            Cancel
          </Button>
          <Button type="submit" form={formId} variant="primary" busy={isSaving}>
            Save
          </Button>
        </>
      }
    >
      <form id={formId} onSubmit={save} className="grid gap-4">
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
      </form>
    </Dialog>
  );
}
