import { lazyView } from "@/core/lazy";

export const PositionPanel = lazyView(() => import("./account-tabs/positions/PositionPanel"));
export const TradeHistoryPanel = lazyView(() => import("./account-tabs/trades/TradeHistoryPanel"));
