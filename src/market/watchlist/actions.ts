import type { RequestOf } from "@/core/api/contract";
import { request } from "@/core/api/request";
import type { SymbolFields } from "@/core/symbols/record";
import type { TopSymbol } from "./top/records";

/** The backend takes the whole record of a symbol, as a search or a symbol list returned it. */
export const addToWatchlist = (symbol: SymbolFields) =>
  request("add_watchlist", { symbol, watchlist_id: "1" });

/** Despite its name, `symbol_id` is the id of the watchlist row. */
export const removeFromWatchlist = (fields: RequestOf<"delete_watchlist">) =>
  request("delete_watchlist", fields);

export const saveWatchlistOrder = (watchlist: readonly SymbolFields[]) =>
  request("edit_watchlist", { watchlist });

export const saveTopSymbols = (symbols: readonly TopSymbol[]) => request("top_symbols_set", { symbols });
