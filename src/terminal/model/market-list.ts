import type { AnswerOf } from "@/core/api/contract";
import { flag, record } from "@/core/read";
import { segmentsInOrder } from "@/core/segments";
import { readInstruments } from "@/core/symbols/instruments";
import { instrumentKey, type Listing, toListing } from "./instruments";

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

/** A symbol that is listed twice is shown once. */
export const withoutRepeats = (instruments: readonly Listing[]): Listing[] => [
  ...new Map(instruments.map((instrument) => [instrumentKey(instrument), instrument])).values(),
];

export const readWatchedMarket = ({ watchlist }: AnswerOf<"watchlist">): Listing[] =>
  withoutRepeats(
    readInstruments(watchlist).map((symbol) => toListing(symbol, { group: "Watchlist", isWatched: true })),
  );

/** What stands in for an empty watchlist: the first symbols of each segment that is open to the account. */
export function readSegmentMarket(answer: AnswerOf<"symbols">): Listing[] {
  const flags = record(answer.userdata);
  const areAllOpen = Object.keys(flags).length === 0;
  const instruments = segmentsInOrder([...GROUPS.keys()])
    .filter((segment) => areAllOpen || flag(flags[segment.flag]))
    .flatMap(({ type, storeList }) =>
      readInstruments(answer[storeList])
        .slice(0, PER_SEGMENT)
        .map((symbol) => toListing(symbol, { group: GROUPS.get(type) })),
    );
  return withoutRepeats(instruments);
}
