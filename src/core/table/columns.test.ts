/*
 * Pins down the order that `sortRows` gives to mixed, missing and equal values, and where
 * `moveItem` puts an item. The sorting tests share one column, whose key the sort names.
 */
import { expect, test } from "vitest";
import { type Column, moveItem, sortRows, type Value } from "./columns";

interface Row {
  id: number;
  value: Value;
}
const column: Column<Row> = { key: "value", title: "Value", value: ({ value }) => value };
const sorted = (values: Value[], direction: "asc" | "desc") =>
  sortRows(
    values.map((value, id) => ({ id, value })),
    [column],
    { key: "value", direction },
  ).map(({ value }) => value);

test.each<[string, Value[], Value[], Value[]]>([
  ["figures that come as text", ["100", 9, "-2.5", 30], ["-2.5", 9, 30, "100"], ["100", 30, 9, "-2.5"]],
  [
    "names in any case",
    ["beta", "Alpha", "alpha 2"],
    ["Alpha", "alpha 2", "beta"],
    ["beta", "alpha 2", "Alpha"],
  ],
  ["rows without a value last", [3, undefined, 1, null, Number.NaN, 2], [1, 2, 3], [3, 2, 1]],
  ["figures before words", ["--", 2, "", 1], [1, 2, "", "--"], ["--", "", 2, 1]],
])("orders %s", (_, values, up, down) => {
  // The expected list may be shorter than the input: with three of six values missing, the first
  // three are compared and the rest must be the empty ones.
  expect(sorted(values, "asc").slice(0, up.length)).toEqual(up);
  expect(sorted(values, "desc").slice(0, down.length)).toEqual(down);
});

test("rows with equal values keep their order in both directions", () => {
  const rows = [1, 2, 3].map((id) => ({ id, value: "same" }));
  // Descending order negates the comparison and does not reverse the result, so ties stay as they
  // were.
  for (const direction of ["asc", "desc"] as const)
    expect(sortRows(rows, [column], { key: "value", direction })).toEqual(rows);
});

test("moves within the whole list while a filter hides some of it", () => {
  const keyOf = (item: string) => item;
  // The item takes the target's old index: "a" leaves, and goes in at index 2 of b, c, d.
  expect(moveItem(["a", "b", "c", "d"], keyOf, "a", "c")).toEqual(["b", "c", "a", "d"]);
  expect(moveItem(["a", "b", "c", "d"], keyOf, "d", "b")).toEqual(["a", "d", "b", "c"]);
  expect(moveItem(["a", "b"], keyOf, "a", "gone")).toEqual(["a", "b"]);
});

test("text columns sort by character code, ignoring case and numeric value", () => {
  const rows = ["a9", "B", "a10", "9", "b", "10", ""].map((value, id) => ({ id, value }));
  const result = sortRows(rows, [{ ...column, sortAs: "text" }], { key: "value", direction: "asc" });
  // "a10" precedes "a9" because "1" is below "9". "B" and "b" tie and keep their order, and the
  // empty text counts as a value.
  expect(result.map(({ value }) => value)).toEqual(["", "10", "9", "a10", "a9", "B", "b"]);
});
