/*
 * Checks equity, free margin and credit cover for one account under several live results, and the
 * level of an account without credit.
 */
import { expect, test } from "vitest";
import { creditCoverOf, equityOf, freeMarginOf } from "./funds";

const funds = { booked: 0, credit: 1000, deposit: 1000.1, margin: 200.3 };

test.each([
  [0, 1000.1, 799.8, 100.01],
  [-0.2, 999.9, 799.6, 99.99],
  [500.05, 1500.15, 1299.85, 150.015],
])("a live result of %s makes equity %s, free margin %s, level %s", (live, equity, free, level) => {
  expect(equityOf(funds, live)).toBe(equity);
  expect(freeMarginOf(funds, live)).toBe(free);
  // The level is not rounded as the two amounts are, so it may carry a floating-point error.
  expect(creditCoverOf(funds, live)).toBeCloseTo(level, 9);
});

test("an account without credit has the level that the screen names", () => {
  expect(creditCoverOf({ ...funds, credit: 0 }, 5)).toBe(0);
  expect(creditCoverOf({ ...funds, credit: 0 }, 5, 100.63)).toBe(100.63);
});
