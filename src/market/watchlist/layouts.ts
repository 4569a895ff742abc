import type { BrandConfig } from "@/core/brand/brands";
import { type BrandFamily, EVERY_TOKEN, findFamily, startParameter } from "@/core/brand/families";
import { deviceStore } from "@/core/platform/storage";

/** How the screen is laid out on phones, and whose cards stand above it. */
export interface WatchlistLayout {
  /** The client's index cards above the list. */
  hasCards: boolean;
  /** The cards that the account's upline chose, between the notice and the list. */
  hasTopSymbols: boolean;
  /** A plain head with the menu, without a filter and without the brand's page colour. */
  isClassic: boolean;
}

const STANDARD: WatchlistLayout = { hasCards: true, hasTopSymbols: false, isClassic: false };
const GOLD: WatchlistLayout = { hasCards: false, hasTopSymbols: true, isClassic: false };
const CLASSIC: WatchlistLayout = { hasCards: true, hasTopSymbols: false, isClassic: true };

const LAYOUTS: Partial<Record<BrandFamily, WatchlistLayout>> = {
  KIVENTA: GOLD,
  Q4HALV: GOLD,
  ZENTARO: CLASSIC,
};

/** The layout of the page's start parameter, else of the brand in force. */
export function watchlistLayout({ SERVER, APP_NAME }: Pick<BrandConfig, "SERVER" | "APP_NAME">) {
  const key = SERVER || APP_NAME || deviceStore.get("server") || deviceStore.get("active_server") || "";
  const family = findFamily(startParameter(), EVERY_TOKEN) ?? findFamily(key, EVERY_TOKEN) ?? "VELMORA";
  return LAYOUTS[family] ?? STANDARD;
}
