import { type SyntheticEvent, useId, useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { numberText } from "@/core/format/decimal";
import { Dialog } from "@/core/overlay/Dialog";
import { text } from "@/core/read";
import { Button } from "@/core/ui/controls/Button";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { TextField } from "@/core/ui/fields/TextField";
import type { SharingBroker } from "../sharing-broker";
import { saveSharingBroker } from "./actions";
import { type Division, mostToGive } from "./division";

interface SharingBrokerFormProps {
  ownerId: string;
  division: Division;
  /** Without it the form adds a new one. */
  edited?: SharingBroker;
  onClose: () => void;
}

/**
 * The backend validates the entries, but the percentage must be a number. The close button works during a save too,
 * which a `FormDialog` does not allow.
 */
export function SharingBrokerForm({ ownerId, division, edited, onClose }: SharingBrokerFormProps) {
  const formId = useId();
  const [name, setName] = useState(edited?.name ?? "");
  const [username, setUsername] = useState(edited?.username ?? "");
  const [password, setPassword] = useState("");
  const [share, setShare] = useState(text(edited?.percent));
  const [submit, isSaving, refuse] = useSubmit();

  const save = async (event: SyntheticEvent) => {
    event.preventDefault();
    const percent = numberText(share);
    if (percent === undefined) return refuse("Please enter a valid percentage.");
    const broker = { ownerId, id: edited?.id ?? 0, name, username, password, percent };
    const { status } = await submit(() => saveSharingBroker(division, broker), {
      done: "Saved",
      refused: "Could not save",
      reload: ["sharing_broker_list"],
    });
    if (status === "done" || status === "unknown") onClose();
  };

  return (
    <Dialog
      open
      sheetOnPhones
      sticky={isSaving}
      onClose={onClose}
      title={edited ? "Edit sharing broker" : "Add sharing broker"}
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
      <form id={formId} noValidate onSubmit={save} className="grid gap-4">
        <TextField label="Name" placeholder="Ravi Shah" autoComplete="off" value={name} onChange={setName} />
        <div className="grid gap-4 sm:grid-cols-2">
          <TextField
            label="Username"
            placeholder="ravi01"
            autoCapitalize="off"
            autoComplete="off"
            disabled={edited !== undefined}
            value={username}
            onChange={(typed) => setUsername(typed.replace(/\s/g, ""))}
          />
          <PasswordField
            label={edited ? "New password (optional)" : "Password"}
            autoComplete="new-password"
            value={password}
            onChange={setPassword}
          />
        </div>
        <DecimalField
          label={`Share % (max ${mostToGive(division, edited)}%)`}
          placeholder="5"
          value={share}
          onChange={setShare}
        />
        <p className="text-muted text-xs">
          They log in with this username and password and see only their own share.
        </p>
      </form>
    </Dialog>
  );
}
