/** Positions, pending orders and trades as typed rows, with the columns that client and staff lists share. */
import { lazyView } from "@/core/lazy";

export { dateTimeColumn, inSideColour, LiveCell, quantityColumn, StackedTime, symbolColumn } from "./columns";
export { useDailyPl } from "./daily/useDailyPl";
export { outcomeColumn, PENDING_COLUMNS } from "./pending/columns";
export {
  cancelledText,
  createdText,
  executedText,
  NO_ORDERS,
  type OrderBook,
  type PendingOrder,
  readOrderBook,
} from "./pending/orders";
export { cancellationOf } from "./pending/useCancelOrder";
export { PERIOD_TEXTS } from "./periods";
export { reloadPositions, reportClosed, requireAllClosed } from "./positions/actions";
export { LastTickTime, LiveExitRate, positionColumns } from "./positions/columns";
export { type Criterion, matchingPositions, targetsText, useCriterionCounts } from "./positions/criteria";
export {
  NO_POSITIONS,
  type Position,
  type PositionBook,
  readPositionBook,
  readPositions,
} from "./positions/positions";
export { useSquareOffBatch } from "./positions/useSquareOffBatch";
export {
  clientLabel,
  type Deal,
  dealLabel,
  idOf,
  ofClient,
  symbolOf,
  termOf,
} from "./records";
export { TRADE_COLUMNS, tradeTypeColour } from "./trades/columns";
export {
  computeNetM2m,
  isOpening,
  NO_TRADES,
  plainRate,
  rateText,
  readTrade,
  readTradeBook,
  type Trade,
  type TradeBook,
  type TradeColumns,
  volumeOf,
} from "./trades/trades";

export { type DealNow, useOrderNow, usePositionNow } from "./useDealNow";

/**
 * The dynamic import keeps this view out of the code loaded with the index, as long as nothing
 * imports it statically. A plain re-export like those above would load it for everyone who uses
 * any part of this module.
 */
export const ClientPendingOrders = lazyView(() => import("./pending/ClientPendingOrders"));
/**
 * Only the view is deferred. `useDailyPl` is exported directly above, so a caller can start
 * loading the days before the heat map's code has arrived. The path stays a literal inside the
 * arrow function, so bundlers can find the module and nothing is fetched until the function is
 * called.
 */
export const DailyPlHeatmap = lazyView(() => import("./daily/DailyPlHeatmap"));
