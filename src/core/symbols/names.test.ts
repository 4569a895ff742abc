import { expect, test } from "vitest";
import { termText } from "./names";

test.each([
  [{ type: "nse_cash", expiry_date: "2026-12-31" }, "Spot"],
  [{ type: "mcx", expiry_date: "2026-12-31" }, "31-Dec"],
  [{ type: "mcx", expiry_date: "0000-00-00" }, ""],
  [{ type: "mcx", expiry_date: "soon" }, ""],
])("%o ends %j", (contract, term) => {
  expect(termText(contract, "DD-MMM")).toBe(term);
});
