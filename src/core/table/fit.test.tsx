/*
 * Checks how columns are merged when a table lacks room, first through the pure functions and then
 * through a rendered `DataTable`. The pure tests cover the joining order, the number of joins for
 * a given excess, and the text that a column is measured by. The rendered test replaces the
 * elements' width getters, so the fitting steps run on fixed numbers.
 */
import { cleanup, render, screen } from "@testing-library/react";
import { afterEach, describe, expect, test, vi } from "vitest";
import type { Column } from "./columns";
import { DataTable } from "./DataTable";
import { joinableColumns, joinColumns, longestText, stepsFor } from "./fit";

const column = (key: string, joins?: number): Column<unknown> => ({ key, title: key, joins });
/** The keys in each cell, after so many columns have joined. */
const cellsAfter = (columns: Column<unknown>[], count: number) =>
  joinColumns(columns, joinableColumns(columns).slice(0, count)).map(({ key, joined = [] }) =>
    [key, ...joined.map((part) => part.key)].join("+"),
  );

test("columns join the one before them, the lowest number first", () => {
  const columns = [
    column("admin", 1),
    column("super", 3),
    column("qty"),
    column("rate", 2),
    column("live", 1),
  ];
  // Without the first column, the joining order is live (1), rate (2), super (3). At a count of 2,
  // rate joins qty and live then joins that same cell. A count of 4 exceeds the three joinable
  // columns and changes nothing more.
  expect([0, 1, 2, 3, 4].map((count) => cellsAfter(columns, count))).toEqual([
    ["admin", "super", "qty", "rate", "live"],
    ["admin", "super", "qty", "rate+live"],
    ["admin", "super", "qty+rate+live"],
    // There is no cell before the first column's.
    ["admin+super", "qty+rate+live"],
    ["admin+super", "qty+rate+live"],
  ]);
});

// The widths are summed until they reach the excess: 60 covers 10, but 61 needs 60 + 60. When even
// the full sum falls short, as with 500, all of them join.
test.each([
  [10, [60, 60], 1],
  [61, [60, 60], 2],
  [500, [60, 60], 2],
])("%i px too wide, with columns of %j px: %i join", (excess, widths, steps) => {
  expect(stepsFor(excess, widths)).toBe(steps);
});

test("the longest text of a column is measured as it is shown", () => {
  const rows = [{ amount: 5 }, { amount: -1234567 }, { amount: undefined }];
  const amount: Column<(typeof rows)[number]> = {
    key: "amount",
    title: "Amount",
    value: (row) => row.amount,
    format: (value) => `${value}.00`,
  };
  expect(longestText(amount, rows)).toBe("-1234567.00");
  // A cell of its own may show anything.
  expect(longestText({ ...amount, cell: () => "live" }, rows)).toBe("");
});

describe("a table in a narrow pane", () => {
  /** A layout in which every column takes 100 px. */
  function layOut(room: number) {
    vi.spyOn(HTMLElement.prototype, "clientWidth", "get").mockReturnValue(room);
    vi.spyOn(HTMLElement.prototype, "offsetWidth", "get").mockReturnValue(100);
    // Counting the header cells at each read makes the table narrower once columns have joined. It
    // has to be a `function`, since an arrow function would not receive the element as `this`.
    vi.spyOn(HTMLElement.prototype, "scrollWidth", "get").mockImplementation(function (this: HTMLElement) {
      return 100 * this.querySelectorAll("th").length;
    });
  }
  afterEach(() => {
    cleanup();
    vi.restoreAllMocks();
  });

  const COLUMNS: Column<string>[] = [
    { key: "name", title: "Name", value: (name) => name },
    { key: "rate", title: "Rate", value: () => 77 },
    { key: "live", title: "Live rate", joins: 1, cell: () => "78.5" },
    { key: "result", title: "Result", value: () => 1500 },
  ];

  // At 400 px the four columns fit exactly. At 300 px the excess is 100, which tighter cells do
  // not change here, so "live" joins "rate" and their texts run together as "7778.5".
  test.each([
    [400, ["asha", "77", "78.5", "1500"]],
    [300, ["asha", "7778.5", "1500"]],
  ])("%i px wide, shows every value", (room, cells) => {
    layOut(room);
    render(<DataTable label="People" columns={COLUMNS} rows={["asha"]} rowKey={(name) => name} />);
    expect(screen.getAllByRole("cell").map(({ textContent }) => textContent)).toEqual(cells);
    // A joined column still sorts.
    for (const title of ["Name", "Rate", "Result"]) screen.getByRole("button", { name: title });
  });
});
