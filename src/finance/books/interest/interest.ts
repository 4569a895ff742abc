import type { AnswerOf } from "@/core/api/contract";
import type { InterestFields } from "@/core/api/records";
import { exchangeNow, readTime } from "@/core/format/dates";
import { formatMoney } from "@/core/format/numbers";
import { lastDays, month, type Period, today } from "@/core/format/periods";
import { num, record, records } from "@/core/read";
import { type Keyed, withKeys } from "@/core/table/keyed";

export interface InterestEntry {
  /** Its place in the statement, from 1. */
  position: number;
  time: number | undefined;
  credit: number;
  balance: number;
  cashDeposit: number;
  creditUse: number;
  creditDiff: number;
  /** Charged to the account. */
  interest: number;
  /** Earned on the cash deposit. */
  depositInterest: number;
  monthlyRate: number;
  yearlyRate: number;
}

export interface InterestStatement {
  entries: readonly Keyed<InterestEntry>[];
  totalInterest: number;
  totalDepositInterest: number;
}

export const NO_INTEREST: InterestStatement = { entries: [], totalInterest: 0, totalDepositInterest: 0 };

const readEntry = (row: InterestFields, index: number): InterestEntry => ({
  position: index + 1,
  time: readTime(row.date_created),
  credit: num(row.credit),
  balance: num(row.balance),
  cashDeposit: num(row.cash_deposit),
  creditUse: num(row.credit_use),
  creditDiff: num(row.credit_diff),
  interest: num(row.interest_amount),
  depositInterest: num(row.deposit_interest_amt),
  monthlyRate: num(row.rate),
  yearlyRate: num(row.interest_rate_year),
});

/** A total comes from the summary, else from the top level of the response, else from the magnitudes of the rows. */
export function readInterest(answer: AnswerOf<"load_interest">): InterestStatement {
  const rows = records(answer.interest || answer.data || answer.interest_data);
  const summary = record(answer.summary);
  const total = (reported: unknown[], amountOf: (row: InterestFields) => unknown) =>
    reported.map((value) => num(value)).find((value) => value > 0) ??
    rows.reduce((sum, row) => sum + Math.abs(num(amountOf(row))), 0);
  return {
    // An upline's statement has many clients at the same second.
    entries: withKeys(rows.map(readEntry), ({ position: _, ...entry }) => Object.values(entry).join()),
    totalInterest: total(
      [summary.total_interest, answer.interest_amount],
      (row) => row.interest_amount || row.interest || row.int_amt,
    ),
    totalDepositInterest: total(
      [summary.total_deposit_interest, answer.deposit_interest_amt],
      (row) => row.deposit_interest_amt || row.deposit_interest || row.dep_int_amt,
    ),
  };
}

/** A charge is written with one minus, whatever sign it arrives with. */
export const chargeText = (amount: number): string => formatMoney(-Math.abs(amount));

/** Monday to today. A Sunday starts a new week, so it stands alone. */
export const thisWeek = (): Period => lastDays(Math.max(exchangeNow().getDay() - 1, 0));

export const monthToDate = (): Period => ({ start: month().start, end: today() });
