/*
 * Checks how received rows become four slots, and how the warning for a switched-off segment is
 * worded.
 */
import { expect, test } from "vitest";
import { readCardSettings, readSlot, segmentOffWarning } from "./slots";

test("slots outside 1 to 4 are ignored, and a later entry replaces an earlier one", () => {
  // Each `symbol_id` is the row's index, so the expected 2 proves that the row with "2" replaced
  // the one before it.
  const data = [0, 2, "2", 5].map((slot, symbol_id) => ({ slot, symbol_id }));
  expect(readCardSettings({ data }).slots.map((slot) => slot?.symbol_id)).toEqual([
    undefined,
    2,
    undefined,
    undefined,
  ]);
});

test.each([
  ["crypto_future", "Crypto is off for 3 of your 10 users: they won't see this card"],
  ["fo", "NSE Options is off for all your users: nobody will see this card"],
  ["index", "Index is off for 1 of your 10 users: they won't see this card"],
  ["bonds", "BONDS is off for all your users: nobody will see this card"],
  ["mcx", ""],
])("the warning of a %s card", (type, warning) => {
  // 12 of 10 still reads as all users, and the absent mcx counts as 0.
  const segment_off = { users: "10", off: { crypto: 3, options: "10", index: 1, bonds: 12 } };
  expect(segmentOffWarning(readSlot({ type }), readCardSettings({ segment_off }))).toBe(warning);
});
