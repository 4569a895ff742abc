/*
 * Lays out one fund request as a card, the same way for deposits and withdrawals. Client, uplines
 * and status are taken from the request itself, while the caller supplies the identifying lines,
 * the amount, the fields and the buttons. Copyable serves those callers for values that users
 * carry elsewhere, such as a UTR or an account number.
 */
import type { ReactNode } from "react";
import { AccountLink } from "@/core/accounts/AccountLink";
import { isStaff } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { CopyButton } from "@/core/ui/controls/CopyButton";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import type { Figure } from "@/core/ui/display/figures";
import { UplineChips } from "../uplines/UplineChips";
import { StatusLabel } from "./cells";
import { type FundRequest, PAYMENT_STATUS, requesterName } from "./fund-request";

interface RequestCardProps {
  request: FundRequest;
  /** The lines that identify the request. */
  reference: ReactNode;
  /**
   * Arrives finished, with its sign and colour, since the card does not know in which direction
   * the money goes.
   */
  amount: ReactNode;
  fields: readonly Figure[];
  /** An upline without a name is shown by its id. */
  idAsName?: boolean;
  /** The buttons. */
  children: ReactNode;
}

export function RequestCard({ request, reference, amount, fields, idAsName, children }: RequestCardProps) {
  // Only staff see whose request it is; for other roles the card begins with the reference.
  const showsAccounts = useSession(({ role }) => isStaff(role));
  // The last row holds the buttons and vanishes when it is empty. This relies on children that
  // render nothing at all, as the withdrawal controls do for a decided request; an empty wrapper
  // element would keep the row and its gap.
  return (
    <div className="grid grid-cols-1 gap-2.5">
      <div className="flex items-start gap-3">
        <div className="grid min-w-0 flex-1 grid-cols-1 gap-1">
          {showsAccounts && (
            <div className="flex flex-wrap items-center gap-1">
              <AccountLink account={request.client} className="mr-1 text-sm font-semibold">
                {requesterName(request)}
              </AccountLink>
              <UplineChips chain={request.chain} idAsName={idAsName} />
            </div>
          )}
          <div className="text-dense font-medium wrap-anywhere">{reference}</div>
        </div>
        <div className="grid shrink-0 justify-items-end gap-1 text-base font-bold tabular-nums">
          <Badge tone={PAYMENT_STATUS[request.status].tone}>
            <StatusLabel status={request.status} />
          </Badge>
          {amount}
        </div>
      </div>
      <div className="border-t border-line pt-2.5">
        <CardFields perRow={2} fields={fields} />
      </div>
      <div className="flex flex-wrap items-center gap-2 *:flex-1 empty:hidden">{children}</div>
    </div>
  );
}

/** A text with a copy button; `missing` alone when it is empty. */
export const Copyable = ({
  value,
  label,
  missing = "—",
}: {
  /**
   * Must be text: an id that may be a number is converted by the caller first.
   */
  value: string;
  label: string;
  missing?: string;
}) =>
  value ? (
    <>
      {value}
      <CopyButton value={value} label={label} className="-my-3 align-middle" />
    </>
  ) : (
    missing
  );
