/*
 * Checks how `fitColumns` shares a width of 200 among columns, with 10 as the minimum.
 */
import { expect, test } from "vitest";
import { fitColumns } from "./table-columns";

/**
 * Its starting width plays the part of a leftover that the fitting replaces.
 */
const free = (wanted: number, readable = 10) => ({ width: wanted, isFixed: false, wanted, readable });
const fixed = (width: number) => ({ width, isFixed: true, wanted: 10, readable: 10 });

test.each([
  ["grow in proportion to their texts", [free(20), free(60)], [50, 150]],
  ["share what the fixed ones leave", [fixed(100), free(20), free(20)], [100, 50, 50]],
  ["are scaled when all are fixed", [fixed(100), fixed(300)], [50, 150]],
  ["shrink, but not below their longest word", [free(300, 150), free(100)], [150, 50]],
  ["break words when nothing else helps", [free(300, 300), free(100, 100)], [150, 50]],
])("columns %s", (_, columns, widths) => {
  // The widths are changed in place. In the first case, 20 and 60 of 80 wanted become 50 and 150
  // of 200.
  fitColumns(columns, 200, 10);
  expect(columns.map(({ width }) => Math.round(width))).toEqual(widths);
});
