import { openOrderPanel } from "@/core/entry-points";
import { LivePnl } from "@/core/live/LivePnl";
import { LivePrice } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import { useSession } from "@/core/session/session";
import { termText } from "@/core/symbols/names";
import { Chip } from "@/core/ui/display/Chip";
import { Divider } from "@/core/ui/display/Divider";
import { RowCard } from "@/core/ui/display/RowCard";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { sideOf } from "@/core/valuation/positions";
import { masterPl } from "@/core/valuation/tally";
import { closingSide, type Position } from "./positions";

/** An open position on phones; a tap leads to the order panel, which closes it. */
export function PositionCard({ position }: { position: Position }) {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  const { id, symbol, symbol_id, qty, rate } = position;
  const side = sideOf(position.buy_sell);
  const term = termText(position, "DD-MMM");
  return (
    <RowCard onClick={isViewOnly ? undefined : () => openOrderPanel(position, closingSide(position))}>
      <div className="flex items-center gap-2">
        <span className="flex min-w-0 flex-1 flex-wrap items-center gap-x-2 gap-y-1">
          <span className="font-semibold uppercase">{text(symbol)}</span>
          {term && <Chip>{term}</Chip>}
          <SideBadge buy={side === "buy"} />
        </span>
        <LivePnl tally={masterPl} id={id} className="shrink-0 font-bold" />
      </div>
      <Divider />
      <div className="flex justify-between gap-3 text-xs text-muted tabular-nums">
        <span>
          QTY : <b className="font-semibold text-ink">{text(qty) || "0"}</b>
        </span>
        <span>
          {side === "buy" ? "B" : "S"} : {text(rate) || "0"}
          {" -> C : "}
          <LivePrice
            symbolId={symbol_id}
            side={side}
            before={text(rate) || "0"}
            className="font-semibold text-ink"
          />
        </span>
      </div>
    </RowCard>
  );
}
