import type { ApiAnswer } from "@/core/api/client";
import { flag, record } from "@/core/read";
import { segmentsInOrder } from "@/core/segments";
import { readSymbols, type SymbolRecord } from "@/core/symbols/record";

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

const entriesOf = (symbols: SymbolRecord[], group: string, _wl: boolean): MarketEntry[] =>
  symbols.map((symbol) => ({ ...symbol, group, _wl }));

export const readWatchedMarket = ({ watchlist }: ApiAnswer): MarketEntry[] =>
  entriesOf(readSymbols(watchlist), "Watchlist", true);

/** What stands in for an empty watchlist: the first symbols of each segment that is open to the account. */
export function readSegmentMarket(answer: ApiAnswer): MarketEntry[] {
  const flags = record(answer.userdata);
  const areAllOpen = Object.keys(flags).length === 0;
  return segmentsInOrder([...GROUPS.keys()])
    .filter((segment) => areAllOpen || flag(flags[segment.flag]))
    .flatMap(({ type, storeList }) =>
      entriesOf(readSymbols(answer[storeList]).slice(0, PER_SEGMENT), GROUPS.get(type) ?? "", false),
    );
}
