/** What the lists of the accounts above a client share with his own. */
export { quantityColumn, symbolColumn } from "./columns";
export { default as ClientPendingOrders } from "./pending/ClientPendingOrders";
export { PENDING_COLUMNS } from "./pending/columns";
export {
  executedText,
  kindText,
  type OrderBook,
  type OrderState,
  type PendingOrder,
  readOrderBook,
  stateOf,
} from "./pending/orders";
export { LastTickTime, LiveExitRate, positionColumns } from "./positions/columns";
export { type Position, type PositionBook, readPositionBook } from "./positions/positions";
export { type Entry, idOf, readEntries } from "./records";
export { TRADE_COLUMNS } from "./trades/columns";
export {
  computeNetM2m,
  isOpening,
  readTradeBook,
  type Trade,
  type TradeBook,
  volumeOf,
} from "./trades/trades";
