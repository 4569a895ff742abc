/*
 * Feeds `readAppBrands` one hostile row and checks the resulting icon, colour and download
 * addresses.
 */
import { expect, test } from "vitest";
import type { AppBrandFields } from "@/core/api/records";
import { getBrandConfig } from "@/core/brand/brand";
import { readAppBrands } from "./app-brand";

test("texts from the backend cannot redirect an address or inject a style", () => {
  const api = getBrandConfig().API_BASE_URL;
  const row: AppBrandFields = {
    app_name: "../x?",
    theme_color: "url(//evil.test)",
    apk: "@evil.test/a.apk",
    exe: "javascript:alert(1)",
    dmg: "https://files.test/a.dmg",
  };
  const [app] = readAppBrands({ data: [row] });
  expect(app).toMatchObject({ icon: `${api}/public/Logo/..%2Fx%3F512.png`, color: undefined });
  // The slash after the API address matters: without it, "@" would make the API host a user name.
  // The absent `dmg_intel` gives no entry.
  expect(app?.downloads.map(({ address }) => address)).toEqual([
    `${api}/@evil.test/a.apk`,
    `${api}/javascript:alert(1)`,
    "https://files.test/a.dmg",
  ]);
});
