/*
 * Draws one trade as a phone card: side, symbol and result on top, the small figures in the
 * middle, time and type at the bottom. The middle row is built from a record typed by the trade
 * columns, so a new column does not compile here until it is either given a figure or listed in
 * `Elsewhere`.
 */
import { Clock3 } from "lucide-react";
import { Fragment, type ReactNode } from "react";
import { formatMoney } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import { Chip } from "@/core/ui/display/Chip";
import { Divider } from "@/core/ui/display/Divider";
import { RowCard } from "@/core/ui/display/RowCard";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { signTone, TONE_TEXT } from "@/core/ui/tones";
import { tradeTypeColour } from "./columns";
import { rateText, type Trade, type TradeColumns } from "./trades";

/** Shown above or below the figures or beside the rate, or not at all. */
type Elsewhere = "symbol" | "open" | "balance" | "volume" | "type" | "pl" | "other" | "date" | "time";

/** An executed trade on phones. */
export function TradeCard({ trade }: { trade: Trade }) {
  // The colour is looked up by capital words, so "added" must become "ADDED" first. A trade
  // without a type counts as "NEW".
  const type = trade.type.toUpperCase() || "NEW";
  // An empty text leaves the chip out.
  const expiry = dateText(trade.expiry, "DD-MMM");
  // The figures appear in the order in which their keys are written. A closing trade shows both
  // rates, as in "1.08 → 1.0845"; an `openRate` of 0 leaves just the trade's own.
  const figures: TradeColumns<ReactNode, Elsewhere> = {
    qty: (
      <span>
        Qty: <b className="font-semibold text-ink">{text(trade.qty)}</b> <span className="opacity-50">|</span>
      </span>
    ),
    rate: (
      <span>
        Rate:{" "}
        <b className="font-semibold text-ink">
          {trade.openRate !== 0 && `${rateText(trade.openRate)} → `}
          {rateText(trade.rate)}
        </b>
      </span>
    ),
    comm: <span className="ml-auto">Comm: {formatMoney(trade.commission)}</span>,
  };
  return (
    <RowCard>
      <div className="flex flex-wrap items-center gap-x-2 gap-y-1">
        <SideBadge buy={trade.side === "buy"} />
        <span className="font-semibold text-sm uppercase">{trade.symbol}</span>
        {expiry && <Chip>{expiry}</Chip>}
        <span className={`ml-auto text-sm font-bold tabular-nums ${TONE_TEXT[signTone(trade.pnl)]}`}>
          P&amp;L: {formatMoney(trade.pnl)}
        </span>
      </div>
      <div className="mt-2 flex flex-wrap gap-x-1.5 gap-y-1 text-xs text-muted tabular-nums">
        {Object.entries(figures).map(([key, figure]) => (
          <Fragment key={key}>{figure}</Fragment>
        ))}
      </div>
      <Divider />
      <div className="flex items-center justify-between gap-3 text-2xs text-muted tabular-nums">
        <span className="flex items-center gap-1">
          <Clock3 aria-hidden="true" className="size-3" />
          {dateText(trade.createdAt, "DD-MM-YYYY HH:mm:ss")}
        </span>
        <span className={`font-semibold ${tradeTypeColour(type)}`}>{type}</span>
      </div>
    </RowCard>
  );
}
