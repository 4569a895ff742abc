/*
 * Turns the backend's answer into short trades, then narrows, orders and totals them. Reading
 * fills the gaps in a record, so the later steps can compare and add without testing for missing
 * numbers.
 */
import type { AnswerOf } from "@/core/api/contract";
import { fixed, QUANTITY_DECIMALS, sumOf } from "@/core/format/numbers";
import { compareText } from "@/core/format/text";
import { num, records } from "@/core/read";
import { readTrade, type Trade } from "@/portfolio";
import { sumMoney } from "../trades/totals";

/** A deal that the backend reports as held for a short time. */
export interface ShortTrade extends Trade {
  minutesHeld: number;
  booked: number;
  brokerage: number;
}

/**
 * The extra fields are written onto the object from `readTrade`. A missing holding time becomes 0,
 * so that deal passes each time limit and comes first by duration. A booked amount that reads as 0
 * gives way to the P&L: booked 0 with P&L 120 becomes 120.
 */
export const readShortTrades = ({ data }: AnswerOf<"load_sort_trade">): ShortTrade[] =>
  records(data).map((row, index) => {
    const trade = readTrade(row, index);
    return Object.assign(trade, {
      minutesHeld: trade.minutesHeld ?? 0,
      booked: num(row.booked) || trade.pnl,
      brokerage: num(row.brokerage),
    });
  });

/** The longest holding time to show, in minutes. */
export type MaxTime = "all" | "1" | "2" | "3" | "5";

/**
 * Duration runs from shortest to longest, but P&L from highest to lowest: 50 comes before -20. The
 * keys also form the `Order` type.
 */
const ORDERS = {
  duration: (a, b) => a.minutesHeld - b.minutesHeld,
  symbol: (a, b) => compareText(a.symbol, b.symbol),
  pnl: (a, b) => b.pnl - a.pnl,
} satisfies Record<string, (a: ShortTrade, b: ShortTrade) => number>;

export type Order = keyof typeof ORDERS;

/**
 * `filter` makes a new array, so the sort in place leaves the caller's list alone. The limit is
 * inclusive: "5" keeps 5 minutes and drops 5.1.
 */
export const arrange = (trades: readonly ShortTrade[], maxTime: MaxTime, order: Order): ShortTrade[] =>
  trades.filter(({ minutesHeld }) => maxTime === "all" || minutesHeld <= Number(maxTime)).sort(ORDERS[order]);

export interface ShortTradeTotals {
  count: number;
  pnl: number;
  qty: number;
  booked: number;
  brokerage: number;
  /** The mean holding time as written: one decimal, or "0" without deals. */
  averageMinutes: string;
}

/**
 * Holding times of 1, 2 and 4.5 minutes add up to 7.5 and give "2.5". The test on `count` avoids
 * dividing 0 by 0 for an empty list.
 */
export function shortTradeTotals(trades: readonly ShortTrade[]): ShortTradeTotals {
  const count = trades.length;
  return {
    count,
    pnl: sumMoney(trades, ({ pnl }) => pnl),
    qty: sumOf(trades, ({ qty }) => qty, QUANTITY_DECIMALS),
    booked: sumOf(trades, ({ booked }) => booked),
    brokerage: sumOf(trades, ({ brokerage }) => brokerage),
    averageMinutes: count ? fixed(sumOf(trades, ({ minutesHeld }) => minutesHeld) / count, 1) : "0",
  };
}
