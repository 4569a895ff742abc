/*
 * Checks that a matching application name beats the brand key, that "Q4HALV22" counts as Q4HALV,
 * and that unknown names give no brand.
 */
import { expect, test } from "vitest";
import { splashBrand } from "./splash-brand";

test.each([
  ["Velmora", "DUNMARK", "VELMORA"],
  ["Q4 Halv", "", "Q4HALV"],
  ["Somebody", "torvane", "TORVANE"],
  ["Somebody", "Q4HALV22", "Q4HALV"],
  ["Somebody", "VELMORA-TORVANE", "TORVANE"],
  ["Somebody", "SOMEBODY", undefined],
])("the application %s of the brand %s starts as %s", (APP_NAME, SERVER, brand) => {
  expect(splashBrand({ APP_NAME, SERVER })).toBe(brand);
});
