import type { SymbolId } from "../channel/quotes";
import { type Fields, records, text } from "../read";

type NameField = "symbol" | "symbol_display" | "name" | "trading_symbol" | "symbol_name" | "description";
type ContractField =
  "type" | "symbol_type" | "expiry_date" | "expiry" | "digit" | "tick_size" | "lot_size" | "lotSize";
type LimitField =
  "min_qty" | "max_qty" | "total_quantity" | "qty_order" | "qty_per_order" | "allow_trade" | "allow";
type QuoteField =
  | "LTP"
  | "ltp"
  | "price"
  | "Previous_Close"
  | "previous_close"
  | "close"
  | "High"
  | "Low"
  | "TotalVolume"
  | "volume"
  | "Timestamp";

/** The fields of a symbol that the application reads. */
export type SymbolField =
  "id" | "symbol_id" | "standing" | NameField | ContractField | LimitField | QuoteField;

/**
 * What a list, a position or a stored id says of a symbol. The backend takes these records back whole, so they are
 * kept as received: the field names are checked, and the values go through the readers of `core/read`.
 */
export type SymbolFields = { readonly [Field in SymbolField]?: unknown };

/** A symbol with an id, by which it is quoted and traded. */
export type SymbolRecord = SymbolFields & { readonly symbol_id: SymbolId };

/** Some records carry the symbol's id as `id`; "" when there is none. */
export const symbolIdOf = (symbol: SymbolFields | undefined): string =>
  text(symbol?.symbol_id) || text(symbol?.id);

/** The symbols of a list in a response. One without an id can be neither quoted nor traded, and is left out. */
export const readSymbols = (list: unknown): SymbolRecord[] =>
  records(list).filter((symbol): symbol is SymbolRecord => text(symbol.symbol_id) !== "");

/** Reads a `watchlist` response, for views that only look symbols up in it. */
export const readWatchedSymbols = ({ watchlist }: Fields): SymbolRecord[] => readSymbols(watchlist);
