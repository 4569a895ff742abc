/*
 * Edits an account's broker sharing as a whole percentage from 0 up to a cap. It supplies the
 * texts, the limit and the request, while `EditNumberDialog` reads the typed number, refuses an
 * invalid one and runs the cap check before anything is sent.
 */
import { useState } from "react";
import type { AccountRef, ReceivedAccount } from "@/core/accounts/chain";
import { text } from "@/core/read";
import { setBrokerSharing } from "./actions";
import { CurrentValue } from "./CurrentValue";
import EditNumberDialog, { type EditNumberDialogProps } from "./EditNumberDialog";
import type { EditDialogProps } from "./useDialogSubmit";

interface BrokerSharingDialogProps extends EditDialogProps, Pick<EditNumberDialogProps, "onSaved"> {
  account: Omit<ReceivedAccount, "name"> & { brokerSharing: number | undefined };
  broker: AccountRef;
  /** The upline's own sharing. */
  cap: number;
}

export default function BrokerSharingDialog({ account, broker, cap, ...dialog }: BrokerSharingDialogProps) {
  // Keeps the broker of the first render, so that a prop that changes while the dialog is open
  // cannot send the request to another broker than the one the user started with.
  const [named] = useState(broker);
  // Serves both the field's limit and the check before sending. The cap itself is allowed: with a
  // cap of 40, the check passes 40 and refuses 41.
  const aboveCap = `Broker sharing cannot exceed the master max cap limit of ${cap}%`;
  return (
    <EditNumberDialog
      {...dialog}
      account={account}
      title="Broker Sharing"
      subtitle={`${account.username} · Broker ${named.username}`}
      setting="the broker sharing"
      initial={text(account.brokerSharing)}
      field={{
        label: "Broker sharing",
        labelHidden: true,
        placeholder: `Allowed: 0 - ${cap}`,
        whole: true,
        suffix: "%",
      }}
      limit={{ amount: cap, message: aboveCap }}
      invalid="Please enter a valid percentage."
      check={(percent) => (percent > cap ? aboveCap : undefined)}
      send={(_, digits) => setBrokerSharing(account.receivedId, named.id, digits)}
      texts={{
        done: "Sharing configuration updated successfully!",
        refused: "Failed to update profile data.",
      }}
      busyLabel="Saving..."
    >
      <CurrentValue cap={`Max Limit: ${cap}%`}>
        Current Sharing: <b>{account.brokerSharing ?? 0}%</b>
      </CurrentValue>
    </EditNumberDialog>
  );
}
