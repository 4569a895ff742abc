import type { BrandConfig } from "@/core/brand/brands";
import { EVERY_TOKEN, findFamily, startParameter } from "@/core/brand/families";
import { deviceStore } from "@/core/platform/storage";

/**
 * `gold` shows the upline's top-symbol cards between the notice and the list, instead of the index cards at the top.
 * `classic` has a plain header with the menu button, no filter and no brand page colour.
 */
type WatchlistLayout = "standard" | "gold" | "classic";

/** The layout for the URL parameter, else for the active brand. */
export function watchlistLayout({
  SERVER,
  APP_NAME,
}: Pick<BrandConfig, "SERVER" | "APP_NAME">): WatchlistLayout {
  const key = SERVER || APP_NAME || deviceStore.get("server") || deviceStore.get("active_server") || "";
  const family = findFamily(startParameter(), EVERY_TOKEN) ?? findFamily(key, EVERY_TOKEN);
  if (family === "KIVENTA" || family === "Q4HALV") return "gold";
  return family === "ZENTARO" ? "classic" : "standard";
}
