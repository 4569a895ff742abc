/*
 * Sets up the shared number dialog for editing an account's sharing. The cap supplies the
 * placeholder, the check and the note on the current value; a number that passes goes through
 * editAccount, which asks for a staff role before it sends.
 */
import type { ReceivedAccount } from "@/core/accounts/chain";
import { text } from "@/core/read";
import { editAccount } from "./actions";
import { CurrentValue } from "./CurrentValue";
import EditNumberDialog, { type EditNumberDialogProps } from "./EditNumberDialog";
import type { EditDialogProps } from "./useDialogSubmit";

interface SharingPercentDialogProps extends EditDialogProps, Pick<EditNumberDialogProps, "onSaved"> {
  /**
   * An undefined sharing is shown as 0% in the current value.
   */
  account: Omit<ReceivedAccount, "name"> & { sharing: number | undefined };
  /** The upline's own sharing, where the caller knows it. */
  cap?: number;
}

/**
 * Without a cap from the caller the limit is 100. The cap itself is allowed: with 100, an entry of
 * 100 passes and 100.5 is refused.
 */
export default function SharingPercentDialog({ account, cap = 100, ...dialog }: SharingPercentDialogProps) {
  return (
    <EditNumberDialog
      {...dialog}
      account={account}
      title="Update Sharing Percentage"
      setting="the sharing"
      initial={text(account.sharing)}
      field={{
        label: "Sharing percentage",
        labelHidden: true,
        placeholder: `Max allowed: ${cap}`,
        suffix: "%",
      }}
      invalid="Please enter a valid percentage."
      check={(percent) =>
        percent > cap ? `Sharing percentage cannot be greater than the Master limit of ${cap}%` : undefined
      }
      send={(sharing) => editAccount(account.receivedId, { type: "edit_sharing", sharing })}
      texts={{
        done: "Sharing percentage updated successfully!",
        refused: "Failed to update sharing details.",
      }}
    >
      <CurrentValue cap={`Max Cap: ${cap}%`}>
        Current Share: <b>{account.sharing ?? 0}%</b>
      </CurrentValue>
    </EditNumberDialog>
  );
}
