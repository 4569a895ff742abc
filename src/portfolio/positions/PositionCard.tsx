/*
 * Draws one open position as a card: symbol, term and side beside the live result, and below them
 * the quantity, entry rate and live price. The card calculates no result of its own. It passes the
 * position's id to LivePnl, which looks it up in the masterPl tally, and the symbol id and side to
 * LivePrice. A tap hands the position to openClosingOrder, which opens the order panel on the
 * opposite side.
 */
import { LivePnl } from "@/core/live/LivePnl";
import { LivePrice } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { Chip } from "@/core/ui/display/Chip";
import { Divider } from "@/core/ui/display/Divider";
import { RowCard } from "@/core/ui/display/RowCard";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { masterPl } from "@/core/valuation/tally";
import { termOf } from "../records";
import { openClosingOrder } from "./client";
import type { Position } from "./positions";

/** An open position on phones; a tap opens the order panel to close it. */
export function PositionCard({ position }: { position: Position }) {
  // A view-only login gets no click handler at all, so the card can be read but opens nothing.
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  const { id, symbol, symbolId, side, qty, rate } = position;
  // Empty when the expiry holds no real date, such as "0000-00-00"; the chip is then left out.
  const term = termOf(position);
  return (
    <RowCard onClick={isViewOnly ? undefined : () => openClosingOrder(position)}>
      <div className="flex items-center gap-2">
        <span className="flex min-w-0 flex-1 flex-wrap items-center gap-x-2 gap-y-1">
          <span className="font-semibold text-sm uppercase">{symbol}</span>
          {term && <Chip>{term}</Chip>}
          <SideBadge buy={side === "buy"} />
        </span>
        {/* With room for lakhs: a further digit must not move the cards below. */}
        <LivePnl tally={masterPl} id={id} className="min-w-[11.5ch] shrink-0 text-right font-bold text-sm" />
      </div>
      <Divider />
      <div className="flex justify-between gap-3 text-xs text-muted tabular-nums">
        <span>
          QTY : <b className="font-semibold text-ink">{text(qty)}</b>
        </span>
        <span>
          {side === "buy" ? "B" : "S"} : {text(rate)}
          {" -> C : "}
          <LivePrice
            symbolId={symbolId}
            side={side}
            before={text(position.loadedPrice || rate)}
            className="font-semibold text-ink"
          />
        </span>
      </div>
    </RowCard>
  );
}
