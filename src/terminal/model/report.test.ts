/*
 * Checks the figures of a trade report, mostly from short lists of results that can be worked out
 * by hand. One longer history covers the grouping by day, year, symbol and direction.
 */
import { expect, test } from "vitest";
import { holdTimeText, percentOfBalance, tradeReport } from "./report";
import { tradesOf } from "./testing";

/**
 * Seven days apart, so exactly one week.
 */
const WEEK = { start: "2026-03-01", end: "2026-03-08" };
/**
 * Accepts a difference of less than 0.005, for figures that do not come out even.
 */
const near = (value: number) => expect.closeTo(value, 2);

// In the case with the later peak the curve runs 100, 60, 260, 170, 110, 610. The first fall is 40
// and the second is 260 - 110 = 150, which is the drawdown.
test.each([
  [
    "no deals",
    [],
    {
      net: 0,
      drawdown: 0,
      profitFactor: 0,
      recoveryFactor: 0,
      sharpeRatio: 0,
      best: 0,
      worst: 0,
      averageLoss: 0,
      holdMinutes: 0,
    },
  ],
  [
    "one loss",
    [-50],
    { curve: [-50], drawdown: 50, profitFactor: 0, recoveryFactor: -1, sharpeRatio: 0, best: 0, worst: -50 },
  ],
  // Mean 20, deviation 10.
  [
    "no losses",
    [10, 20, 30],
    { drawdown: 0, profitFactor: 9.99, recoveryFactor: 0, sharpeRatio: 2, averageProfit: 20, worst: 0 },
  ],
  // Mean -50, deviation 217.94.
  [
    "profits and a loss",
    [100, -300, 50],
    {
      curve: [100, -200, -150],
      drawdown: 300,
      profitFactor: 0.5,
      recoveryFactor: -0.5,
      sharpeRatio: near(-0.23),
      averageProfit: 75,
    },
  ],
  [
    "a deeper fall from a later peak",
    [100, -40, 200, -90, -60, 500],
    { drawdown: 150, net: 610, averageLoss: near(-63.33) },
  ],
  ["equal results", [0.1, 0.1, 0.1], { sharpeRatio: 0 }],
  ["a result of zero", [0, 5], { deals: 2, profitTrades: 1, lossTrades: 0 }],
])("the figures of %s", (_, results, figures) => {
  expect(tradeReport(tradesOf(...results.map((profit_loss) => ({ profit_loss }))), WEEK)).toMatchObject(
    figures,
  );
});

// The history is listed newest first, so the curve of 40, 20, 90 also proves the sorting. The deal
// of type "NEW" adds its 5 to the commission of 7 and nothing else.
test("closed deals are grouped oldest first, and an opening deal adds only its commission", () => {
  const history = tradesOf(
    {
      date_created: "2026-01-05 12:00:00",
      profit_loss: 70,
      symbol: "OIL",
      qty: 50,
      lot_size: 100,
      buy_sell: 0,
    },
    { date_created: "2026-01-05 09:00:00", profit_loss: -20, qty: 2, trade_duration_minutes: 30 },
    {
      date_created: "2025-12-31 09:00:00",
      profit_loss: 40,
      qty: 1,
      trade_duration_minutes: 150,
      brokerage_user_amt: 2,
    },
    { date_created: "2025-12-30 09:00:00", type: "NEW", qty: 3, brokerage_user_amt: 5 },
  );
  // Ten days are 10 / 7 weeks, so three closed deals make 2.1 a week. The hold time is the mean of
  // 150 and 30, as the third closed deal has none.
  expect(tradeReport(history, { start: "2025-12-27", end: "2026-01-06" })).toMatchObject({
    curve: [40, 20, 90],
    commission: -7,
    holdMinutes: 90,
    tradesPerWeek: near(2.1),
    long: { deals: 2, share: near(66.67), profit: 20 },
    short: { deals: 1, profit: 70 },
    days: [
      { day: "2025.12.31", deals: 1, profit: 40 },
      { day: "2026.01.05", deals: 2, profit: 50 },
    ],
    years: [
      { year: 2025, months: [...Array(11).fill(0), 40], profit: 40 },
      { year: 2026, months: [50, ...Array(11).fill(0)], profit: 50 },
    ],
    symbols: [
      { symbol: "OIL", deals: 1, lots: 0.5, profit: 70 },
      { symbol: "GOLD", deals: 2, lots: 3, profit: 20 },
    ],
  });
});

// Equal dates are 0 days apart, which is raised to one week. Balances of 0 and -5 both divide by
// 1.
test("a single day counts as a week, and a balance below 1 as 1", () => {
  expect(tradeReport(tradesOf({}, {}), { start: "2026-03-02", end: "2026-03-02" }).tradesPerWeek).toBe(2);
  expect([1000, 0, -5].map((balance) => percentOfBalance(300, balance))).toEqual([30, 30_000, 30_000]);
});

// 119.7 minutes round to 120 before they are split, and 2870 minutes are 47.8 hours, which round
// to 48.
test.each([
  [45.4, "45m"],
  [90, "1h 30m"],
  [119.7, "2h 0m"],
  [1500, "1d 1h"],
  [2870, "2d 0h"],
])("a hold time of %d minutes reads %s", (minutes, text) => expect(holdTimeText(minutes)).toBe(text));
