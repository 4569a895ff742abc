/*
 * Checks which layout a server name gets, and that a known theme or server in the URL outranks it
 * while an unknown theme does not.
 */
import { afterEach, expect, test } from "vitest";
import { watchlistLayout } from "./layouts";

// The address outlives a test, so a leftover parameter would decide later ones.
afterEach(() => window.history.replaceState(null, "", "/"));

test.each([
  ["", "DUNMARK", "standard"],
  ["", "Q4HALV", "gold"],
  ["", "KIVENTA", "gold"],
  ["", "HALV22", "standard"],
  ["", "SOMEBODY", "standard"],
  ["?theme=zentaro", "KIVENTA", "classic"],
  ["?theme=dunmark", "KIVENTA", "standard"],
  ["?theme=unknown", "KIVENTA", "gold"],
  ["?server=Q4HALV", "VELMORA", "gold"],
])("%s on %s takes the %s layout", (search, SERVER, name) => {
  window.history.replaceState(null, "", `/${search}`);
  expect(watchlistLayout({ SERVER, APP_NAME: "" })).toBe(name);
});
