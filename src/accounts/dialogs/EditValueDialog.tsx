import { type ComponentType, type ReactNode, useState } from "react";
import type { ApiAnswer } from "@/core/api/client";
import { FormDialog } from "@/core/overlay/FormDialog";
import { toast } from "@/core/toast";
import { TextField, type TextFieldProps } from "@/core/ui/fields/TextField";
import { type EditDialogProps, type OutcomeTexts, useDialogSubmit } from "./useDialogSubmit";

interface EditValueDialogProps extends EditDialogProps<string> {
  title: ReactNode;
  subtitle?: string;
  /** Shown above the field, such as the current value and its cap. */
  children?: ReactNode;
  initial: string;
  field: Omit<TextFieldProps, "value" | "onChange">;
  /** Replaces the plain text field. */
  input?: ComponentType<TextFieldProps>;
  /** The field's text after an edit, or undefined to ignore the edit. */
  accept?: (typed: string) => string | undefined;
  /** Why the value cannot be sent, if so. */
  check?: (value: string) => string | undefined;
  send: (value: string) => Promise<ApiAnswer>;
  texts: OutcomeTexts;
  busyLabel?: string;
}

/** Edits one value of an account and reports the text that was saved. */
export default function EditValueDialog({
  title,
  subtitle,
  children,
  initial,
  field,
  input: Input = TextField,
  accept = (edit) => edit,
  check,
  send,
  texts,
  busyLabel,
  ...dialog
}: EditValueDialogProps) {
  const [typed, setTyped] = useState(initial);
  // A whole-number field keeps a typed point to block further digits; it is not part of the value.
  const value = field.inputMode === "numeric" ? typed.replace(/\.$/, "") : typed.trim();
  const [save, busy] = useDialogSubmit(dialog, texts);
  const submit = () => {
    const problem = check?.(value);
    if (problem) toast.error(problem);
    else void save(() => send(value), value);
  };
  return (
    <FormDialog
      open
      title={title}
      subtitle={subtitle}
      className="max-w-sm"
      busy={busy}
      canSubmit={value !== ""}
      submitLabel="Confirm"
      busyLabel={busyLabel}
      onSubmit={submit}
      onClose={dialog.onClose}
    >
      {children}
      <Input
        autoFocus
        autoComplete="off"
        {...field}
        value={typed}
        disabled={busy}
        onChange={(edit) => setTyped(accept(edit) ?? typed)}
      />
    </FormDialog>
  );
}
