import { type ReceivedId, text } from "@/core/read";
import { toast } from "@/core/toast";
import { CurrentValue } from "./CurrentValue";
import EditValueDialog from "./EditValueDialog";
import { setBrokerSharing } from "./requests";
import type { EditDialogProps } from "./useDialogSubmit";

interface BrokerSharingDialogProps extends EditDialogProps<string> {
  account: { receivedId: ReceivedId; username: string; brokerSharing: number | undefined };
  /** The upline's own sharing. */
  cap: number;
}

export default function BrokerSharingDialog({ account, cap, ...dialog }: BrokerSharingDialogProps) {
  const check = (typed: string) =>
    Number(typed) > cap ? `Broker sharing cannot exceed the master max cap limit of ${cap}%` : undefined;
  const accept = (edit: string) => {
    const typed = edit;
    const problem = typed && check(typed);
    if (problem) toast.error(problem);
    return problem ? undefined : typed;
  };
  return (
    <EditValueDialog
      {...dialog}
      title="Broker Sharing"
      subtitle={account.username}
      initial={text(account.brokerSharing)}
      field={{
        label: "Broker sharing",
        labelHidden: true,
        placeholder: `Allowed: 0 - ${cap}`,
        inputMode: "numeric",
        suffix: "%",
      }}
      accept={accept}
      check={check}
      send={(typed) => setBrokerSharing(account.receivedId, typed)}
      texts={{
        done: "Sharing configuration updated successfully!",
        refused: "Failed to update profile data.",
      }}
      busyLabel="Saving..."
    >
      <CurrentValue cap={`Max Limit: ${cap}%`}>
        Current Sharing: <b>{account.brokerSharing ?? 0}%</b>
      </CurrentValue>
    </EditValueDialog>
  );
}
