import { lazyView } from "@/core/lazy";

export { NoticeMarquee } from "./notice/NoticeMarquee";
export const WatchlistCards = lazyView(() =>
  import("./cards/WatchlistCards").then((cards) => ({ default: cards.WatchlistCards })),
);
export { useWatchlistCardsPref } from "./cards/useWatchlistCardsPref";
export { addToWatchlist, removeFromWatchlist, saveWatchlistOrder } from "./watchlist/actions";
export { keyOf as watchlistKey, type WatchlistItem } from "./watchlist/records";
export { useWatchlistRows, type WatchlistPlace, type WatchlistRows } from "./watchlist/useWatchlistRows";
