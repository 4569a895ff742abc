/*
 * Checks how a stored choice and the URL decide the active brand and its skin. The connection
 * tests write to `deviceStore` and call `refreshBrand`, since the active brand is module state
 * that does not follow storage by itself. The skin tests go through the token lists, where the
 * first match wins.
 */
import { afterEach, expect, test, vi } from "vitest";
import { deviceStore } from "../platform/storage";
import { themeAccents } from "../theme/palette";
import { getBrandConfig, refreshBrand, selectBrand } from "./brand";
import { BRAND_TABLE, DEFAULT_BRAND_CONFIG } from "./brands";
import {
  EVERY_TOKEN,
  findFamily,
  getGoldBrand,
  isGoldBrand,
  resolveStyleBrand,
  styledFamily,
} from "./families";
import { BRANDS } from "./settings";

afterEach(() => {
  // Storage is emptied first: `refreshBrand` reads it, and would otherwise keep the last test's
  // brand.
  deviceStore.clear();
  refreshBrand();
  window.history.replaceState(null, "", "/");
});

test("a chosen brand brings its key and addresses; name, pictures and colour stay the default's", () => {
  deviceStore.set("selectedServer", "Q4HALV");
  refreshBrand();
  const { SERVER, API_BASE_URL, WEB_SOCKET, ENTRYKEY, DOMAIN } = BRAND_TABLE[4] ?? DEFAULT_BRAND_CONFIG;
  expect(getBrandConfig()).toEqual({
    ...DEFAULT_BRAND_CONFIG,
    SERVER,
    API_BASE_URL,
    WEB_SOCKET,
    ENTRYKEY,
    DOMAIN,
  });
  expect(SERVER).toBe("Q4HALV");
  // The stored key is compared exactly, so lower case matches no row and the default object itself
  // comes back.
  deviceStore.set("selectedServer", "q4halv");
  refreshBrand();
  expect(getBrandConfig()).toBe(DEFAULT_BRAND_CONFIG);
});

test.each([
  ["TORVANE", "TORVANE"],
  ["", null],
])("choosing %j reloads the page, without a URL parameter that would override it", (key, stored) => {
  const reload = vi.spyOn(window.location, "reload").mockReturnValue();
  window.history.replaceState(null, "", "/?server=dunmark&theme=dunmark&from=mail#/Terms");
  // Gives the empty key something to remove.
  deviceStore.set("selectedServer", "KIVENTA");
  selectBrand(key);
  expect(deviceStore.get("selectedServer")).toBe(stored);
  expect([deviceStore.get("server"), deviceStore.get("active_server")]).toEqual([key, key]);
  expect(window.location.search + window.location.hash).toBe("?from=mail#/");
  expect(reload).toHaveBeenCalledOnce();
  reload.mockRestore();
});

// "Q4HALV" also contains "HALV", so it depends on Q4 standing before HALV in `EVERY_TOKEN`.
test.each(BRANDS)("%s shows its own name and looks, not those of a brand with a similar key", (key) => {
  const { family } = themeAccents({ SERVER: key, THEME_COLOR: "" });
  expect([styledFamily(key), findFamily(key, EVERY_TOKEN), family]).toEqual([key, key, key]);
});

test("a gold brand is recognised by its key in any letter case, by default the style brand", () => {
  expect([isGoldBrand("Kiventa"), isGoldBrand("KIV"), isGoldBrand()]).toEqual([true, false, false]);
  expect(getGoldBrand().key).toBe("Q4HALV");
  // "MY-KIV" contains "KIV", which gives KIVENTA, while `isGoldBrand("KIV")` is false because it
  // needs the whole key.
  window.history.replaceState(null, "", "/?theme=my-kiv");
  expect([resolveStyleBrand(), isGoldBrand(), getGoldBrand().caps]).toEqual(["KIVENTA", true, "KIVENTA"]);
});
