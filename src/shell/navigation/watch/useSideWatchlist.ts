import { useWatchlistRows, type WatchlistPlace, type WatchlistRows } from "@/market";

const SIDE_PANEL: WatchlistPlace = {
  fields: {},
  removeTexts: { refused: "Failed to delete symbol", network: "Network error: Could not delete symbol" },
  moveTexts: { refused: "Failed to update order", network: "Network error: Could not save order" },
};

/** The watchlist of the side panel, loaded each time the panel opens. */
export const useSideWatchlist = (isOpen: boolean): WatchlistRows => useWatchlistRows(SIDE_PANEL, isOpen);
