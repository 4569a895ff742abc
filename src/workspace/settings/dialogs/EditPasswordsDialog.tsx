/*
 * Shows one form with three password inputs and sends them together in a single `edit_password`
 * request. FIELDS drives both the inputs and the wording of the change, while the typed texts live
 * in one state object that is trimmed on each render. That trimmed copy decides whether the form
 * can be submitted, which passwords the description names and what is sent.
 */
import { useRef, useState } from "react";
import { type EditDialogProps, editAccount, useDialogSubmit } from "@/accounts";
import { FormDialog } from "@/core/overlay/FormDialog";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import type { AccountDetail } from "../../account/detail";

/**
 * A row holds the state key, the visible label and the word for the description of the change. `as
 * const` keeps the keys literal, so they can index `typed` and `passwords`.
 */
const FIELDS = [
  ["password", "Normal Password", "normal"],
  ["investorPassword", "Investor Password", "investor"],
  ["apiPassword", "API Password", "API"],
] as const;

const TEXTS = {
  done: "Credentials processed and updated successfully.",
  refused: "Partial failure processing security strings.",
  network: "Network connection error encountered during execution batch.",
};

/** A password that is left blank stays as it is. */
export function EditPasswordsDialog({ account, ...dialog }: EditDialogProps & { account: AccountDetail }) {
  const [typed, setTyped] = useState({ password: "", investorPassword: "", apiPassword: "" });
  const [save, busy] = useDialogSubmit(`setting:${account.id}:passwords`, dialog, typed);
  // No field has the focus at first: any of the three may be the one to change.
  const fields = useRef<HTMLDivElement>(null);
  // Spaces alone count as blank: "  " becomes "", which neither enables the submit button nor gets
  // named in the change.
  const passwords = {
    password: typed.password.trim(),
    investorPassword: typed.investorPassword.trim(),
    apiPassword: typed.apiPassword.trim(),
  };
  const submit = () => {
    // With the first and third filled in this gives "normal" and "API", so the text begins "Change
    // the normal and API password".
    const changed = FIELDS.filter(([key]) => passwords[key]).map(([, , word]) => word);
    void save(() => editAccount(account.receivedId, { type: "edit_password", ...passwords }), {
      what: `Change the ${changed.join(" and ")} password of ${account.username}`,
      where: `the login of ${account.username}`,
      ...TEXTS,
    });
  };
  return (
    <FormDialog
      open
      title="Update User Passwords"
      subtitle={account.username}
      busy={busy}
      initialFocus={fields}
      canSubmit={Object.values(passwords).some(Boolean)}
      submitLabel="Confirm Changes"
      busyLabel="Updating..."
      onSubmit={submit}
      onClose={dialog.onClose}
    >
      <div ref={fields} tabIndex={-1} className="grid gap-4 outline-none [&_input]:placeholder:text-sm">
        {FIELDS.map(([key, label]) => (
          <PasswordField
            key={key}
            label={label}
            placeholder={`Enter New ${label}`}
            value={typed[key]}
            onChange={(edit) => setTyped({ ...typed, [key]: edit })}
          />
        ))}
      </div>
    </FormDialog>
  );
}
