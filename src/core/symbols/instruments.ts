import type { RequestOf } from "../api/contract";
import type { SymbolFields, WatchlistAnswer } from "../api/records";
import type { SymbolId } from "../channel/quotes";
import { type List, num, optionalId, optionalNum, records, text } from "../read";

/** A symbol as most features take it: its record is read where it arrives. */
export interface Instrument {
  /** As received: requests return it in that type. A symbol without one has no prices, but can be ordered. */
  symbolId: SymbolId | undefined;
  /** As shown. */
  name: string;
  /** Such as "GOLD05FEBFUT". */
  code: string;
  /** The longer name, such as a company's. */
  description: string;
  /** The segment's type; "" when not known. */
  type: string;
  /** The contract's last day, as received; "" for none. */
  expiry: string;
  /** Undefined when not known, which is not 1. */
  lotSize: number | undefined;
  /** The decimals of its prices. */
  digits: number | undefined;
  /** As received, for the backend and a host page, which take it back whole, and for what a single view needs. */
  record: SymbolFields;
}

const NAMES = ["symbol_display", "symbol", "name", "trading_symbol", "symbol_name", "description"] as const;

function readName(record: SymbolFields): string {
  for (const field of NAMES) {
    const name = text(record[field]).trim();
    if (name) return name;
  }
  return "";
}

function readExpiry({ expiry_date }: SymbolFields): string {
  const expiry = text(expiry_date);
  return expiry.startsWith("0000-00-00") ? "" : expiry;
}

/** The lot size in a symbol's record or in an account's terms; undefined when neither field holds one. */
export const readLotSize = ({ lot_size, lotSize }: SymbolFields): number | undefined =>
  [num(lot_size), num(lotSize)].find((size) => size > 0);

/** Thousands arrive at once, so it does without regular expressions. */
export const readInstrument = (record: SymbolFields): Instrument => ({
  symbolId: optionalId(record.symbol_id),
  name: readName(record),
  code: text(record.symbol),
  description: text(record.name) || text(record.symbol_name),
  type: text(record.type),
  expiry: readExpiry(record),
  lotSize: readLotSize(record),
  digits: optionalNum(record.digit),
  record,
});

/** Reads a record that says little of its symbol, such as a position's. What it lacks comes from the listed one. */
export function completeInstrument(record: SymbolFields, listed: Instrument | undefined): Instrument {
  const own = Object.entries(record).filter(
    ([, value]) => value !== undefined && value !== null && value !== "",
  );
  return readInstrument({ ...listed?.record, ...Object.fromEntries(own) });
}

/** The symbols of a list in a response. One without an id would have no prices, and is left out. */
export const readInstruments = (list: List<SymbolFields> | undefined): Instrument[] =>
  records(list)
    .map(readInstrument)
    .filter(({ symbolId }) => symbolId !== undefined);

/** The request for the account's whole watchlist: with the same one, views share a response. */
export const WATCHLIST: RequestOf<"watchlist"> = { type: "WATCHLIST" };

/** Reads a `watchlist` response, for views that only look symbols up in it. */
export const readWatchedSymbols = ({ watchlist }: WatchlistAnswer): Instrument[] =>
  readInstruments(watchlist);
