/*
 * Shows the user's name and one amount, with links to deposit and withdraw. The amount comes from
 * the balance query where it has one and otherwise from the session's profile, so a figure can
 * appear before the query has data. The links need intraday_sq to be exactly the number 1 and a
 * session that is not view-only.
 */
import { Wallet } from "lucide-react";
import { Link } from "react-router";
import { formatTrimmed } from "@/core/format/numbers";
import { readAmount, text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { buttonClass } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { useBalance } from "./funds/balance";

/** The buttons are drawn lower than the strip; their touch area fills it. */
const COMPACT =
  "relative h-8! after:absolute after:-inset-y-2 after:inset-x-0 @max-[21rem]:px-2 @max-[21rem]:text-xs";

/** A client's balance above the phone screens, with links to deposit and withdraw. */
export function BalanceStrip() {
  const { username, intraday_sq, deposit_current, deposit_total } = useSession(({ profile }) => profile);
  const viewOnly = useSession((session) => session.viewOnly);
  // The first amount that is not zero wins: a deposit of 0 with a credit of 500 shows 500, while a
  // deposit of -200 is shown as it is.
  const { data } = useBalance();
  // An account that trades on credit alone has no balance: show its credit.
  const amount = [data?.deposit, data?.credit, deposit_current, deposit_total].map(readAmount).find(Boolean);
  // With no amount found, 0 is shown in the sell colour, like a negative one. The name takes no
  // width of its own, so the balance line sets how narrow the text block can get and a long name
  // is cut off.
  return (
    <div className="flex h-12 shrink-0 @container items-center gap-2 border-line border-b bg-surface px-3 sideways:hidden">
      <span
        aria-hidden="true"
        className="grid size-8 shrink-0 place-items-center rounded-lg bg-brand/10 text-brand @max-[21rem]:hidden"
      >
        <Wallet className="size-4" />
      </span>
      <div className="min-w-min flex-1 standstill:self-end">
        <p className="w-0 min-w-full truncate font-semibold text-ink text-xs">{text(username) || "Guest"}</p>
        <p data-figures="" className="whitespace-nowrap text-muted text-xs">
          Bal:{" "}
          <b className={cx("font-bold", amount && amount > 0 ? "text-buy" : "text-sell")}>
            {formatTrimmed(amount ?? 0)}
          </b>
        </p>
      </div>
      {intraday_sq === 1 && !viewOnly && (
        <>
          <Link to="/Deposit" className={cx(buttonClass({ size: "small", variant: "primary" }), COMPACT)}>
            Deposit
          </Link>
          <Link to="/Withdrawal" className={cx(buttonClass({ size: "small" }), COMPACT)}>
            Withdraw
          </Link>
        </>
      )}
    </div>
  );
}
