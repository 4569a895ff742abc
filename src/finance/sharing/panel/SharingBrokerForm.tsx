/*
 * Adds a sharing broker or edits an existing one in a dialog. The entries are kept as text,
 * compared with what the form was opened with, and sent through `saveSharingBroker`, which uses
 * that comparison to send only the user's own changes over the latest record. The dialog closes or
 * stays open depending on how the submit ended.
 */
import { type SyntheticEvent, useId, useState } from "react";
import { useSubmit } from "@/core/api/submit";
import { numberText } from "@/core/format/decimal";
import { CancelButton } from "@/core/overlay/CancelButton";
import { Dialog } from "@/core/overlay/Dialog";
import { useCloseWhenSent } from "@/core/overlay/useCloseWhenSent";
import { Button } from "@/core/ui/controls/Button";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { TextField } from "@/core/ui/fields/TextField";
import type { SharingBroker } from "../sharing-broker";
import { changeOf, entryOf, lockOf, saveSharingBroker } from "./actions";
import { type Division, mostToGive } from "./division";

interface SharingBrokerFormProps {
  ownerId: string;
  /**
   * Supplies the maximum in the label and the owner's name in the messages. Saving reads the
   * division afresh, so an outdated one here doesn't decide what is sent.
   */
  division: Division;
  /** Without it the form adds a new one. */
  edited?: SharingBroker;
  onClose: () => void;
}

/** The backend validates the entries, but the percentage must be a number. */
export function SharingBrokerForm({ ownerId, division, edited, onClose }: SharingBrokerFormProps) {
  // Ties the Save button to the form, since the dialog's footer lies outside the form element.
  const formId = useId();
  /** What the user's changes are measured by: the record when the form was opened, or as he has saved it since. */
  const [opened, setOpened] = useState(() => entryOf(edited));
  const [entry, setEntry] = useState(opened);
  const [password, setPassword] = useState("");
  const { name, username, percent } = entry;
  // The lock follows the username as it is typed for a new broker. For an edited one the field is
  // disabled, so it is the same lock that the broker's row and its removal use.
  const [submit, isSaving, refuse] = useSubmit(lockOf(username));
  const closeWhenSent = useCloseWhenSent(onClose, [entry, password]);
  const edit = (change: Partial<typeof entry>) => setEntry((now) => ({ ...now, ...change }));

  const save = async (event: SyntheticEvent) => {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault();
    // Only the format is checked. A number above the maximum in the label still goes to the
    // backend, which may refuse it.
    if (numberText(percent) === undefined) return refuse("Please enter a valid percentage.", "percent");
    const close = closeWhenSent();
    // Names the percentage only if it changed, so 5 edited to 7 adds " with 7%". The comparison is
    // of text, so "5.0" differs from "5".
    const share = percent === opened.percent ? "" : ` with ${percent}%`;
    const what = `${edited ? "Save" : "Add"} the sharing broker ${username}${share}`;
    const send = async () => {
      const answer = await saveSharingBroker(ownerId, entry, password, edited && { id: edited.id, opened });
      // Reached only if the request didn't throw. After a failed save `opened` stays as it was, so
      // the next attempt still counts the same edits as changes.
      setOpened(entry);
      return answer;
    };
    const { status } = await submit(send, {
      ...changeOf(what, division),
      done: "Saved",
      refused: "Could not save",
      reload: ["sharing_broker_list"],
    });
    // An unknown outcome closes the dialog as well, as the change may have gone through. Any other
    // status keeps it open with the entries in place.
    if (status === "done" || status === "unknown") close();
  };

  return (
    <Dialog
      open
      sheetOnPhones
      sticky={isSaving && "pointer"}
      onClose={onClose}
      title={edited ? "Edit sharing broker" : "Add sharing broker"}
      footer={
        <>
          <CancelButton busy={isSaving} onClick={onClose} />
          <Button type="submit" form={formId} variant="primary" busy={isSaving}>
            Save
          </Button>
        </>
      }
    >
      <form id={formId} noValidate onSubmit={save} className="grid gap-4">
        <TextField
          label="Name"
          placeholder="Ravi Shah"
          autoComplete="off"
          value={name}
          onChange={(typed) => edit({ name: typed })}
        />
        <div className="grid gap-4 sm:grid-cols-2">
          <TextField
            label="Username"
            placeholder="ravi01"
            autoCapitalize="off"
            autoComplete="off"
            disabled={edited !== undefined}
            value={username}
            onChange={(typed) => edit({ username: typed.replace(/\s/g, "") })}
          />
          <PasswordField
            label={edited ? "New password (optional)" : "Password"}
            value={password}
            onChange={setPassword}
          />
        </div>
        <DecimalField
          name="percent"
          label={`Share % (max ${mostToGive(division, edited)}%)`}
          placeholder="5"
          value={percent}
          onChange={(typed) => edit({ percent: typed })}
        />
        <p className="text-muted text-xs">
          They log in with this username and password and see only their own share.
        </p>
      </form>
    </Dialog>
  );
}
