import { type ReceivedId, text } from "@/core/read";
import { toast } from "@/core/toast";
import EditValueDialog from "./EditValueDialog";
import { setBrokerSharing } from "./requests";
import { ShareAndCap } from "./ShareAndCap";
import type { EditDialogProps } from "./useDialogSubmit";

interface BrokerSharingDialogProps extends EditDialogProps<string> {
  account: { receivedId: ReceivedId; username: string; brokerSharing: number | undefined };
  /** The upline's own sharing. */
  cap: number;
}

export default function BrokerSharingDialog({ account, cap, ...dialog }: BrokerSharingDialogProps) {
  const check = (typed: string) =>
    Number(typed) > cap ? `Broker sharing cannot exceed the master max cap limit of ${cap}%` : undefined;
  const accept = (typed: string) => {
    const digits = typed.replace(/\D/g, "");
    const problem = check(digits);
    if (problem) toast.error(problem);
    return problem ? undefined : digits;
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
      <ShareAndCap share={["Current Sharing", account.brokerSharing ?? 0]} cap={["Max Limit", cap]} />
    </EditValueDialog>
  );
}
