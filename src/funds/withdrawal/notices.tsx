/*
 * Holds the notices that the phone page and the wizard share: the support links and the warning
 * about a failed balance load. Both read the `load` of the `withdrawal` object, since the channels
 * arrive in the same data.
 */
import { buttonClass } from "@/core/ui/controls/Button";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { CONNECTION_ERROR } from "../texts";
import type { WithdrawalProps } from "./useWithdrawal";

export function SupportChannelLinks({ withdrawal }: WithdrawalProps) {
  // Without loaded data the list counts as empty, so a pending or failed first load also shows the
  // text about no channels.
  const channels = withdrawal.load.data?.channels ?? [];
  if (channels.length === 0) return <p className="text-xs text-muted">No support channels available</p>;
  return (
    <div className="flex flex-wrap justify-center gap-2">
      {channels.map(({ label, href, Icon }) => (
        <a
          key={label}
          href={href}
          target="_blank"
          rel="noopener noreferrer"
          className={buttonClass({ size: "small" })}
        >
          <Icon aria-hidden="true" className="size-4 text-brand" />
          {label}
        </a>
      ))}
    </div>
  );
}

/** Without it, a failed load would only show as "Insufficient balance". */
export const BalanceFailure = ({ withdrawal: { load } }: WithdrawalProps) =>
  load.failure && (
    <div className="overflow-hidden rounded-xl">
      <StaleNotice title="Balance not loaded" load={{ ...load, problem: load.problem || CONNECTION_ERROR }} />
    </div>
  );
