export { cancelOrder, modifyOrder, squareOff } from "./actions/orders";
export { lookUp, sendOnce } from "./actions/send-once";
export { showTradeError } from "./actions/trade-error";
export { TradeAlertPopup } from "./alerts/TradeAlertPopup";
export { OrderPanelHost } from "./order/OrderPanelHost";
