/*
 * Exercises `editedAmount` with amounts typed key by key and pasted whole, with and without
 * decimals, and with text to be refused.
 */
import { expect, test } from "vitest";
import { editedAmount } from "./AmountField";

/**
 * A key for which `editedAmount` returns undefined leaves the text as it was, like a refused
 * keystroke.
 */
const typeKeys = (keys: string, whole: boolean) =>
  [...keys].reduce((text, key) => editedAmount(text + key, whole) ?? text, "");

test.each([
  ["12.50", "12.50", "12."],
  ["1,00,000.00", "100000.00", "100000."],
  ["0.5", "0.5", "."],
])("the decimals of %s never become rupees, typed or pasted", (input, withDecimals, whole) => {
  expect([typeKeys(input, false), editedAmount(input, false)]).toEqual([withDecimals, withDecimals]);
  expect([typeKeys(input, true), editedAmount(input, true)?.replace(/^0/, "")]).toEqual([whole, whole]);
});

test.each(["Rs. 500", "1e5", "12,50", "1.2.3"])("pasting %s is ignored", (input) => {
  expect(editedAmount(input, false)).toBeUndefined();
});
