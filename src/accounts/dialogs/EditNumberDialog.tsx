import type { ApiAnswer } from "@/core/api/contract";
import { numberText, readDecimal, readWhole } from "@/core/format/decimal";
import { formatTrimmed } from "@/core/format/numbers";
import { DecimalField } from "@/core/ui/fields/DecimalField";
import EditValueDialog, { type EditValueDialogProps } from "./EditValueDialog";

export interface EditNumberDialogProps
  extends Omit<EditValueDialogProps, "check" | "send" | "write" | "onSaved"> {
  /** Toasted for anything but a number of 0 or more, whole if the field is. */
  invalid: string;
  /** Why the number cannot be sent, if so. */
  check?: (value: number) => string | undefined;
  /** `digits` is the number as text, for a request that carries it as typed. */
  send: (value: number, digits: string) => Promise<ApiAnswer>;
  onSaved?: (value: number) => void;
}

/** Edits one number of an account. */
export default function EditNumberDialog({
  invalid,
  check,
  send,
  onSaved,
  ...dialog
}: EditNumberDialogProps) {
  const read = dialog.field.whole ? readWhole : readDecimal;
  const numberOf = (typed: string) => read(typed) ?? -1;
  return (
    <EditValueDialog
      input={DecimalField}
      {...dialog}
      check={(typed) => (numberOf(typed) < 0 ? invalid : check?.(numberOf(typed)))}
      send={(typed) => send(numberOf(typed), numberText(typed) ?? "")}
      write={(typed) => formatTrimmed(numberOf(typed))}
      onSaved={(typed) => onSaved?.(numberOf(typed))}
    />
  );
}
