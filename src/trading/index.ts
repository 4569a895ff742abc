export { cancelOrder, modifyOrder, squareOff } from "./actions/orders";
export { look, sendOnce } from "./actions/send-once";
export { tellError, tellFailure, tellOutcome } from "./actions/tell";
export { TradeAlertPopup } from "./alerts/TradeAlertPopup";
export { OrderPanelHost } from "./order/OrderPanelHost";
