/*
 * Pins the text that `formatAmount` and `formatCrDr` give for values around zero and on a rounding
 * half.
 */
import { expect, test } from "vitest";
import { type AmountFormat, formatAmount, formatCrDr } from "./signs";

test.each<[AmountFormat, string[]]>([
  [{}, ["1,500.13", "0.00", "-1,500.00"]],
  [{ sign: "plusFromZero", decimals: 0 }, ["+1,500", "+0", "-1,500"]],
  [{ sign: "plusAboveZero", grouping: "none" }, ["+1500.13", "0.00", "-1500.00"]],
  [{ sign: "none", maxDecimals: 3 }, ["1,500.125", "0.00", "1,500.00"]],
  [{ sign: "plusOnly", reversed: true }, ["1,500.13", "+0.00", "+1,500.00"]],
])("writes a gain, a rounded zero and a loss with %o", (format, expected) => {
  // With `reversed`, -1500 becomes a gain of 1,500, while -0.0001 rounds to 0 and takes the prefix
  // for zero.
  expect([1500.125, -0.0001, -1500].map((value) => formatAmount(value, format))).toEqual(expected);
});

// The side follows the unrounded value, so -0.4 reads "0 Dr".
test.each([
  [1234.5, "1235 Cr"],
  [0, "0 Cr"],
  [-0.4, "0 Dr"],
  [-1234.5, "1235 Dr"],
])("writes %d with its side", (value, expected) => {
  expect(formatCrDr(value, { decimals: 0, grouping: "none" })).toBe(expected);
});
