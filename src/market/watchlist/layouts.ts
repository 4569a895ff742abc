import type { BrandConfig } from "@/core/brand/brands";
import { EVERY_TOKEN, findFamily, startParameter } from "@/core/brand/families";
import { deviceStore } from "@/core/platform/storage";

/**
 * `gold` shows the cards that the account's upline chose, between the notice and the list, in place of the client's index
 * cards above everything. `classic` has a plain head with the menu, without a filter and without the brand's page colour.
 */
type WatchlistLayout = "standard" | "gold" | "classic";

/** The layout of the page's start parameter, else of the brand in force. */
export function watchlistLayout({
  SERVER,
  APP_NAME,
}: Pick<BrandConfig, "SERVER" | "APP_NAME">): WatchlistLayout {
  const key = SERVER || APP_NAME || deviceStore.get("server") || deviceStore.get("active_server") || "";
  const family = findFamily(startParameter(), EVERY_TOKEN) ?? findFamily(key, EVERY_TOKEN);
  if (family === "KIVENTA" || family === "Q4HALV") return "gold";
  return family === "ZENTARO" ? "classic" : "standard";
}
