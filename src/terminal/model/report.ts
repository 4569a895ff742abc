/*
 * Works out the figures of a trading report from a period's trades. `tradeReport` leaves out the
 * opening deals, sorts the rest oldest first and reads their results into one list, from which the
 * totals, the equity curve, the drawdown and the ratios follow. The curve and the drawdown depend
 * on that order, and so does the order of the days. Nothing is kept between calls, and the history
 * passed in stays as it was.
 */
import dayjs from "dayjs";
import { readTime } from "@/core/format/dates";
import { roundTo, sumOf } from "@/core/format/numbers";
import { dateText, type Period } from "@/core/format/periods";
import { isOpening, type Trade } from "@/portfolio";
import { byTime, lotsOf } from "./deals";

/** The profit factor of a period with profits and no loss. */
const NO_LOSS_FACTOR = 9.99;

/**
 * A whole of 0 gives 0, so a period without deals, losses or drawdown shows 0 instead of NaN or
 * Infinity.
 */
const ratio = (part: number, whole: number): number => (whole === 0 ? 0 : part / whole);
const total = (values: readonly number[]): number => sumOf(values, (value) => value, 2);
const profitOf = (trades: readonly Trade[]): number => sumOf(trades, ({ pnl }) => pnl, 2);

/**
 * The running sum after each result: 100, -300 and 50 give 100, -200 and -150. Rounding at each
 * step keeps floating-point error from building up.
 */
function equityCurve(results: readonly number[]): number[] {
  let sum = 0;
  return results.map((result) => {
    sum = roundTo(sum + result);
    return sum;
  });
}

/** The deepest fall from a peak; the curve starts at 0. */
function maxDrawdown(curve: readonly number[]): number {
  // Starting at 0 makes a loss at the very beginning count: a curve of only -50 has a drawdown of
  // 50.
  let peak = 0;
  let deepest = 0;
  for (const point of curve) {
    peak = Math.max(peak, point);
    deepest = Math.max(deepest, peak - point);
  }
  return roundTo(deepest);
}

/** Per deal, by the sample deviation, without a risk-free rate. */
function sharpeRatio(results: readonly number[]): number {
  // The sample deviation divides by one less than the count, which would be 0 for a single deal.
  // Results of 10, 20 and 30 have a mean of 20 and squares that sum to 200, so the deviation is 10
  // and the ratio 2.
  if (results.length < 2) return 0;
  const mean = total(results) / results.length;
  const squares = results.reduce((sum, result) => sum + (result - mean) ** 2, 0);
  // Equal results leave a deviation of floating-point error, which would give an enormous ratio.
  return ratio(mean, roundTo(Math.sqrt(squares / (results.length - 1)), 6));
}

/**
 * A `Map` keeps the order in which keys were first added, so the groups come out in the order of
 * their first trade. The days are oldest first only because the caller passes sorted trades.
 */
function groupsOf(trades: readonly Trade[], keyOf: (trade: Trade) => string): [string, Trade[]][] {
  const groups = new Map<string, Trade[]>();
  for (const trade of trades) {
    const key = keyOf(trade);
    const group = groups.get(key);
    if (group) group.push(trade);
    else groups.set(key, [trade]);
  }
  return [...groups];
}

function yearsOf(closed: readonly Trade[]) {
  const years = new Map<number, number[]>();
  for (const { createdAt, pnl } of closed) {
    const time = readTime(createdAt);
    // A trade whose time cannot be read belongs to no month, so it is left out of the years while
    // the other totals still count it.
    if (time === undefined) continue;
    const date = new Date(time);
    // Twelve sums with January at index 0; a month without trades stays 0. Year and month are
    // those of the local time zone.
    const months = years.get(date.getFullYear()) ?? Array<number>(12).fill(0);
    months[date.getMonth()] = roundTo((months[date.getMonth()] ?? 0) + pnl);
    years.set(date.getFullYear(), months);
  }
  return [...years]
    .map(([year, months]) => ({ year, months, profit: total(months) }))
    .sort((a, b) => a.year - b.year);
}

