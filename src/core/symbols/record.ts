import type { RequestOf } from "../api/contract";
import type { SymbolFields, WatchlistAnswer } from "../api/records";
import type { SymbolId } from "../channel/quotes";
import { type List, records, text } from "../read";

export type { SymbolFields };
export type SymbolField = keyof SymbolFields;

/** A symbol with an id, by which it is quoted and traded. */
export type SymbolRecord = SymbolFields & { readonly symbol_id: SymbolId };

/** Some records carry the symbol's id as `id`; "" when there is none. */
export const symbolIdOf = (symbol: SymbolFields | undefined): string =>
  text(symbol?.symbol_id) || text(symbol?.id);

/** The symbols of a list in a response. One without an id can be neither quoted nor traded, and is left out. */
export const readSymbols = (list: List<SymbolFields> | undefined): SymbolRecord[] =>
  records(list).filter((symbol): symbol is SymbolRecord => text(symbol.symbol_id) !== "");

/** The request for the account's whole watchlist: with the same one, views share a response. */
export const WATCHLIST: RequestOf<"watchlist"> = { type: "WATCHLIST" };

/** Reads a `watchlist` response, for views that only look symbols up in it. */
export const readWatchedSymbols = ({ watchlist }: WatchlistAnswer): SymbolRecord[] => readSymbols(watchlist);
