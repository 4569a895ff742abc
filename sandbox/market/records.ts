import type { SymbolFields } from "../../src/core/api/records.ts";
import type { Instrument, SymbolRecord } from "./catalogue.ts";
import type { Market } from "./market.ts";

/**
 * A symbol record with its initial prices. The record is spread last: adding fields after a spread is ten times
 * slower, which shows with thousands of symbols.
 */
export function withFigures(market: Market, instrument: Instrument): SymbolRecord & SymbolFields {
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

/** Symbols that contain every search word: exact matches first, then prefix matches. */
export function searchSymbols(
  instruments: readonly Instrument[],
  search: string,
  limit: number,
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
    .slice(0, limit);
}
