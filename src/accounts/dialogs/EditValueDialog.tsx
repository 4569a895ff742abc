import { type ComponentType, type ReactNode, useRef, useState } from "react";
import type { AccountRef } from "@/core/accounts/chain";
import type { ApiAnswer } from "@/core/api/contract";
import type { SubmitOptions } from "@/core/api/submit";
import { FormDialog } from "@/core/overlay/FormDialog";
import { text } from "@/core/read";
import type { DecimalFieldProps } from "@/core/ui/fields/DecimalField";
import { TextField } from "@/core/ui/fields/TextField";
import { type Limit, useLimitedText } from "@/core/ui/fields/useLimitedText";
import { type EditDialogProps, useDialogSubmit } from "./useDialogSubmit";

export interface EditValueDialogProps extends EditDialogProps {
  account: Pick<AccountRef, "id" | "username">;
  title: ReactNode;
  /** By default the account. */
  subtitle?: string;
  /** The value in a sentence: "the user limit". */
  setting: string;
  /** Shown above the field, such as the current value and its cap. */
  children?: ReactNode;
  initial: string;
  field: Omit<DecimalFieldProps, "value" | "onChange">;
  /** Replaces the plain text field. */
  input?: ComponentType<DecimalFieldProps>;
  limit?: Limit;
  /** Why the text cannot be sent, if so. */
  check?: (typed: string) => string | undefined;
  send: (typed: string) => Promise<ApiAnswer>;
  /** The typed text in a sentence. */
  write?: (typed: string) => string;
  /** Shows the saved text. */
  onSaved?: (typed: string) => void;
  texts: Pick<SubmitOptions, "done" | "refused">;
  busyLabel?: string;
}

/** Edits one value of an account. For a number use `EditNumberDialog`. */
export default function EditValueDialog({
  account: { id, username },
  title,
  subtitle = username,
  setting,
  children,
  initial,
  field,
  input: Input = TextField,
  limit,
  check,
  send,
  write = text,
  onSaved,
  texts,
  busyLabel,
  ...dialog
}: EditValueDialogProps) {
  const control = useRef<HTMLInputElement>(null);
  const entry = useLimitedText(initial, limit);
  const typed = entry.field.value.trim();
  const [isTouched, setTouched] = useState(false);
  const [save, busy, refuse] = useDialogSubmit(`setting:${id}:${setting}`, dialog, typed);
  const submit = () => {
    const problem = entry.refusal || check?.(typed);
    if (problem) refuse(problem, "value");
    // The value as it was when the dialog was opened may be an old one by now.
    else if (!isTouched) dialog.onClose();
    else
      void save(() => send(typed), {
        what: `Set ${setting} of ${username} to ${write(typed)}${text(field.suffix)}`,
        where: `the settings of ${username}`,
        onSaved: () => onSaved?.(typed),
        ...texts,
      });
  };
  return (
    <FormDialog
      open
      title={title}
      subtitle={subtitle}
      className="max-w-sm"
      busy={busy}
      canSubmit={typed !== ""}
      submitLabel="Confirm"
      busyLabel={busyLabel}
      onSubmit={submit}
      onClose={dialog.onClose}
      initialFocus={control}
    >
      {children}
      <Input
        ref={control}
        name="value"
        autoComplete="off"
        {...field}
        {...entry.field}
        onChange={(edit) => {
          setTouched(true);
          entry.field.onChange(edit);
        }}
      />
    </FormDialog>
  );
}
