/*
 * Renders one trade as a compact row for a phone: the headline, then the client with the accounts
 * above it and the fill, then the type, commission and time. A tap anywhere on the row calls
 * `onSelect`, except on the client's name, which lies above the stretched button and acts as a
 * link of its own. The role of the session decides which accounts are named.
 */
import { Clock, UserRound } from "lucide-react";
import { AccountLink } from "@/core/accounts/AccountLink";
import { LEVEL } from "@/core/accounts/levels";
import { fixed } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { useSession } from "@/core/session/session";
import { cx } from "@/core/ui/cx";
import { fillText, TradeHeadline, TypeTag, tradeRowClass } from "../cards/trade-parts";
import { visibleAccounts } from "../cards/uplines";
import type { HomeTradeEntry } from "../summary";

export function PhoneTradeRow({ trade, onSelect }: { trade: HomeTradeEntry; onSelect: () => void }) {
  const role = useSession((session) => session.role);
  // The client is dropped because the row names it separately. The others shrink to the first
  // letter of their level and the username, so the Master "mia" becomes "M:mia". The comparison is
  // by identity and needs the entries to carry the `LEVEL` objects themselves.
  const uplines = visibleAccounts(trade, role)
    .filter(({ level }) => level !== LEVEL.user)
    .map(({ level, username }) => `${level.word[0]}:${username}`);
  // When this text is empty, the clock icon is left out with it.
  const time = dateText(trade.createdAt, "DD MMM, HH:mm");
  return (
    <div className={cx("relative text-2xs text-muted", tradeRowClass(trade))}>
      {/* The pseudo-element stretches the button over the row; the client's name lies above it. */}
      <button type="button" onClick={onSelect} className="min-w-0 text-ink before:absolute before:inset-0">
        <TradeHeadline trade={trade} />
      </button>
      <p className="flex min-w-0 items-center gap-1.5">
        {trade.client.username && (
          <span className="flex min-w-0 items-center gap-1">
            <UserRound aria-hidden="true" className="size-3 shrink-0" />
            <AccountLink
              account={trade.client}
              failureText="Unable to open user panel"
              className="-my-2 py-2 font-semibold text-ink text-xs enabled:relative"
            />
          </span>
        )}
        <span className="flex-1 truncate">{uplines.join(" · ")}</span>
        <span className="shrink-0 text-ink">{fillText(trade)}</span>
      </p>
      <p className="flex items-center gap-1.5">
        <TypeTag trade={trade} />
        {trade.commission > 0 && <span>Brk {fixed(trade.commission, 0)}</span>}
        {time && (
          <span className="ml-auto flex items-center gap-1">
            <Clock aria-hidden="true" className="size-3" />
            {time}
          </span>
        )}
      </p>
    </div>
  );
}
