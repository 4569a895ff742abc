/*
 * Exposes two log panels as lazy views, whose modules load on demand.
 */
import { lazyView } from "@/core/lazy";

export const LoginLogPanel = lazyView(() => import("./logs/LoginLogPanel"));
export const TradeLogPanel = lazyView(() => import("./logs/TradeLogPanel"));
