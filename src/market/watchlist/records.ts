import type { AnswerOf } from "@/core/api/contract";
import { flag, optionalId, record, records, text } from "@/core/read";
import { type Segment, segmentsInOrder } from "@/core/segments";
import { type Instrument, readInstrument } from "@/core/symbols/instruments";
import { expiryText } from "@/core/symbols/names";
import type { RowKey } from "@/core/table/columns";

/** A watchlist row. */
export interface WatchlistItem extends Instrument {
  /** The row's own id, by which it is moved and removed. */
  id?: RowKey;
}

export const keyOf = ({ id, symbolId }: WatchlistItem): RowKey => id ?? `new-${symbolId}`;

export const readWatchlist = ({ watchlist }: AnswerOf<"watchlist">): readonly WatchlistItem[] =>
  records(watchlist)
    .filter(({ id, symbol_id }) => text(id) || text(symbol_id))
    .map((row) => ({ ...readInstrument(row), id: optionalId(row.id) }));

/** The name that tells a contract from the others of its symbol. */
export const titleOf = (symbol: Instrument): string => `${symbol.name} ${expiryText(symbol)}`.trim();

/** A symbol's identity: its id, else its name and segment. */
const idOf = ({ symbolId }: Instrument): string => text(symbolId).trim();
const nameOf = ({ code, name, type }: Instrument): string => `${code || name}\n${type}`.toLowerCase();

export const identityOf = (symbol: Instrument): string => idOf(symbol) || nameOf(symbol);

/** The identities of all symbols in a list. */
export const identitiesOf = (symbols: readonly Instrument[]): Set<string> =>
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
