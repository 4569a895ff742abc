/*
 * Checks grouping, rounding, shades and short amounts as plain functions, then renders the heat
 * map and the whole page. The tests share four records on both sides of a month's end, listed
 * oldest first. After each test the rendered tree is removed and the real clock returns, so a
 * faked date can't leak into the next one.
 */
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import dayjs from "dayjs";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import DailyPl from "./DailyPl";
import DailyPlHeatmap from "./DailyPlHeatmap";
import { type DailyPlDay, formatPlShort, groupDailyPl } from "./days";
import { dailyPlShade } from "./shades";
import { viewOf } from "./views";

afterEach(() => {
  cleanup();
  emptyDevice();
  vi.useRealTimers();
});

const record = (day: string, net: number): DailyPlDay => ({ day, net, pl: 0, brokerage: 10, trades: 2 });
/**
 * The first three fall in the week of Monday 29 January, the last one starts a new week.
 */
const DAYS = [
  record("2024-01-31", 500),
  record("2024-02-01", -100),
  record("2024-02-04", 0),
  record("2024-02-05", 250.5),
];

test("weeks run from Monday to Sunday, newest first", () => {
  expect(groupDailyPl(DAYS, "week")).toMatchObject([
    { key: "2024-02-05", label: "05 Feb – 11 Feb 2024", net: 250.5, days: 1 },
    { key: "2024-01-29", label: "29 Jan – 04 Feb 2024", net: 400, days: 3, trades: 6, brokerage: 30 },
  ]);
  expect(groupDailyPl(DAYS, "month").map(({ label }) => label)).toEqual(["February 2024", "January 2024"]);
});

// `toBe` tells -0 from 0, so the last case also proves that no negative zero is left.
test.each([
  [0.125, 0.13],
  [-0.125, -0.12],
  [-0.001, 0],
])("a week of %d nets %d", (net, rounded) => {
  expect(groupDailyPl([record("2024-02-05", net)], "week")[0]?.net).toBe(rounded);
});

test("the month view lists weeks cut to the month, and counts days", () => {
  // 31 January is cut off, so the older week sums only -100 and 0. The day with 0 is neither a win
  // nor a loss.
  const { rows, summary } = viewOf(DAYS, "month", dayjs("2024-02-01"));
  expect(rows[1]).toMatchObject({ key: "2024-01-29", net: -100, days: 2 });
  expect(summary).toMatchObject({ net: 150.5, wins: 1, losses: 1, unit: "days" });
});

test.each([
  [25, 100, false, "#86efac"],
  [-100, 100, true, "#f87171"],
  [0, 100, false, undefined],
])("%d of %d has its shade", (net, max, dark, shade) => {
  expect(dailyPlShade(net, max, dark)).toBe(shade);
});

test("short amounts", () => {
  // The unit is chosen before rounding: 99,999 stays in k as "100k", and 999,999 keeps its decimal
  // as "10.0L".
  expect([0, 950, 1499, 99_999, 200_000, 999_999, 1_000_000, -420, -0.2].map(formatPlShort).join(" ")).toBe(
    "+0 +950 +1k +100k +2.0L +10.0L +10L −420 +0",
  );
});

test("on a Sunday the heat map ends with that day", () => {
  // Only `Date` is faked; other timers run as usual.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(2024, 1, 4) });
  const { container } = render(<DailyPlHeatmap days={DAYS} weeks={2} />);
  const titles = [...container.querySelectorAll<HTMLElement>("[title]")].map(({ title }) => title);
  expect([titles.length, titles[0], titles.at(-1)]).toEqual([14, "22 Jan 2024", "04 Feb 2024: 0"]);
});

test("a failed refresh replaces the list and keeps the summary", async () => {
  storeSession();
  // Handed out in order: the first answer fills the page, the second fails the refresh. The four
  // nets sum to 650.5, shown as 651.
  const responses = [{ error: "False", data: DAYS }, { error: "True" }];
  stubBackend(() => responses.shift());
  render(<DailyPl />);
  await screen.findByText("Mon, 05 Feb 2024");
  fireEvent.click(screen.getByRole("button", { name: "Refresh" }));
  await screen.findByText("Could not load daily P&L");
  expect(screen.queryByText("Mon, 05 Feb 2024")).toBeNull();
  expect(screen.getByRole("region", { name: "Summary" }).textContent).toContain("+651");
});
