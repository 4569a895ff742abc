import { request } from "@/core/api/request";
import { type Instrument, WATCHLIST } from "@/core/symbols/instruments";
import { withOwnCards } from "@/core/symbols/own-cards";
import { readWatchlist, type WatchlistItem } from "./records";
import { bySlot, readTopSymbols, type Slots } from "./top/records";

/** The backend takes the whole record of a symbol, as a search or a symbol list returned it. */
export const addToWatchlist = ({ record }: Instrument) =>
  request("add_watchlist", { symbol: record, watchlist_id: "1" });

/** Takes a row of the watchlist: despite its name, `symbol_id` is the id of that row. */
export const removeFromWatchlist = ({ record }: Instrument) =>
  request("delete_watchlist", { symbol_id: record.id, symboltype: record.type });

/** The backend replaces the list by what it gets, so the new order is given to the list as it is now. */
export async function saveWatchlistOrder(
  arrange: (rows: readonly WatchlistItem[]) => readonly WatchlistItem[],
) {
  const rows = readWatchlist(await request("watchlist", WATCHLIST));
  return request("edit_watchlist", { watchlist: arrange(rows).map(({ record }) => record) });
}

/** Saves the cards that were changed since `opened`, and leaves the others as they are now. */
export async function saveTopSymbols(opened: Slots, entered: Slots) {
  const now = bySlot(readTopSymbols(await request("top_symbols_get")).symbols);
  return request("top_symbols_set", {
    symbols: withOwnCards(now, opened, entered).flatMap((symbol) => symbol ?? []),
  });
}
