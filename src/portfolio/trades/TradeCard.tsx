import { Clock3 } from "lucide-react";
import { formatMoney } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { num, text } from "@/core/read";
import { expiryText } from "@/core/symbols/names";
import { Chip } from "@/core/ui/display/Chip";
import { Divider } from "@/core/ui/display/Divider";
import { RowCard } from "@/core/ui/display/RowCard";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { sideOf } from "@/core/valuation/positions";
import { rateText, type Trade } from "./trades";

const signColour = (amount: number) => (amount > 0 ? "text-buy" : amount < 0 ? "text-sell" : "text-muted");
const TYPE_COLOURS = new Map([
  ["NEW", "text-brand"],
  ["ADDED", "text-buy"],
]);

/** An executed trade on phones. */
export function TradeCard({ trade }: { trade: Trade }) {
  const result = num(trade.profit_loss);
  const type = text(trade.type).toUpperCase() || "NEW";
  const expiry = expiryText(trade, "DD-MMM");
  return (
    <RowCard>
      <div className="flex flex-wrap items-center gap-x-2 gap-y-1">
        <SideBadge buy={sideOf(trade.buy_sell) === "buy"} />
        <span className="font-semibold uppercase">{text(trade.symbol)}</span>
        {expiry && <Chip>{expiry}</Chip>}
        <span className={`ml-auto text-sm font-bold tabular-nums ${signColour(result)}`}>
          P&amp;L: {formatMoney(result)}
        </span>
      </div>
      <div className="mt-2 flex justify-between gap-3 text-xs text-muted tabular-nums">
        <span>
          Qty: <b className="font-semibold text-ink">{text(trade.qty) || "0"}</b>
          <span className="mx-1.5 opacity-50">|</span>
          Rate:{" "}
          <b className="font-semibold text-ink">
            {num(trade.standing_rate) !== 0 && `${rateText(trade.standing_rate)} → `}
            {rateText(trade.rate)}
          </b>
        </span>
        <span>Comm: {formatMoney(num(trade.brokerage_user_amt))}</span>
      </div>
      <Divider />
      <div className="flex items-center justify-between gap-3 text-2xs text-muted tabular-nums">
        <span className="flex items-center gap-1">
          <Clock3 aria-hidden="true" className="size-3" />
          {dateText(trade.date_created, "DD-MM-YYYY HH:mm:ss")}
        </span>
        <span className={`font-semibold ${TYPE_COLOURS.get(type) ?? "text-sell"}`}>{type}</span>
      </div>
    </RowCard>
  );
}
