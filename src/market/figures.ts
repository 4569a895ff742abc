import type { QuoteTick, SymbolId } from "@/core/channel/quotes";
import { roundTo } from "@/core/format/numbers";
import { type Fields, isRecord, num, text } from "@/core/read";

/** Each figure with the names under which a record may carry it, the best first. */
const NAMES = {
  LTP: ["LTP", "ltp", "price"],
  Previous_Close: ["Previous_Close", "previous_close", "close"],
  High: ["High"],
  Low: ["Low"],
  TotalVolume: ["TotalVolume", "volume"],
} as const satisfies Partial<Record<keyof QuoteTick, readonly string[]>>;

/** The figures that came with a symbol's record: they stand until ticks bring newer ones. */
export function recordedQuote(symbol: Fields): QuoteTick {
  const quote: QuoteTick = {};
  for (const [figure, names] of Object.entries(NAMES)) {
    const value = names.map((name) => num(symbol[name])).find((one) => one > 0);
    if (value) quote[figure as keyof typeof NAMES] = value;
  }
  return quote;
}

/** "+1.50%", "-0.25%"; what does not move counts as upward. */
export function signedPercent(percent: number): string {
  const rounded = roundTo(percent);
  return `${rounded < 0 ? "" : "+"}${rounded.toFixed(2)}%`;
}

/** The account's open position in a row's symbol. */
export function standingOf({ standing }: Fields): (Fields & { symbol_id: SymbolId }) | undefined {
  return isRecord(standing) && text(standing.symbol_id)
    ? (standing as Fields & { symbol_id: SymbolId })
    : undefined;
}
