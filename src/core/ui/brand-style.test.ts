/*
 * Checks how the page address and the dark flag decide the result of `brandStyle`. Each test puts
 * a query in the address first and then calls the function.
 */
import { beforeEach, expect, test } from "vitest";
import { refreshBrand } from "../brand/brand";
import { brandStyle } from "./brand-style";

beforeEach(() => {
  localStorage.clear();
  refreshBrand();
  window.history.replaceState(null, "", "/");
});

// `toMatchObject` compares just the listed fields, so the rest of a style can change without
// failing these rows.
test.each([
  ["", "VELMORA", "#2563EB"],
  ["?theme=my-torvane", "TORVANE", "#1E4FD8"],
  ["?theme=tor-dun", "DUNMARK", "#435abd"],
  ["?theme=someone", "HALV22", "#2563EB"],
  ["?server=q4halv", "Q4HALV", "#D4A537"],
])("the address %j selects the style of %s in %s", (query, brand, accent) => {
  window.history.replaceState(null, "", `/${query}`);
  expect(brandStyle(false)).toMatchObject({ brand, accent });
});

// The last expectation calls `tint` without an argument, so it gets the default opacity 0.1 of
// #D4A537, which is 212, 165, 55 in decimal.
test("the gold brands have their own black and white", () => {
  window.history.replaceState(null, "", "/?theme=Q4");
  expect(brandStyle(true)).toMatchObject({
    page: "#000",
    card: "#111",
    line: "#2a2414",
    accentText: "#D4A537",
    onAccent: "#000",
  });
  expect(brandStyle(false)).toMatchObject({
    page: "#fff",
    card: "var(--surface)",
    line: "var(--border)",
    accentText: "#A67C1A",
  });
  expect(brandStyle(true).tint()).toBe("rgba(212, 165, 55, 0.1)");
});
