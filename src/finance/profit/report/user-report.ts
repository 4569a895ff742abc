/*
 * Turns the user report's answer into typed rows and adds them up for the summary. Reading keeps a
 * missing figure undefined, so the list can tell it from a real 0; the totals then count it as 0.
 */
import type { AnswerOf } from "@/core/api/contract";
import { roundTo, sumOf } from "@/core/format/numbers";
import { num, optionalNum, records, text } from "@/core/read";

/** One client over the chosen period. A figure that the response leaves out is undefined. */
export interface UserReportRow {
  id: string;
  username: string;
  depositTotal?: number;
  depositCurrent?: number;
  profit?: number;
  netProfit?: number;
  commission?: number;
  /**
   * True for 1 alone, as a number or as text; a missing value makes the client inactive.
   */
  isActive: boolean;
}

export const readUserReport = (answer: AnswerOf<"load_user_report">): UserReportRow[] =>
  records(answer.users).map((row) => ({
    id: text(row.id),
    username: text(row.username),
    depositTotal: optionalNum(row.deposit_total),
    depositCurrent: optionalNum(row.deposit_current),
    profit: optionalNum(row.profit_loss),
    netProfit: optionalNum(row.net_profit_loss),
    commission: optionalNum(row.commission),
    isActive: num(row.active) === 1,
  }));

export function reportTotals(rows: readonly UserReportRow[]) {
  // Rounds once, after adding, so that floating-point remainders do not show in the total.
  const sum = (field: "profit" | "depositTotal" | "commission") =>
    roundTo(sumOf(rows, (row) => row[field] ?? 0));
  return {
    users: rows.length,
    profit: sum("profit"),
    deposit: sum("depositTotal"),
    commission: sum("commission"),
    active: rows.filter(({ isActive }) => isActive).length,
    profitable: rows.filter(({ profit = 0 }) => profit > 0).length,
  };
}
