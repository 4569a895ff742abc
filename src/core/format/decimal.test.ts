/*
 * Checks which typed texts count as numbers, and that a doubtful one is refused instead of guessed
 * at.
 */
import { expect, test } from "vitest";
import { readDecimal, textWithFigures } from "./decimal";

test.each([
  [" 12.50 ", 12.5],
  [".5", 0.5],
  ["7.", 7],
  ["-5", -5],
  ["1,00,000.00", 100_000],
  ["1,000,000", 1_000_000],
])("reads %s", (typed, expected) => {
  expect(readDecimal(typed)).toBe(expected);
});

// From three decimals on, "1,045" could mean 1.045, so it is refused; in "1,045.250" the point
// shows that the comma groups.
test.each([
  ["1,045", 2, 1045],
  ["1,045", 3, undefined],
  ["1,045", 5, undefined],
  ["1,045.250", 3, 1045.25],
  ["1.045", 5, 1.045],
])("reads the price %s of %d decimals as %s", (typed, decimals, expected) => {
  expect(readDecimal(typed, decimals)).toBe(expected);
});

test.each(["", ".", "-", "1.2.3", "1e3", "0x10", "12abc", "12,50", "0,500", "1 2"])(
  "rejects '%s'",
  (typed) => {
    expect(readDecimal(typed)).toBeUndefined();
  },
);

// Text without digits passes, but one bad figure such as "7,5" rejects everything.
test.each([
  ["N/A", "N/A"],
  ["N.A.", "N.A."],
  [" 15:20 ", "15:20"],
  ["1,250%", "1250%"],
  ["7,5%", undefined],
  ["1.2.3", undefined],
  ["5 000", undefined],
  ["1e3", undefined],
  ["٥", undefined],
])("%j among words is sent as %j", (typed, sent) => {
  expect(textWithFigures(typed)).toBe(sent);
});
