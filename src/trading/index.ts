/*
 * Gathers the trading exports for importers elsewhere, so they need not know the folder layout.
 */
import { lazyView } from "@/core/lazy";

/**
 * The import() runs only when the loader is called, which keeps the panel's module out of the
 * initial load; a static export from it here would undo that.
 */
export const ManualTradePanel = lazyView(() => import("./manual/ManualTradePanel"));
export {
  cancelOrder,
  cancelWord,
  type Exposure,
  type OrderKind,
  orderAsNow,
  orderListFields,
  orderText,
  placeOrder,
  squareOff,
  TERMS_UNKNOWN,
  UNKNOWN_SIDE,
} from "./actions";
export { TradeAlertPopup } from "./alerts/TradeAlertPopup";
export { OrderPanelHost } from "./order/OrderPanelHost";
export { type Amount, amountOf, quantityOfUnits } from "./order/quantity";
export { useContractLimits } from "./order/useContract";
export { useOpeningQuestion } from "./order/useOpeningQuestion";
export { StayingOrders } from "./StayingOrders";
export { lookUp, sendOnce } from "./send-once";
export { stayingText, waitingOrdersNote, waitingPeriod } from "./waiting-orders";
