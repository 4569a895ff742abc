/*
 * Checks rounding and the written forms of amounts, mostly at the edges where floating point or a
 * rounded zero could show through. The formatters build on `roundTo`, so a failure in its cases
 * usually explains failures further down.
 */
import { expect, test } from "vitest";
import {
  type AmountFormat,
  formatAmount,
  formatAmountShort,
  formatCrDr,
  formatMoney,
  formatPrice,
  formatSignedMoney,
  formatTransfer,
  roundTo,
  sumOf,
} from "./numbers";

test.each([
  [1.005, 2, 1.01],
  [-0.125, 2, -0.13],
  [-0.001, 2, 0],
  [2.5, 0, 3],
  [28.999999999999996, 8, 29],
  [12345678.005, 2, 12345678.01],
  [2_500_000, 8, 2_500_000],
])("rounds %d to %d decimals as on paper", (value, decimals, expected) => {
  // `Object.is` tells 0 from -0, so -0.001 must give a plain 0.
  expect(Object.is(roundTo(value, decimals), expected)).toBe(true);
});

test.each<[AmountFormat, string[]]>([
  [{}, ["1,500.13", "0.00", "-1,500.00"]],
  [{ sign: "plusFromZero", decimals: 0 }, ["+1,500", "+0", "-1,500"]],
  [{ sign: "plusAboveZero", grouping: "none" }, ["+1500.13", "0.00", "-1500.00"]],
  [{ sign: "none", maxDecimals: 3 }, ["1,500.125", "0.00", "1,500.00"]],
  [{ sign: "plusOnly", reversed: true }, ["1,500.13", "+0.00", "+1,500.00"]],
])("writes a gain, a rounded zero and a loss with %o", (format, expected) => {
  // The sign comes from the rounded amount, so -0.0001 takes the prefix of zero. With `reversed`
  // the gain becomes the loss, which "plusOnly" leaves without a sign.
  expect([1500.125, -0.0001, -1500].map((value) => formatAmount(value, format))).toEqual(expected);
});

test.each([
  [1234.5, "1235 Cr"],
  [0, "0 Cr"],
  [-0.4, "0 Dr"],
  [-1234.5, "1235 Dr"],
])("writes %d with its side", (value, expected) => {
  // Unlike a sign, the side follows the amount before rounding: -0.4 is "0 Dr".
  expect(formatCrDr(value, { decimals: 0, grouping: "none" })).toBe(expected);
});

test.each([
  [1234567.891, 2, "12,34,567.89"],
  [12345678901, 2, "12,34,56,78,901.00"],
  [2.5, 0, "3"],
  [0.125, 2, "0.13"],
  [-1234.5, 2, "-1,234.50"],
  [-0.001, 2, "0.00"],
  [Number.NaN, 2, "0.00"],
  [1.005, 2, "1.01"],
])("writes %s with %d decimals as money", (value, decimals, expected) => {
  expect(formatMoney(value, decimals)).toBe(expected);
});

// 2499.999 rounds to the whole number 2500 first and therefore gets no decimals.
test.each([
  [250_000, "2,50,000"],
  [2500.5, "2,500.50"],
  [2499.999, "2,500"],
])("writes the transfer %s", (value, expected) => {
  expect(formatTransfer(value)).toBe(expected);
});

test.each([
  [0, "+0.00"],
  [-0.004, "+0.00"],
  [1500, "+1,500.00"],
  [-1500, "-1,500.00"],
])("signs %s", (value, expected) => {
  expect(formatSignedMoney(value)).toBe(expected);
});

test.each([
  [101.5, "2", "101.50"],
  [101.5, "", "102"],
  [101.5, -3, "102"],
  [undefined, 2, "--"],
])("writes the price %s with digit %s", (price, digit, expected) => {
  expect(formatPrice(price, digit)).toBe(expected);
});

test.each([
  [0, "0.00"],
  [99_999.999, "1,00,000.00"],
  [100_000, "1.00 L"],
  [-250_000, "2.50 L"],
  [9_999_999.999, "100.00 L"],
  [1e12, "100000.00 Cr"],
])("shortens %d", (value, expected) => {
  expect(formatAmountShort(value)).toBe(expected);
});

test.each([
  [[0.3, -0.1, -0.2], 0],
  [[987_654_321.1, 0.2, -987_654_321.3], 0],
  [[0.001, 0.0002], 0.0012],
])("%j adds up to exactly %d", (amounts, total) => {
  // Plain addition of the first row leaves a tiny negative remainder; rounding to six decimals
  // removes it, yet keeps 0.0012.
  expect(sumOf(amounts, (amount) => amount)).toBe(total);
});
