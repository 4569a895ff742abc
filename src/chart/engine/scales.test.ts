/*
 * Checks the chart's arithmetic without a canvas: places on the time scale, pane heights, fitted
 * ranges, grid steps and time labels. The tests of times and ranges share three bars and one
 * scale, whose gap and flat prices provide the edge cases. The label tests build their own dates,
 * since the result depends on the device's time zone.
 */
import { afterEach, expect, test, vi } from "vitest";
import { fitIndicator, fitPrices, gridPrices, layoutOf, timeScale } from "./scales";
import { axisLabel, crosshairLabel } from "./time-labels";
import { DAY, WEEK } from "./timeframes";

// Puts the time zone back, so that a stubbed one doesn't reach the next test.
afterEach(() => {
  vi.unstubAllEnvs();
});

/** Minute bars with a gap between the second and the third. */
const candles = [600, 660, 6000].map((time) => ({
  time,
  open: 100,
  high: 100,
  low: 100,
  close: 100,
  volume: 0,
}));
/**
 * Index 0 lies at 500 - (2 + 10 + 0.5) * 8 = 400, and index i at 400 + 8i.
 */
const scale = timeScale({ candles, barW: 8, offset: 0 }, 500, 60);

// Outside the bars, time runs at 60 seconds a slot: 6090 is index 2 + 1.5, at 428, and 480 is
// index -2, at 384. Inside the gap there is no interpolation.
test.each([
  ["the last bar, ten slots from the axis", 6000, 416],
  ["a time in a gap, at the next bar", 700, 416],
  ["a time after the bars", 6090, 428],
  ["a time before the bars", 480, 384],
])("the x of %s", (_, time, x) => {
  expect(scale.xOfTime(time)).toBe(x);
});

// x 409 is index 1.125, which rounds to the bar at 660; x 433 rounds to index 4, two slots after
// the last bar, so 6000 + 120.
test("the time at an x is the nearest bar's, extrapolated beyond the bars", () => {
  expect([384, 409, 433].map(scale.timeAt)).toEqual([480, 660, 6120]);
  expect(timeScale({ candles: [], barW: 8, offset: 0 }, 500, 60).timeAt(100)).toBeUndefined();
});

// A height of 824 leaves 800 above the time axis. A fifth of that is capped at 140, but twelve
// panes must share 800 - 80, which gives 60 each.
test.each([
  [0, 140, 800],
  [2, 140, 520],
  [12, 60, 80],
])("%d panes of %d pixels leave %d to the candles", (count, paneHeight, mainHeight) => {
  expect(layoutOf(1000, 824, count)).toMatchObject({ plotWidth: 922, paneHeight, mainHeight });
});

// Flat prices have no spread to pad, so the margin is the larger of ten ticks and a thousandth of
// the price: 0.5 for a tick of 0.05, and 0.1 for 0.001.
test("flat prices and empty indicators still get a range", () => {
  expect(fitPrices(candles, scale, 0.05)).toEqual({ min: 99.5, max: 100.5 });
  expect(fitPrices(candles, scale, 0.001)).toEqual({ min: 99.9, max: 100.1 });
  expect(fitIndicator({ pane: 1, series: [] }, scale)).toEqual({ min: 0, max: 1 });
  const series = [{ kind: "hist" as const, color: "", values: [Number.NaN, 4, 6] }];
  expect(fitIndicator({ pane: 1, series, levels: [10] }, scale)).toEqual({ min: 0, max: 10 });
});

// Four steps over a range of 9 would be 2.25 each, which rounds up to 2.5. The top of the range,
// 110, gets no line.
test("grid prices are round", () => {
  expect(gridPrices({ min: 101, max: 110 }, 220)).toEqual([102.5, 105, 107.5]);
});

/**
 * Built from local parts, so the clock reads 09:15 in whatever zone the tests run.
 */
const local = (day: number) => new Date(2025, 2, day, 9, 15).getTime() / 1000;

test.each([
  [60, local(5) - 60, "09:15"],
  [60, undefined, "09:15"],
  [60, local(4), "5 Mar"],
])("the axis label of %d-second bars after %s is %s", (seconds, previous, label) => {
  expect(axisLabel(local(5), previous, seconds)).toBe(label);
});

// Midnight at +05:30 is 18:30 UTC on 4 March, and the bar 9.25 hours later is at 03:45 UTC on the
// 5th, still the 4th in New York.
test.each([
  ["America/New_York", "4 Mar 22:45"],
  ["Asia/Kolkata", "5 Mar 09:15"],
  ["Pacific/Auckland", "5 Mar 16:45"],
])("in %s, days and weeks carry the exchange's date, and a bar of its morning says %s", (zone, morning) => {
  vi.stubEnv("TZ", zone);
  const midnight = Date.parse("2025-03-05T00:00+05:30") / 1000;
  expect([DAY, WEEK].map((seconds) => axisLabel(midnight, undefined, seconds))).toEqual([
    "5 Mar",
    "5 Mar 25",
  ]);
  expect(crosshairLabel(midnight, DAY)).toBe("5 Mar 2025");
  expect(crosshairLabel(midnight + 9.25 * 3600, 60)).toBe(morning);
});
