import { type ComponentType, type ReactNode, useRef } from "react";
import type { ApiAnswer } from "@/core/api/contract";
import { FormDialog } from "@/core/overlay/FormDialog";
import { toast } from "@/core/toast";
import type { DecimalFieldProps } from "@/core/ui/fields/DecimalField";
import { TextField } from "@/core/ui/fields/TextField";
import { type Limit, useLimitedText } from "@/core/ui/fields/useLimitedText";
import { type EditDialogProps, type OutcomeTexts, useDialogSubmit } from "./useDialogSubmit";

export interface EditValueDialogProps extends EditDialogProps<string> {
  title: ReactNode;
  subtitle?: string;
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
  texts: OutcomeTexts;
  busyLabel?: string;
}

/** Edits one value of an account and reports the text that was saved. For a number use `EditNumberDialog`. */
export default function EditValueDialog({
  title,
  subtitle,
  children,
  initial,
  field,
  input: Input = TextField,
  limit,
  check,
  send,
  texts,
  busyLabel,
  ...dialog
}: EditValueDialogProps) {
  const control = useRef<HTMLInputElement>(null);
  const entry = useLimitedText(initial, limit);
  const typed = entry.field.value.trim();
  const [save, busy] = useDialogSubmit(dialog, texts);
  const submit = () => {
    const problem = entry.refusal || check?.(typed);
    if (problem) toast.error(problem);
    else void save(() => send(typed), typed);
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
      <Input ref={control} autoComplete="off" {...field} {...entry.field} disabled={busy} />
    </FormDialog>
  );
}
