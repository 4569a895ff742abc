/*
 * Draws one symbol's card, either compact or full. Live ticks take precedence over the figures
 * recorded with the symbol, and the change, percentage and colours are all derived from the
 * resulting price and previous close. The price formatter is exported on its own, so it can be
 * checked without rendering a card.
 */
import { useQuote } from "@/core/channel/useSymbolQuote";
import { digitsOf, fixed, grouped } from "@/core/format/numbers";
import type { Instrument } from "@/core/symbols/instruments";
import { expiryText } from "@/core/symbols/names";
import { cx } from "@/core/ui/cx";
import { fittingSize, recordedQuote } from "../figures";

/**
 * The compact card uses the arrow and the edge, the full card the class name; both use the ink.
 */
const WAYS = {
  up: { arrow: "▲ ", ink: "text-buy", edge: "border-t-buy", className: "positive" },
  down: { arrow: "▼ ", ink: "text-sell", edge: "border-t-sell", className: "negative" },
  still: { arrow: "", ink: "text-muted", edge: "border-t-muted", className: "" },
};

/** Without `digits`, a price above 1000 is shown without decimals. */
export function cardPrice(price: number | undefined, digits: number | undefined): string {
  if (price === undefined) return "--";
  // The limit itself still gets two decimals: 1000 reads 1,000.00, whereas 123456.7 reads
  // 1,23,457. Given digits take precedence over this rule.
  return grouped(price, digitsOf(digits, price > 1000 ? 0 : 2));
}

/**
 * Only the plus has to be added, since a negative number brings its own minus. Zero gets no sign.
 */
const signed = (value: number): string => (value > 0 ? "+" : "") + fixed(value);

interface WatchlistCardProps {
  item: Instrument;
  /** Four of them fit side by side on a phone. */
  compact?: boolean;
}

/** A symbol's price and its change since the previous close. */
export function WatchlistCard({ item, compact = false }: WatchlistCardProps) {
  const recorded = recordedQuote(item);
  const close = useQuote(item.symbolId, (tick) => tick.Previous_Close) ?? recorded.Previous_Close;
  // With neither a live nor a recorded price, the previous close stands in, and the card then
  // shows no change.
  const price = useQuote(item.symbolId, (tick) => tick.LTP) ?? recorded.LTP ?? close;
  // A missing or zero price or close counts as no change. A price of 110 after a close of 100
  // gives 10, and 10 percent below.
  const change = price && close ? price - close : 0;
  // The check also keeps a zero close from becoming a divisor.
  const percent = close ? (change / close) * 100 : 0;
  const way = WAYS[change > 0 ? "up" : change < 0 ? "down" : "still"];
  const name = item.name || "--";
  const expiry = expiryText(item, "DD-MMM");
  const shownPrice = cardPrice(price, item.digits);
  // The arrow tells the direction here, so the percentage is shown without its sign. The absolute
  // change after it keeps the sign.
  if (compact) {
    return (
      <div
        data-figures=""
        className={cx(
          "@container min-w-0 rounded-xl border border-line border-t-2 bg-card px-1.5 py-1.5 sm:px-2",
          way.edge,
        )}
      >
        <p className="truncate font-semibold text-3xs text-muted uppercase">
          {name} <span className="font-normal normal-case max-sm:hidden">{expiry}</span>
        </p>
        <p
          className="whitespace-nowrap font-bold leading-5"
          style={{ fontSize: fittingSize(shownPrice, "1rem") }}
        >
          {shownPrice}
        </p>
        <p className={cx("truncate text-3xs", way.ink)}>
          {way.arrow}
          {Math.abs(percent).toFixed(2)}%<span className="max-sm:hidden"> · {signed(change)}</span>
        </p>
      </div>
    );
  }
  return (
    <div data-figures="" className="stock-card min-w-36 rounded-xl border border-line bg-card px-3.5 py-2.5">
      <p className="stock-title flex items-baseline gap-1.5 text-muted text-xs">
        <span className="stock-symbol truncate font-semibold uppercase">{name}</span>
        <span className="stock-expiry shrink-0 text-3xs">{expiry}</span>
      </p>
      <p className="stock-price flex flex-wrap items-baseline gap-x-2">
        <span className="stock-ltp font-bold text-lg">{shownPrice}</span>
        <span className={cx("stock-change text-xs", way.className, way.ink)}>
          {signed(change)} ({fixed(percent)}%)
        </span>
      </p>
    </div>
  );
}
