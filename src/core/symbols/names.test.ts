/*
 * Checks the expiry text of rows and the rule by which one contract succeeds another, on records
 * that pass through `readInstrument`. The rule compares with the current day, so the year 2999
 * serves for contracts that are still running.
 */
import { expect, test } from "vitest";
import { readInstrument } from "./instruments";
import { isNextOf, termText } from "./names";

// A share ignores its expiry date; an all-zero or unreadable date gives an empty text.
test.each([
  [{ type: "nse_cash", expiry_date: "2026-12-31" }, "Spot"],
  [{ type: "mcx", expiry_date: "2026-12-31" }, "31-Dec"],
  [{ type: "mcx", expiry_date: "0000-00-00" }, ""],
  [{ type: "mcx", expiry_date: "soon" }, ""],
])("%o ends %j", (contract, term) => {
  expect(termText(readInstrument(contract), "DD-MMM")).toBe(term);
});

// With only a name known, the segment is not compared, and the empty expiry sorts before today's
// date, so the contract counts as expired. An empty expiry on the following symbol fails for the
// same reason.
test.each([
  ["the next expiry", { type: "mcx", expiry_date: "2026-02-28" }, {}, true],
  ["one of which only the name is known", {}, {}, true],
  ["one that has not expired", { type: "mcx", expiry_date: "2999-02-28" }, {}, false],
  ["another segment's", { type: "dgcx", expiry_date: "2026-02-28" }, {}, false],
  ["another name", {}, { symbol: "SILVER" }, false],
  ["a share", {}, { expiry_date: "" }, false],
  ["one that has expired too", {}, { expiry_date: "2026-03-31" }, false],
])("a contract's place is taken by the next one: %s", (_, gone, next, expected) => {
  // The row's fields come last, so each case changes just what it tests.
  const following = { symbol: "GOLD", type: "mcx", expiry_date: "2999-03-31", ...next };
  expect(isNextOf(readInstrument({ symbol: "GOLD", ...gone }), readInstrument(following))).toBe(expected);
});
