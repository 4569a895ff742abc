export { WatchlistCards } from "./cards/WatchlistCards";
