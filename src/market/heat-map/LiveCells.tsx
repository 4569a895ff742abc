/*
 * Small live cells and hooks for the price, volume and percentage of a heat-map symbol. Each
 * starts from what is already known of the symbol and follows its ticks after that. The percentage
 * also decides the band, which picks the background of a tile or card.
 */
import type { QuoteTick } from "@/core/channel/quotes";
import { useQuote } from "@/core/channel/useSymbolQuote";
import { QuoteFigure } from "@/core/live/LivePrice";
import { signedPercent } from "../figures";
import { type Band, bandOf, type MapSymbol, percentOf, quoteOf } from "./items";

/**
 * Two to four decimals: 62 gets two zeros, while 1.23456 is rounded to four places. Grouping and
 * separators follow the locale of the device.
 */
const price = new Intl.NumberFormat(undefined, { minimumFractionDigits: 2, maximumFractionDigits: 4 });

/**
 * 999 stays as it is and 1500 becomes 1.5k. There is no larger unit, so 2,500,000 reads 2500.0k.
 */
const formatVolume = (volume: number): string =>
  volume >= 1000 ? `${(volume / 1000).toFixed(1)}k` : String(volume);

interface CellProps {
  symbol: MapSymbol;
  className?: string;
}

interface FigureProps extends CellProps {
  /**
   * Applied to the known quote and to each tick's quote alike, so both show the same figure.
   */
  select: (quote: QuoteTick) => number | undefined;
  format: (value: number) => string;
}

/** Starts with the last known value. */
function Figure({ symbol, select, format, className }: FigureProps) {
  // Only an undefined figure reads "--"; a known zero is formatted like any other number.
  const known = select(symbol.known);
  return (
    <QuoteFigure
      symbolId={symbol.sid}
      select={(tick) => select(quoteOf(symbol, tick))}
      format={format}
      before={known === undefined ? "--" : format(known)}
      className={className}
    />
  );
}

/**
 * The format function can be handed over on its own, because Intl binds it to its formatter.
 */
export const Price = ({ field = "LTP", ...cell }: CellProps & { field?: "LTP" | "High" | "Low" }) => (
  <Figure {...cell} select={(quote) => quote[field]} format={price.format} />
);

export const Volume = (cell: CellProps) => (
  <Figure {...cell} select={(quote) => quote.TotalVolume} format={formatVolume} />
);

/**
 * Does without Figure, since the percentage is computed from the symbol and the tick together and
 * is not a field of a quote.
 */
export const Percent = ({ symbol, className }: CellProps) => (
  <QuoteFigure
    symbolId={symbol.sid}
    select={(tick) => percentOf(symbol, tick)}
    format={signedPercent}
    before={signedPercent(percentOf(symbol))}
    className={className}
  />
);

/**
 * Until there is a live value, the band comes from the symbol's known figures.
 */
export const useBand = (symbol: MapSymbol): Band =>
  useQuote(symbol.sid, (tick) => bandOf(percentOf(symbol, tick))) ?? bandOf(percentOf(symbol));

/**
 * An unchanged symbol is not down. A live false is kept, as only a missing value falls back to the
 * known figures.
 */
export const useIsDown = (symbol: MapSymbol): boolean =>
  useQuote(symbol.sid, (tick) => percentOf(symbol, tick) < 0) ?? percentOf(symbol) < 0;

/** The background of a tile or card, by the size of its symbol's move. */
export const BAND_CLASSES: Record<Band, string> = {
  "strong-gain":
    "border-transparent bg-[color-mix(in_srgb,var(--buy-fill)_78%,black)] text-white shadow-[inset_0_0_28px_rgb(255_255_255/0.22)]",
  gain: "border-transparent bg-buy text-white shadow-[inset_0_0_18px_rgb(255_255_255/0.12)]",
  "slight-gain": "border-buy/35 bg-[color-mix(in_srgb,var(--buy)_22%,var(--card))] text-ink",
  neutral: "border-line bg-[color-mix(in_srgb,var(--text)_10%,var(--card))] text-ink",
  "slight-loss": "border-sell/35 bg-[color-mix(in_srgb,var(--sell)_22%,var(--card))] text-ink",
  loss: "border-transparent bg-sell text-white shadow-[inset_0_0_18px_rgb(255_255_255/0.12)]",
  "strong-loss":
    "border-transparent bg-[color-mix(in_srgb,var(--sell-fill)_78%,black)] text-white shadow-[inset_0_0_28px_rgb(255_255_255/0.22)]",
};
