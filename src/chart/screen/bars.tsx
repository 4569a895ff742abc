/*
 * Three pieces of the chart screen: the last price with the day's change, the row of timeframe
 * buttons, and the bar with the sell and buy buttons. The price figures and the bar look quotes up
 * by the symbol's id as text and share the digits that usePriceDigits gives. TimeframeButtons
 * keeps no state: it marks the key it is given and reports a press through onChange. OrderBar
 * places no order itself, it passes an instrument and a side to openOrderPanel.
 */
import { lastQuote, type QuoteTick } from "@/core/channel/quotes";
import { openOrderPanel } from "@/core/entry-points";
import { fixed, roundTo } from "@/core/format/numbers";
import { dayChange, dayPercent } from "@/core/live/day-change";
import { QuoteFigure } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import { type Instrument, readInstrument } from "@/core/symbols/instruments";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { MarketPrice, usePriceDigits } from "../live-prices";
import { priceText } from "../prices";
import { SCREEN_TIMEFRAMES } from "./settings";

/** Before the day's first trade the bid stands in for the last price. */
const withLastPrice = (quote: QuoteTick = {}): QuoteTick => ({ ...quote, LTP: quote.LTP || quote.Bid });

/** The last price and the day's change. */
export function HeaderPrice({ symbol }: { symbol: Instrument }) {
  const symbolId = text(symbol.symbolId);
  const digits = usePriceDigits(symbol);
  // The figure hands over the change alone, so the percentage is worked out here from the last
  // quote held for the symbol at the moment of formatting. Where there is none, it reads 0.
  const changeText = (change: number) => {
    const percent = dayPercent(withLastPrice(lastQuote(symbolId))) ?? 0;
    // The plus is decided on the change as rounded to the shown digits, and zero gets one too. A
    // fall brings its own minus out of fixed.
    return `${roundTo(change, digits) >= 0 ? "+" : ""}${fixed(change, digits)} (${fixed(percent)}%)`;
  };
  return (
    <p className="flex shrink-0 items-baseline gap-2 whitespace-nowrap px-1 @max-xl:hidden">
      <QuoteFigure
        symbolId={symbolId}
        before="-"
        select={(quote) => withLastPrice(quote).LTP}
        format={(price) => priceText(price, digits)}
        className="font-semibold text-sm"
      />
      <QuoteFigure
        symbolId={symbolId}
        before=""
        select={(quote) => dayChange(withLastPrice(quote))}
        format={changeText}
        signed
        className="font-medium text-xs"
      />
    </p>
  );
}

/** In the header's first row where there is room, else in a row of their own. */
export function TimeframeButtons({
  timeframe,
  onChange,
}: {
  timeframe: string;
  onChange: (key: string) => void;
}) {
  return (
    <fieldset
      aria-label="Timeframe"
      className="no-scrollbar flex min-w-0 @5xl:mr-1 @5xl:border-line @5xl:border-r @5xl:pr-2 gap-0.5 overflow-x-auto @max-5xl:order-last @max-5xl:basis-full"
    >
      {SCREEN_TIMEFRAMES.map((key) => (
        <button
          key={key}
          type="button"
          aria-pressed={key === timeframe}
          onClick={() => onChange(key)}
          className={cx(
            "h-8 min-w-8 shrink-0 rounded-md px-1.5 text-xs -outline-offset-2 @max-xl:grow @xl:@max-5xl:px-3",
            key === timeframe
              ? "bg-brand font-bold text-on-brand @5xl:bg-brand/12 @5xl:text-brand"
              : "font-medium text-muted hover:bg-hover hover:text-ink",
          )}
        >
          {key.replace("h", "H")}
        </button>
      ))}
    </fieldset>
  );
}

/** Hands the symbol to the order panel. */
export function OrderBar({ symbol }: { symbol: Instrument }) {
  const symbolId = text(symbol.symbolId);
  const digits = usePriceDigits(symbol);
  return (
    <div
      data-tour="chart-orders"
      className="grid shrink-0 grid-cols-2 gap-2 border-line border-t bg-surface p-2"
    >
      {(["sell", "buy"] as const).map((side) => (
        <Button
          key={side}
          variant={side}
          size="large"
          className="flex-col gap-0! leading-tight"
          onClick={() => {
            const { record } = symbol;
            // The spread comes first, so the two fields after it win. An id in the record is kept
            // and symbolId fills in only where it is missing, while ltp is replaced by the price
            // at the moment of the press, even by undefined when no quote has come. Unlike in the
            // header, the bid does not stand in.
            const handed = { ...record, id: record.id ?? symbolId, ltp: lastQuote(symbolId)?.LTP };
            openOrderPanel(readInstrument(handed), side);
          }}
        >
          <span className="text-2xs tracking-wide">{side.toUpperCase()}</span>{" "}
          <MarketPrice symbolId={symbolId} side={side} digits={digits} className="font-bold text-sm" />
        </Button>
      ))}
    </div>
  );
}
