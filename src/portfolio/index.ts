/** Positions, pending orders and trades as typed rows, with the columns that client and staff lists share. */
import { lazyView } from "@/core/fetching";

export { quantityColumn, symbolColumn } from "./columns";
export { PENDING_COLUMNS } from "./pending/columns";
export {
  cancelledText,
  createdText,
  executedText,
  kindText,
  NO_ORDERS,
  type OrderBook,
  type OrderState,
  orderRecordOf,
  type PendingOrder,
  readOrderBook,
} from "./pending/orders";
export { LiveExitRate, positionColumns } from "./positions/columns";
export {
  NO_POSITIONS,
  type Position,
  type PositionBook,
  readPositionBook,
  readPositions,
} from "./positions/positions";
export { type Deal, idOf, symbolRecordOf, termOf } from "./records";
export { TRADE_COLUMNS } from "./trades/columns";
export {
  computeNetM2m,
  isOpening,
  NO_TRADES,
  rateText,
  readTrade,
  readTradeBook,
  type Trade,
  type TradeBook,
  volumeOf,
} from "./trades/trades";

export const ClientPendingOrders = lazyView(() => import("./pending/ClientPendingOrders"));
