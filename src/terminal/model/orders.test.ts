/*
 * Checks which prices a pending order is refused at and what a press on a stepper's button writes.
 */
import { expect, test } from "vitest";
import { priceStep, stepped, wrongSideMessage } from "./orders";

// Buys are compared with the ask of 100.05 and sells with the bid of 100. A price equal to the
// current one is refused too.
test.each([
  ["buy", "limit", 100.05, "Buy Limit must be below the current price 100.05"],
  ["buy", "limit", 100, ""],
  ["buy", "stop", 100.05, "Buy Stop must be above the current price 100.05"],
  ["buy", "stop", 100.1, ""],
  ["sell", "limit", 99.95, "Sell Limit must be above the current price 100.00"],
  ["sell", "limit", 100.05, ""],
  ["sell", "stop", 100, "Sell Stop must be below the current price 100.00"],
  ["sell", "stop", 99.95, ""],
  ["sell", "limit", 0, ""],
] as const)("a %s %s at %d", (side, kind, price, message) => {
  expect(wrongSideMessage({ side, kind }, price, { Bid: 100, Ask: 100.05 }, 2)).toBe(message);
});

// A lone "." counts as 0, while "6100,50" is no number and stays.
test.each([
  ["1.00", 0.01, 2, "1.01"],
  ["1.00", 5, 0, "6"],
  ["0.00", -0.01, 2, "0.00"],
  [".", 0.1, 2, "0.10"],
  ["6100,50", 0.05, 2, "6100,50"],
  ["100.10", priceStep(2), 2, "100.15"],
  ["1.0850", priceStep(4, 10), 4, "1.0860"],
])("%s stepped by %d", (typed, step, decimals, text) => expect(stepped(typed, step, decimals)).toBe(text));
