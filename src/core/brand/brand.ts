import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { deviceStore } from "../platform/storage";
import { BRAND_TABLE, type BrandConfig, type BrandRow, DEFAULT_BRAND_CONFIG } from "./brands";

/** True when a visitor can choose between brands. */
export const hasBrandChoice = (): boolean => BRAND_TABLE.length > 1;

export function getSelectedBrand(): BrandRow | undefined {
  if (!hasBrandChoice()) return undefined;
  const selected = deviceStore.get("selectedServer");
  return BRAND_TABLE.find((brand) => brand.SERVER === selected);
}

/** Name, pictures and colour stay the default's; the chosen brand supplies its key, addresses and domain. */
function resolveBrandConfig(): BrandConfig {
  const chosen = getSelectedBrand();
  if (!chosen) return DEFAULT_BRAND_CONFIG;
  const { SERVER, API_BASE_URL, WEB_SOCKET, ENTRYKEY, DOMAIN } = chosen;
  return { ...DEFAULT_BRAND_CONFIG, SERVER, API_BASE_URL, WEB_SOCKET, ENTRYKEY, DOMAIN };
}

/** The brand in force: client, channel, theme and page globals all follow this one value. */
const inForce = createStore<BrandConfig>(() => resolveBrandConfig());

export const getBrandConfig = (): BrandConfig => inForce.getState();
export const useBrandConfig = (): BrandConfig => useStore(inForce);

/** Reads the stored choice again, after this or another window changed it. */
export function refreshBrand(): void {
  const next = resolveBrandConfig();
  if (next.SERVER !== getBrandConfig().SERVER) inForce.setState(next, true);
}

if (typeof window !== "undefined") window.addEventListener("storage", refreshBrand);

/** A login that went to another brand's backend makes that brand the chosen one, without a reload. */
export function adoptBrand(server: string): void {
  deviceStore.set("selectedServer", server);
  refreshBrand();
}

/** The visitor's own choice in the broker search: the page starts afresh on the new brand. */
export function selectBrand(key: string): void {
  if (key) deviceStore.set("selectedServer", key);
  else deviceStore.remove("selectedServer");
  deviceStore.set("server", key);
  deviceStore.set("active_server", key);
  // A start parameter in the address would outrank the choice.
  const address = new URL(window.location.href);
  address.searchParams.delete("theme");
  address.searchParams.delete("server");
  address.hash = "#/";
  window.history.replaceState(null, "", address);
  window.location.reload();
}
