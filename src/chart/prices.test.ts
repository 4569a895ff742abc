/*
 * Checks how decimals, tick sizes and lot texts are derived when an instrument's own fields are
 * missing, blank or out of range.
 */
import { expect, test } from "vitest";
import { readInstrument } from "@/core/symbols/instruments";
import { formatLots, priceDigits, tickSize } from "./prices";

test.each([
  [3, 0.5, 3],
  ["0", 5, 0],
  ["", 5, 4],
  [-1, 150, 2],
  [null, 0, 4],
  [undefined, undefined, 2],
])("digit %j at a price of %s gives %d decimals", (digit, price, digits) => {
  expect(priceDigits(readInstrument({ digit }), price)).toBe(digits);
});

test("a symbol without a tick size gets one from its decimals", () => {
  const sizeOf = (tick_size: unknown, digits: number) => tickSize(readInstrument({ tick_size }), digits);
  // A tick size of 0 counts as missing. Two decimals then give five pips, 0.05, and four give one,
  // 0.0001.
  expect([sizeOf("0.25", 2), sizeOf(undefined, 2), sizeOf(0, 4)]).toEqual([0.25, 0.05, 0.0001]);
});

test("lots keep up to four decimals", () => {
  expect([2, 2.1, 100 / 30].map(formatLots)).toEqual(["2.00", "2.1", "3.3333"]);
});
