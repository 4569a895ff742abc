import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { reloadUnasked } from "../api/busy";
import { deviceStore } from "../platform/storage";
import { BRAND_TABLE, type BrandConfig, type BrandRow, connectionOf, DEFAULT_BRAND_CONFIG } from "./brands";

/** True when a visitor can choose between brands. */
export const hasBrandChoice = (): boolean => BRAND_TABLE.length > 1;

/** The brand that a server name stands for, in any letter case; undefined for "DEMO" and unknown names. */
export const findBrand = (server: string): BrandRow | undefined =>
  hasBrandChoice() ? BRAND_TABLE.find((brand) => brand.SERVER === server.toUpperCase()) : undefined;

export function getSelectedBrand(): BrandRow | undefined {
  if (!hasBrandChoice()) return undefined;
  const selected = deviceStore.get("selectedServer");
  return BRAND_TABLE.find((brand) => brand.SERVER === selected);
}

/** Name, logos and colour stay the default's; the chosen brand supplies its key, addresses and domain. */
function resolveBrandConfig(): BrandConfig {
  const chosen = getSelectedBrand();
  return chosen ? { ...DEFAULT_BRAND_CONFIG, ...connectionOf(chosen) } : DEFAULT_BRAND_CONFIG;
}

/** The active brand: API client, channel, theme and page globals all subscribe to this one value. */
const activeBrand = createStore<BrandConfig>(() => resolveBrandConfig());

export const getBrandConfig = (): BrandConfig => activeBrand.getState();
export const useBrandConfig = (): BrandConfig => useStore(activeBrand);

/** Unlike `useBrandConfig` it calls back at once, not with the next render. */
export const onBrandChange = (listener: (brand: BrandConfig) => void): (() => void) =>
  activeBrand.subscribe(listener);

/**
 * Reads the stored choice again. The session module calls it, together with every change of the session: a token must
 * never be sent to another brand's backend.
 */
export function refreshBrand(): void {
  const next = resolveBrandConfig();
  if (next.SERVER !== getBrandConfig().SERVER) activeBrand.setState(next, true);
}

/** Changes the brand without a reload while nobody is logged in. A login brings its own: see `startSession`. */
export function adoptBrand(server: string): void {
  deviceStore.set("selectedServer", server);
  refreshBrand();
}

/** The visitor's choice in the broker search: reloads the page on the new brand. */
export function selectBrand(key: string): void {
  if (key) deviceStore.set("selectedServer", key);
  else deviceStore.remove("selectedServer");
  deviceStore.set("server", key);
  deviceStore.set("active_server", key);
  // A URL parameter would override the choice.
  const address = new URL(window.location.href);
  address.searchParams.delete("theme");
  address.searchParams.delete("server");
  address.hash = "#/";
  window.history.replaceState(window.history.state, "", address);
  reloadUnasked();
}
