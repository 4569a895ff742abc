/*
 * Covers picking, formatting and the "--" fallback in factsOf with one record of mixed value
 * types.
 */
import { expect, test } from "vitest";
import { factsOf } from "./SymbolDetails";

test("the details show only values that the backend sent", () => {
  const values = factsOf({ lot_size: "75", digit: null, total_quantity: 7500, status: "1", allow: 0 });
  expect(values.map(({ value }) => value)).toEqual(["75.00", "0.00", "--", "7500.00", "--", "YES"]);
});
