/*
 * Holds the pieces that rows of trades share: the frame, the type tag, the fill text and the
 * headline. They take the trade as it is and keep no state, so a wide table and a compact row can
 * use the same rules for tone and wording.
 */
import { TriangleAlert } from "lucide-react";
import { formatSignedMoney } from "@/core/format/numbers";
import { text } from "@/core/read";
import { cx } from "@/core/ui/cx";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { TONE_TEXT, TONE_TINT, toneOf } from "@/core/ui/tones";
import { isOpening, termOf } from "@/portfolio";
import type { HomeTradeEntry } from "../summary";
import { Tag } from "./Tag";

/**
 * The edge is there for each trade, transparent unless it is suspected, so a suspected row does
 * not shift its text.
 */
export const tradeRowClass = ({ isSuspected }: HomeTradeEntry): string =>
  cx("grid gap-1 border-l-3 py-2 pr-3 pl-2.5", isSuspected ? "border-sell bg-sell/6" : "border-transparent");

/**
 * The result is a key for both TONE_TINT and TONE_TEXT, which keeps tags and plain texts in the
 * same colour. It depends on whether the trade opens a position, not on its side.
 */
export const typeTone = (trade: HomeTradeEntry) => (isOpening(trade) ? "buy" : "sell");

/** "10 @ 2450→2461" for a trade that reduced a position, else "10 @ 2461". */
export const fillText = ({ qty, openRate, rate }: HomeTradeEntry): string =>
  `${text(qty)} @ ${openRate ? `${text(openRate)}→` : ""}${text(rate)}`;

export const TypeTag = ({ trade }: { trade: HomeTradeEntry }) =>
  trade.type && <Tag tint={TONE_TINT[typeTone(trade)]}>{trade.type}</Tag>;

/** The first line of a trade's row: side, symbol and result. `detail` follows the symbol. */
export function TradeHeadline({ trade, detail }: { trade: HomeTradeEntry; detail?: string }) {
  // The line may wrap when there is a detail; without one it stays on a single line and a long
  // symbol is cut short. termOf gets the trade's type under the name segment.
  return (
    <span className={cx("flex min-w-0 items-center gap-x-1.5 text-dense", detail && "flex-wrap")}>
      <SideBadge buy={trade.side === "buy"} />
      <span className="truncate font-semibold">{trade.symbol || "—"}</span>
      <span className="shrink-0 text-2xs text-muted">{termOf({ ...trade, segment: trade.type })}</span>
      {trade.isSuspected && (
        <TriangleAlert
          role="img"
          aria-label="Suspected"
          className="size-3.5 shrink-0 text-sell motion-safe:animate-pulse"
        />
      )}
      {detail && <span className="shrink-0 text-2xs">{detail}</span>}
      <span className={cx("ml-auto whitespace-nowrap pl-1 font-semibold", TONE_TEXT[toneOf(trade.pnl)])}>
        {formatSignedMoney(trade.pnl)}
      </span>
    </span>
  );
}
