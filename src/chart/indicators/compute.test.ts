/*
 * Checks every catalogue indicator against fixed reference figures, then the edge cases: flat
 * prices, too few candles, no volume and a zero divisor. Two made-up candle series feed the tests,
 * one that swings and one that never moves. Both are computed without randomness, so the expected
 * figures stay valid only while the series formulas are unchanged.
 */
import { expect, test } from "vitest";
import type { Candle } from "../engine/candles";
import { INDICATOR_CATALOGUE } from "./catalogue";
import { computeIndicator, emptyIndicator, type Indicator, indicatorLastValues } from "./compute";

/**
 * With 45 candles even the slowest indicator, "ac", which starts at index 38, has seven values to
 * compare.
 */
const CANDLES = Array.from({ length: 45 }, (_, i): Candle => {
  // The two remainders repeat every 23 and 7 candles, which makes the closes jump both ways, and i
  // / 2 adds a slow rise.
  const close = 100 + ((i * 37) % 23) - ((i * 11) % 7) + i / 2;
  return {
    time: i * 60,
    open: close,
    high: close + 1 + (i % 3),
    low: close - 1 - (i % 4),
    close,
    volume: 100 + ((i * 53) % 90),
  };
});

/** A price that binary cannot hold, so that careless sums leave noise. */
const FLAT = CANDLES.map(({ time }) => ({ time, open: 0.1, high: 0.1, low: 0.1, close: 0.1, volume: 0 }));

/**
 * The cast hides undefined, so callers must pass a known id and at least 30 candles.
 */
const compute = (id: string, candles: Candle[]) => computeIndicator(id, candles) as Indicator;

// Per series: the index of its first point, its first and last value, and the sum of all. From a separate calculation.
test.each([
  ["ma", 0, ["9 109.7500 129.6500 4288.3000"]],
  ["ema", 0, ["19 113.1991 126.3727 3092.0497"]],
  [
    "bb",
    0,
    ["19 112.8500 125.8500 3094.8000", "19 129.3609 141.4516 3480.0216", "19 96.3391 110.2484 2709.5784"],
  ],
  ["env", 0, ["13 110.8607 128.3067 3815.1685", "13 110.6393 128.0504 3807.5458"]],
  ["sar", 0, ["1 99.0000 116.3561 4819.6616"]],
  ["std", 1, ["19 8.2555 7.8008 192.6108"]],
  ["macd", 1, ["25 2.9870 4.3441 72.6419", "33 3.2878 3.9558 43.4117"]],
  ["rsi", 1, ["14 56.3758 55.2519 1659.1238"]],
  ["stoch", 1, ["6 55.0794 57.3918 2281.0502", "8 64.7667 60.4264 2167.7697"]],
  ["atr", 1, ["13 12.3929 13.9286 417.3214"]],
  ["cci", 1, ["13 148.3924 117.8731 1354.0549"]],
  ["mom", 1, ["14 119.0000 115.8333 3327.8857"]],
  ["wpr", 1, ["13 -6.4516 -10.9375 -1053.5667"]],
  ["dem", 1, ["13 0.5895 0.5583 16.7714"]],
  ["bears", 1, ["12 -3.1980 9.3815 33.3252"]],
  ["bulls", 1, ["12 -1.1980 13.3815 180.3252"]],
  ["vol", 1, ["0 100.0000 182.0000 6480.0000"]],
  ["obv", 1, ["0 0.0000 -1314.0000 -24690.0000"]],
  ["ao", 1, ["33 7.0147 9.0382 95.8294"]],
  ["ac", 1, ["38 1.0012 0.6729 2.1012"]],
  [
    "alligator",
    0,
    ["12 109.4615 124.9291 3851.3505", "7 107.5625 127.7815 4456.0294", "4 108.0000 129.9331 4830.7675"],
  ],
])("%s matches its reference values", (id, pane, expected) => {
  const indicator = compute(id, CANDLES);
  expect(indicator.pane).toBe(pane);
  // The placeholder must name the same pane as the computed indicator, or the layout would shift
  // once candles arrive.
  expect(emptyIndicator(id)).toMatchObject({ pane, series: [] });
  // Reduces each series to four figures. The sum has no initial value, so a series without a
  // single finite point throws here and fails the test.
  const actual = indicator.series.map(({ values }) => {
    const points = values.filter(Number.isFinite);
    return [values.findIndex(Number.isFinite), points[0], points.at(-1), points.reduce((a, b) => a + b)];
  });
  // Three digits of precision tolerate a difference below 0.0005, enough for references rounded to
  // four decimals.
  expect(actual).toEqual(
    expected.map((figures) => figures.split(" ").map((one) => expect.closeTo(Number(one), 3))),
  );
});

// Flat prices make ranges, spreads and losses zero, so several rows show the value a formula
// returns in place of dividing by zero.
test.each([
  ["bb", "0.10  0.10  0.10"],
  ["macd", "0.00  0.00"],
  ["rsi", "100.00"],
  ["stoch", "50.00  50.00"],
  ["cci", "0.00"],
  ["wpr", "-50.00"],
  ["dem", "0.50"],
  ["ac", "0.00"],
])("%s of flat prices reads %s", (id, legend) => {
  expect(indicatorLastValues(compute(id, FLAT), 2)).toBe(legend);
});

test("too few candles or an unknown id give nothing, and a series that has not begun shows no value", () => {
  // 29 is one candle below the minimum.
  for (const { id } of INDICATOR_CATALOGUE)
    expect(computeIndicator(id, CANDLES.slice(0, 29))).toBeUndefined();
  expect(computeIndicator("constructor", CANDLES)).toBeUndefined();
  // 30 candles pass the minimum, but "ao" needs 34, so its only series holds nothing but NaN.
  expect(indicatorLastValues(compute("ao", CANDLES.slice(0, 30)), 2)).toBe("");
  // The main series starts at index 25 and the signal line at 33, so only one figure appears.
  expect(indicatorLastValues(compute("macd", FLAT.slice(0, 30)), 2)).toBe("0.00");
});

test.each(["vol", "obv"])("%s says so when there is no volume", (id) => {
  expect(compute(id, FLAT)).toMatchObject({ series: [], empty: "No volume data for this symbol" });
});

test("a division by zero leaves a gap", () => {
  const [momentum] = compute(
    "mom",
    CANDLES.map((candle, i) => (i === 10 ? { ...candle, close: 0 } : candle)),
  ).series;
  // Index 24 divides by the zero close 14 candles earlier, at index 10. Its neighbours divide by
  // ordinary closes.
  expect(momentum?.values.slice(23, 26).map(Number.isNaN)).toEqual([false, true, false]);
});

test("histogram bars are coloured by direction", () => {
  // The closes begin 100, 110.5, 105.
  expect(compute("vol", CANDLES).series[0]?.colors?.slice(0, 3)).toEqual(["#26a69a", "#26a69a", "#e0413a"]);
  // The average stays at 0.1 while the lows sink, so the values fall from the first bar at index
  // 12. That bar has no predecessor to compare with and takes the rising colour; the next one is
  // seen to fall.
  const falling = FLAT.map((candle, i) => ({ ...candle, low: 0.1 - i / 1000 }));
  expect(compute("bears", falling).series[0]?.colors?.slice(12, 14)).toEqual(["#26a69a", "#ef5350"]);
});
