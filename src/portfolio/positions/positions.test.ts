/*
 * Checks the account figures derived from a position book and a live result, and the short term
 * shown for a contract.
 */
import { expect, test } from "vitest";
import { termOf } from "../records";
import { equityOf, freeMarginOf, marginLevelOf, readPositionBook } from "./positions";

/**
 * `deposit_total` becomes the credit and `deposit_current` the deposit; numbers may arrive as
 * strings.
 */
const funds = readPositionBook({
  ...{ booked: "-5.5", deposit_total: "1000", deposit_current: 1000.1, margin: 200.3 },
});

// With -0.2 live, equity is 1000.1 - 0.2 = 999.9, free margin 999.9 - 200.3 = 799.6, and the level
// 999.9 / 1000 = 99.99 percent. The booked -5.5 does not enter.
test.each([
  [0, 1000.1, 799.8, 100.01],
  [-0.2, 999.9, 799.6, 99.99],
  [500.05, 1500.15, 1299.85, 150.015],
])("a live result of %s makes equity %s, free margin %s, level %s", (live, equity, free, level) => {
  expect(equityOf(funds, live)).toBe(equity);
  expect(freeMarginOf(funds, live)).toBe(free);
  expect(marginLevelOf(funds, live)).toBeCloseTo(level, 9);
});

test("an account without credit has its fixed level", () => {
  expect(marginLevelOf({ ...funds, credit: 0 }, 5)).toBe(100.63);
});

test.each([
  [{ type: "nse_cash", expiry_date: "2026-12-31" }, "Spot"],
  [{ type: "mcx", expiry_date: "2026-12-31" }, "31-Dec"],
  [{ type: "mcx", expiry_date: "0000-00-00" }, ""],
  [{ type: "mcx", expiry_date: "soon" }, ""],
])("%o ends %j", (contract, term) => {
  expect(termOf(contract)).toBe(term);
});
