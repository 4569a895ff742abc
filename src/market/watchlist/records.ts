import type { AnswerOf } from "@/core/api/contract";
import { flag, record, records, text } from "@/core/read";
import { type Segment, segmentsInOrder } from "@/core/segments";
import { expiryText, symbolName } from "@/core/symbols/names";
import type { SymbolFields, SymbolRecord } from "@/core/symbols/record";
import type { RowKey } from "@/core/table/columns";

/** A watchlist row. It is passed back to the backend, and on to the order panel, unchanged. */
export type WatchlistItem = SymbolRecord & {
  /** The row's own id, by which it is moved and removed. */
  id?: RowKey;
};

export const keyOf = ({ id, symbol_id }: WatchlistItem): RowKey => id ?? `new-${symbol_id}`;

export const readWatchlist = ({ watchlist }: AnswerOf<"watchlist">): readonly WatchlistItem[] =>
  records(watchlist).filter(({ id, symbol_id }) => text(id) || text(symbol_id)) as WatchlistItem[];

/** The name that tells a contract from the others of its symbol. */
export const titleOf = (symbol: SymbolFields): string => `${symbolName(symbol)} ${expiryText(symbol)}`.trim();

/** A symbol's identity: its id, else its name and segment. */
const idOf = ({ symbol_id }: SymbolFields): string => text(symbol_id).trim();
const nameOf = ({ symbol, symbol_display, name, type }: SymbolFields): string =>
  `${text(symbol) || text(symbol_display) || text(name)}\n${text(type)}`.toLowerCase();

export const identityOf = (symbol: SymbolFields): string => idOf(symbol) || nameOf(symbol);

/** The identities of all symbols in a list. */
export const identitiesOf = (symbols: readonly SymbolFields[]): Set<string> =>
  new Set(symbols.flatMap((symbol) => [idOf(symbol), nameOf(symbol)]));

/** The add sheet's folders, in order. */
const FOLDERS = segmentsInOrder([
  "nse",
  "mcx",
  "fo",
  "mcx_options",
  "nse_cash",
  "comex_future",
  "crypto_future",
  "forex_future",
  "us_stock",
  "sgx",
  "index",
  "dgcx",
  "ncdex",
]);

/** The segments that are open to the account. */
export function readOpenFolders({ status }: AnswerOf<"watchlist">): Segment[] {
  const flags = record(status);
  return FOLDERS.filter((folder) => flag(flags[folder.flag]));
}
