import { roundTo, sumOf } from "@/core/format/numbers";
import type { Trade, TradeBook } from "@/portfolio";

export interface TradeTotals {
  booked: number;
  brokerage: number;
}

/** Each amount is rounded as its row shows it, so the rows add up to the total. */
export const sumMoney = <Row>(rows: readonly Row[], amount: (row: Row) => number): number =>
  sumOf(rows, (row) => roundTo(amount(row)), 2);

/** Sums the shown rows. Only a response without any trade supplies its own figures. */
export const totalsOf = ({ trades, booked, brokerage }: TradeBook, shown: readonly Trade[]): TradeTotals =>
  trades.length === 0
    ? { booked, brokerage }
    : {
        booked: sumMoney(shown, ({ pnl }) => pnl),
        brokerage: sumMoney(shown, ({ commission }) => commission),
      };
