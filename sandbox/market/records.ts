import type { Fields } from "../../src/core/read.ts";
import type { Instrument, SymbolRecord } from "./catalogue.ts";
import type { Market } from "./market.ts";

/**
 * A symbol record with the figures that its row starts with before the first tick. The record comes last: thousands of
 * copies that are added to afterwards take ten times as long.
 */
export function withFigures(market: Market, instrument: Instrument): SymbolRecord & Fields {
  const quote = market.quote(instrument);
  return {
    bid: quote.Bid,
    ask: quote.Ask,
    ltp: quote.LTP,
    LTP: quote.LTP,
    Open: quote.Open,
    High: quote.High,
    Low: quote.Low,
    Previous_Close: quote.Previous_Close,
    TotalVolume: quote.TotalVolume,
    Timestamp: quote.Timestamp,
    ...instrument.record,
  };
}

/** Symbols that hold every word of the search: first those named so, then those that begin so. */
export function searchSymbols(
  instruments: readonly Instrument[],
  search: string,
  most: number,
): Instrument[] {
  const text = search.trim().toUpperCase();
  const words = text.split(/\s+/);
  const rank = ({ record: { symbol_display: shown } }: Instrument) =>
    shown === text ? 0 : shown.startsWith(text) && !shown.includes(" ") ? 1 : 2;
  return instruments
    .filter(({ record }) => {
      const names = `${record.symbol_display} ${record.symbol} ${record.name} ${record.type}`.toUpperCase();
      return words.every((word) => names.includes(word));
    })
    .sort((one, other) => rank(one) - rank(other))
    .slice(0, most);
}
