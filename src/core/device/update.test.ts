/*
 * Checks how builds are compared and which download address an update answer leads to, with the
 * backend call replaced by a prepared answer.
 */
import { afterEach, expect, test, vi } from "vitest";
import { call } from "../api/client";
import { setPlatform } from "../platform/platform";
import { checkForUpdate, compareVersions } from "./update";

vi.mock("../api/client", async (original) => ({ ...(await original<object>()), call: vi.fn() }));
afterEach(() => setPlatform());

// Missing parts count as 0 and characters other than digits and dots are dropped: "0.1" wins at
// the second part, and "v1.0.0-beta" is read as 1.0.0.
test.each([
  ["0.0.52", "0.0.53", -1],
  ["0.0.52", "0.1", -1],
  ["0.0.52", "0.0.52.0", 0],
  ["0.0.52", "0.0.9", 1],
  ["0.0.52", "v1.0.0-beta", -1],
  ["0.0.52", "", 0],
])("build %s against %s gives %d", (a, b, result) => {
  expect(compareVersions(a, b)).toBe(result);
});

const store = { android_store: "market://details?id=app" };
// Build 999 is newer than the running one, so in those rows only the address decides whether there
// is an offer.
test.each([
  ["its store", { error: "True", data: { android: "999", ...store } }, "market://details?id=app"],
  ["the website first", { android: "999", website: "https://a.example", ...store }, "https://a.example"],
  ["no script as a place", { android: "999", website: "javascript:alert(1)" }, undefined],
  ["no place at all", { android: "999" }, undefined],
  ["an older build", { error: "False", android_version: "0.0.1", ...store }, undefined],
  ["a refusal", { error: "True", message: "No" }, undefined],
])("offers an update with %s", async (_, answer, address) => {
  setPlatform({ kind: "phone", system: "android" });
  vi.mocked(call).mockResolvedValueOnce(answer);
  expect((await checkForUpdate())?.address).toBe(address);
});
