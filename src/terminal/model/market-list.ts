import type { ApiAnswer } from "@/core/api/client";
import { flag, record, records, text } from "@/core/read";
import { segmentsInOrder } from "@/core/segments";
import type { SymbolFields, SymbolRecord } from "@/core/symbols/record";

export type MarketEntry = SymbolRecord & {
  group: string;
  /** It is on the account's watchlist. */
  _wl: boolean;
};

/** By symbol type, in the order of the list. */
const GROUPS = new Map([
  ["nse", "NSE Future"],
  ["nse_cash", "NSE Equity"],
  ["mcx", "MCX"],
  ["mcx_options", "MCX Options"],
  ["comex_future", "Comex"],
  ["crypto_future", "Crypto"],
  ["forex_future", "Forex"],
  ["index", "Index"],
  ["us_stock", "US Stock"],
  ["sgx", "SGX"],
]);
const PER_SEGMENT = 40;

const entriesOf = (symbols: SymbolFields[], group: string, _wl: boolean): MarketEntry[] =>
  symbols
    .filter(({ symbol_id }) => text(symbol_id))
    .map((symbol) => ({ ...(symbol as SymbolRecord), group, _wl }));

export const readWatchedMarket = ({ watchlist }: ApiAnswer): MarketEntry[] =>
  entriesOf(records(watchlist), "Watchlist", true);

/** What stands in for an empty watchlist: the first symbols of each segment that is open to the account. */
export function readSegmentMarket(answer: ApiAnswer): MarketEntry[] {
  const flags = record(answer.userdata);
  const areAllOpen = Object.keys(flags).length === 0;
  return segmentsInOrder([...GROUPS.keys()])
    .filter((segment) => areAllOpen || flag(flags[segment.flag]))
    .flatMap(({ type, storeList }) =>
      entriesOf(records(answer[storeList]).slice(0, PER_SEGMENT), GROUPS.get(type) ?? "", false),
    );
}
