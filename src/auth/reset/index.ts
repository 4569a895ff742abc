/*
 * Declares the reset route, whose screen is imported only when load is called.
 */
import type { AppRoute } from "@/core/routes";

export const resetRoutes: AppRoute[] = [{ path: "/CPassword", load: () => import("./CPassword") }];
