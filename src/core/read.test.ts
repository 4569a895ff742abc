/*
 * Pins what `text` gives: numbers without an exponent, "" for null and arrays, and strings
 * unchanged, even "1e-7".
 */
import { expect, test } from "vitest";
import { text } from "./read";

test.each([
  [0.0000001, "0.0000001"],
  [-2.5e-8, "-0.000000025"],
  [1e21, "1000000000000000000000"],
  [0.1 + 0.2, "0.30000000000000004"],
  [-0, "0"],
  [true, "true"],
  [null, ""],
  [["1"], ""],
  ["1e-7", "1e-7"],
])("reads %j as the text %j", (value, expected) => {
  expect(text(value)).toBe(expected);
});
