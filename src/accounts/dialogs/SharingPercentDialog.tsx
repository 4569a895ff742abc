import { readDecimal } from "@/core/format/decimal";
import { type ReceivedId, text } from "@/core/read";
import { CurrentValue } from "./CurrentValue";
import EditValueDialog from "./EditValueDialog";
import { editAccount } from "./requests";
import type { EditDialogProps } from "./useDialogSubmit";

interface SharingPercentDialogProps extends EditDialogProps<number> {
  account: { receivedId: ReceivedId; username: string; sharing: number | undefined };
  /** The upline's own sharing, where the caller knows it. */
  cap?: number;
}

export default function SharingPercentDialog({
  account,
  cap = 100,
  onSaved,
  ...dialog
}: SharingPercentDialogProps) {
  const check = (typed: string) => {
    const percent = readDecimal(typed);
    if (percent === undefined) return "Please enter a valid percentage.";
    return percent > cap
      ? `Sharing percentage cannot be greater than the Master limit of ${cap}%`
      : undefined;
  };
  return (
    <EditValueDialog
      {...dialog}
      title="Update Sharing Percentage"
      subtitle={account.username}
      initial={text(account.sharing)}
      field={{
        label: "Sharing percentage",
        labelHidden: true,
        placeholder: `Max allowed: ${cap}`,
        inputMode: "decimal",
        suffix: "%",
      }}
      accept={(typed) => typed.replace(/[^\d.]/g, "")}
      check={check}
      send={(typed) => editAccount(account.receivedId, { type: "edit_sharing", sharing: Number(typed) })}
      texts={{
        done: "Sharing percentage updated successfully!",
        refused: "Failed to update sharing details.",
      }}
      onSaved={(typed) => onSaved?.(Number(typed))}
    >
      <CurrentValue cap={`Max Cap: ${cap}%`}>
        Current Share: <b>{account.sharing ?? 0}%</b>
      </CurrentValue>
    </EditValueDialog>
  );
}
