import { lazyView } from "@/core/fetching";

export const LoginLogPanel = lazyView(() => import("./logs/LoginLogPanel"));
export const TradeLogPanel = lazyView(() => import("./logs/TradeLogPanel"));
