import { text } from "@/core/read";
import { emit } from "@/core/signals";
import type { SymbolRecord } from "@/core/symbols/record";
import { addToWatchlist, useWatchlistRows, type WatchlistPlace, type WatchlistRows } from "@/market";

const SIDE_PANEL: WatchlistPlace = {
  fields: {},
  removeTexts: { refused: "Failed to delete symbol", network: "Network error: Could not delete symbol" },
  moveTexts: { refused: "Failed to update order", network: "Network error: Could not save order" },
  revertsFailures: false,
};

export interface SideWatch extends Omit<WatchlistRows, "append"> {
  /** Resolves to whether the symbol was added. A failure is silent. */
  add: (symbol: SymbolRecord) => Promise<boolean>;
}

/** The watchlist of the side panel, loaded each time the panel opens. */
export function useSideWatchlist(isOpen: boolean): SideWatch {
  const { append, ...list } = useWatchlistRows(SIDE_PANEL, isOpen);
  const add = async (symbol: SymbolRecord) => {
    if (!text(symbol.id)) return false;
    try {
      await addToWatchlist(symbol);
    } catch {
      return false;
    }
    append(symbol);
    emit("watchlist_changed");
    return true;
  };
  return { ...list, add };
}
