import type { PositionFields, SymbolFields } from "@/core/api/records";
import type { QuoteTick, SymbolId } from "@/core/channel/quotes";
import { formatAmount } from "@/core/format/numbers";
import { isRecord, num, text } from "@/core/read";
import type { Instrument } from "@/core/symbols/instruments";

/** Each figure with the field names that may carry it, in order of preference. */
const NAMES = {
  LTP: ["LTP", "ltp", "price"],
  Previous_Close: ["Previous_Close", "previous_close", "close"],
  High: ["High"],
  Low: ["Low"],
  TotalVolume: ["TotalVolume", "volume"],
} as const satisfies Partial<Record<keyof QuoteTick, readonly (keyof SymbolFields)[]>>;

/** The figures in a symbol's record, shown until ticks replace them. */
export function recordedQuote({ record }: Instrument): QuoteTick {
  const quote: QuoteTick = {};
  for (const [figure, names] of Object.entries(NAMES)) {
    const value = names.map((name) => num(record[name])).find((one) => one > 0);
    if (value) quote[figure as keyof typeof NAMES] = value;
  }
  return quote;
}

/** "+1.50%", "-0.25%"; no change counts as positive. */
export const signedPercent = (percent: number): string =>
  `${formatAmount(percent, { sign: "plusFromZero", grouping: "none" })}%`;

/** The account's open position in a row's symbol. */
export function standingOf({
  record: { standing },
}: Instrument): (PositionFields & { symbol_id: SymbolId }) | undefined {
  return isRecord(standing) && text(standing.symbol_id)
    ? (standing as PositionFields & { symbol_id: SymbolId })
    : undefined;
}

/** The font size, up to `largest`, at which a figure fits the width of its `@container`. */
export const fittingSize = (figure: string, largest: string): string =>
  `min(${largest}, ${160 / figure.length}cqi)`;
