/*
 * Checks how the app behaves in a build that lacks some brands, the usual default among them. The
 * settings are mocked with two brands, and what an earlier build may have left in the storage or
 * the address is set by hand. Modules are imported inside the tests, after that preparation,
 * because some read their state while loading.
 */
import { renderHook } from "@testing-library/react";
import { beforeEach, expect, test, vi } from "vitest";
import type { Settings } from "@/core/brand/settings";

/** A build for two brands, without the usual default. */
vi.mock("#settings", async (original) => {
  const { services, brands } = (await original<{ default: Settings }>()).default;
  // DUNMARK is named first on purpose: the first test expects TORVANE in front, so the order comes
  // from the brand table and not from the settings.
  return { default: { services, brands: { DUNMARK: brands.DUNMARK, TORVANE: brands.TORVANE } } };
});

beforeEach(() => {
  // Without this, a module loaded by one test would carry its state into the next.
  vi.resetModules();
  localStorage.clear();
  window.history.replaceState(null, "", "/");
});

const active = async () => (await import("@/core/brand/brand")).getBrandConfig();

test("only brands with settings exist, and the first is the default", async () => {
  const { BRAND_TABLE } = await import("@/core/brand/brands");
  expect(BRAND_TABLE.map(({ SERVER }) => SERVER)).toEqual(["TORVANE", "DUNMARK"]);
  expect(await active()).toMatchObject({ SERVER: "TORVANE", API_BASE_URL: "http://torvane.localhost:30049" });
});

test("no password is sent elsewhere: the saved accounts of a brand that is gone are not offered", async () => {
  // Only the first survives. The second names the missing brand as its server, the third only as
  // the brand behind a demo account.
  const accounts = [
    { username: "a", server: "DUNMARK" },
    { username: "b", server: "KIVENTA" },
    { username: "c", server: "DEMO", brand: "KIVENTA" },
  ];
  localStorage.accountsList = JSON.stringify(accounts);
  const { getSavedAccounts } = await import("./saved-accounts");
  expect(getSavedAccounts().map(({ username }) => username)).toEqual(["a"]);
});

test("a device that had chosen a brand that is gone opens with the default, and nobody is logged in", async () => {
  const stored = { selectedServer: "KIVENTA", server: "KIVENTA", id: "7", token: "t", IsLoggedIn: "1" };
  Object.assign(localStorage, stored);
  const { getSession, startSession } = await import("@/core/session/session");
  expect(await active()).toMatchObject({ SERVER: "TORVANE" });
  expect(getSession()).toMatchObject({ isLoggedIn: false, token: "" });

  // A login works again afterwards, even one that names another brand without settings.
  startSession({ id: 8, token: "new", type: 4 }, { brand: "ZENTARO" });
  expect(getSession()).toMatchObject({ isLoggedIn: true, token: "new" });

  // The same stored session with a brand that exists is kept, so it was the missing brand that
  // ended it above.
  Object.assign(localStorage, stored);
  localStorage.selectedServer = "DUNMARK";
  vi.resetModules();
  expect((await import("@/core/session/session")).getSession()).toMatchObject({
    isLoggedIn: true,
    token: "t",
  });
  expect(await active()).toMatchObject({ SERVER: "DUNMARK" });
});

test("an address that names a brand that is gone shows the active one, which gets the login", async () => {
  // The name is in lower case, as an address may have it, and must still be recognised as a brand
  // that is gone.
  window.history.replaceState(null, "", "/?server=kiventa");
  const { useSignInBrand } = await import("../ui/brand");
  expect(renderHook(useSignInBrand).result.current).toMatchObject({
    key: "TORVANE",
    record: { SERVER: "TORVANE" },
  });
});