/**
 * A closing deal has the opposite side of its position, so long positions are found by "sell" and
 * short ones by "buy". The share is a percentage of the closed deals: 2 of 3 give 66.67.
 */
function directionOf(closed: readonly Trade[], closingSide: Trade["side"]) {
  const trades = closed.filter(({ side }) => side === closingSide);
  return { deals: trades.length, share: ratio(trades.length, closed.length) * 100, profit: profitOf(trades) };
}

/** The figures of a period's deals. All but the commission count closed deals only. */
export function tradeReport(history: readonly Trade[], { start, end }: Period) {
  // `filter` returns a new array, so sorting in place does not touch the caller's history.
  const closed = history.filter((trade) => !isOpening(trade)).sort(byTime);
  const results = closed.map(({ pnl }) => pnl);
  // A result of exactly 0 is neither a profit nor a loss, so the two counts can add up to less
  // than the number of deals.
  const profits = results.filter((result) => result > 0);
  const losses = results.filter((result) => result < 0);
  // The gross loss is 0 or negative, which is why the profit factor divides by its opposite.
  const [grossProfit, grossLoss, net] = [total(profits), total(losses), total(results)];
  const curve = equityCurve(results);
  const drawdown = maxDrawdown(curve);
  // Deals without a hold time are left out, as counting them as 0 would pull the average down.
  const holdTimes = closed.map(({ minutesHeld = 0 }) => minutesHeld).filter((minutes) => minutes > 0);
  // A period shorter than a week counts as one; otherwise two deals on a single day would be
  // projected to 14 a week.
  const weeks = Math.max(1, dayjs(end).diff(start, "day") / 7);
  return {
    deals: closed.length,
    grossProfit,
    grossLoss,
    net,
    commission: sumOf(history, (trade) => -trade.commission),
    profitTrades: profits.length,
    lossTrades: losses.length,
    curve,
    drawdown,
    profitFactor: grossLoss === 0 && grossProfit > 0 ? NO_LOSS_FACTOR : ratio(grossProfit, -grossLoss),
    recoveryFactor: ratio(net, drawdown),
    sharpeRatio: sharpeRatio(results),
    tradesPerWeek: closed.length / weeks,
    holdMinutes: ratio(total(holdTimes), holdTimes.length),
    best: profits.reduce((best, result) => Math.max(best, result), 0),
    worst: losses.reduce((worst, result) => Math.min(worst, result), 0),
    averageProfit: ratio(grossProfit, profits.length),
    averageLoss: ratio(grossLoss, losses.length),
    long: directionOf(closed, "sell"),
    short: directionOf(closed, "buy"),
    days: groupsOf(closed, ({ createdAt }) => dateText(createdAt, "YYYY.MM.DD")).map(([day, trades]) => ({
      day,
      deals: trades.length,
      profit: profitOf(trades),
    })),
    years: yearsOf(closed),
    symbols: groupsOf(closed, ({ symbol }) => symbol)
      .map(([symbol, trades]) => ({
        symbol,
        deals: trades.length,
        lots: sumOf(trades, lotsOf),
        profit: profitOf(trades),
      }))
      .sort((a, b) => b.profit - a.profit),
  };
}

export type TradeReport = ReturnType<typeof tradeReport>;

/** For the drawdown and the deposit load. A balance below 1 counts as 1. */
export const percentOfBalance = (amount: number, balance: number): number =>
  (amount / Math.max(1, balance)) * 100;

/** "45m", "1h 30m", "1d 1h". Rounded first, so never "1h 60m". */
export function holdTimeText(exact: number): string {
  const minutes = Math.round(exact);
  if (minutes < 60) return `${minutes}m`;
  if (minutes < 1440) return `${Math.floor(minutes / 60)}h ${minutes % 60}m`;
  // Hours are rounded before the days are split off, so the rest never reads "24h": 2870 minutes
  // become 48 hours and "2d 0h".
  const hours = Math.round(exact / 60);
  return `${Math.floor(hours / 24)}d ${hours % 24}h`;
}
