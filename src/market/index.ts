export { useWatchlistCardsPref } from "./cards/useWatchlistCardsPref";
export { WatchlistCards } from "./cards/WatchlistCards";
export { NoticeMarquee } from "./notice/NoticeMarquee";
export { addToWatchlist, removeFromWatchlist, saveWatchlistOrder } from "./watchlist/actions";
export { keyOf as watchlistKey, type WatchlistItem } from "./watchlist/records";
export { useWatchlistRows, type WatchlistPlace, type WatchlistRows } from "./watchlist/useWatchlistRows";
export { watch } from "./watchlist/watch";
