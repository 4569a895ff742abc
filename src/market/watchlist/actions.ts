import type { RequestOf } from "@/core/api/contract";
import { request } from "@/core/api/request";
import { withOwnCards } from "@/core/symbols/own-cards";
import type { SymbolFields } from "@/core/symbols/record";
import { readWatchlist, type WatchlistItem } from "./records";
import { bySlot, readTopSymbols, type Slots } from "./top/records";

/** The backend takes the whole record of a symbol, as a search or a symbol list returned it. */
export const addToWatchlist = (symbol: SymbolFields) =>
  request("add_watchlist", { symbol, watchlist_id: "1" });

/** Despite its name, `symbol_id` is the id of the watchlist row. */
export const removeFromWatchlist = (fields: RequestOf<"delete_watchlist">) =>
  request("delete_watchlist", fields);

/** The backend replaces the list by what it gets, so the new order is given to the list as it is now. */
export async function saveWatchlistOrder(
  arrange: (rows: readonly WatchlistItem[]) => readonly WatchlistItem[],
) {
  const rows = readWatchlist(await request("watchlist"));
  return request("edit_watchlist", { watchlist: arrange(rows) });
}

/** Saves the cards that were changed since `opened`, and leaves the others as they are now. */
export async function saveTopSymbols(opened: Slots, entered: Slots) {
  const now = bySlot(readTopSymbols(await request("top_symbols_get")).symbols);
  return request("top_symbols_set", {
    symbols: withOwnCards(now, opened, entered).flatMap((symbol) => symbol ?? []),
  });
}
