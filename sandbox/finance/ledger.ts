/*
 * Builds the rows of an account's ledger and adds them up. Postings made one at a time come
 * straight from the journal, while results, brokerage and interest have no column of their own and
 * enter through the weekly settlement, so they are not counted twice. The summary sees only the
 * rows it is given, so the caller's choice of kinds and weeks decides what the totals mean.
 */
import type { OwnAnswerOf } from "../../src/core/api/contract.ts";
import type { BookFields } from "../../src/core/api/records.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { timestamp } from "../server/days.ts";
import { fromCents, toCents } from "../trading/money.ts";
import type { Entry, Kind } from "./journal.ts";
import { settledAmount, weeklyResults } from "./results.ts";
import { currentWeek, type Week } from "./weeks.ts";

/**
 * Each row is spread over these nulls, so it has all the amount columns even though only one is
 * filled.
 */
const NO_AMOUNTS = {
  deposit: null,
  withdraw: null,
  cash_deposit: null,
  cash_withdraw: null,
  khata_deposit: null,
  khata_withdraw: null,
  weekly_amt: null,
} satisfies BookFields;

type Column = keyof typeof NO_AMOUNTS;

export interface LedgerRow extends Record<Column, number | null> {
  /**
   * A number for a journal entry; a settlement has no entry and gets a text made of the account's
   * id and the start of the week.
   */
  id: number | string;
  date_created: string;
  remarks: string;
  comment: string;
  interest_rate?: number;
}

/** The kinds that a ledger lists one by one, with their columns for money in and out. */
const columns = {
  credit: ["deposit", "withdraw"],
  adjustment: ["deposit", "withdraw"],
  wallet: ["deposit", "withdraw"],
  interestDeposit: ["cash_deposit", "cash_withdraw"],
  cash: ["khata_deposit", "khata_withdraw"],
} as const satisfies Partial<Record<Kind, [Column, Column]>>;

export type ListedKind = keyof typeof columns;

/**
 * The sign picks the column and is then dropped: a wallet entry of -25000 cents becomes a withdraw
 * of 250, with the other amounts null.
 */
function entryRow(entry: Entry, kind: ListedKind): LedgerRow {
  const { id, date_created, cents, remarks = "", comment = "", interest_rate } = entry;
  const amount = { [columns[kind][cents > 0 ? 0 : 1]]: fromCents(Math.abs(cents)) };
  return { ...NO_AMOUNTS, ...amount, id, date_created, remarks, comment, interest_rate };
}

export const entryRows = (broker: Broker, account: Account, kinds: readonly ListedKind[]): LedgerRow[] =>
  broker.journal.of(account).flatMap((entry) => {
    const kind = kinds.find((listed) => listed === entry.kind);
    return kind ? [entryRow(entry, kind)] : [];
  });

/** What an account settles with its parent each week. The owner has none and gets the other side of its admins'. */
function settlementsOf(broker: Broker, account: Account): Map<Week, number> {
  // If an admin is due 300.00 for a week, the owner's row shows -300.00, summed with those of the
  // other admins.
  const isOwner = account.type === UserRole.owner;
  const settling = isOwner ? broker.below(account).filter(({ type }) => type === UserRole.admin) : [account];
  const amounts = new Map<Week, number>();
  // The map compares weeks by identity, so one week must be the same object for all admins, or it
  // would split into several rows.
  for (const weekly of settling.flatMap((one) => weeklyResults(broker, one))) {
    amounts.set(weekly.week, (amounts.get(weekly.week) ?? 0) + (isOwner ? -1 : 1) * settledAmount(weekly));
  }
  return amounts;
}

/** Trades and interest appear as one row per week, dated at its end. */
export function settlementRows(broker: Broker, account: Account, withRunningWeek: boolean): LedgerRow[] {
  // Compared by identity too. The weekly results include the running week even when it is empty,
  // and the test for 0 drops it then.
  const running = currentWeek();
  return [...settlementsOf(broker, account)]
    .filter(([week, cents]) => cents !== 0 && (withRunningWeek || week !== running))
    .map(
      ([week, cents]): LedgerRow => ({
        ...NO_AMOUNTS,
        id: `${account.id}-${week.start}`,
        date_created: week === running ? timestamp() : `${week.end} 23:59:59`,
        weekly_amt: fromCents(cents),
        remarks: week === running ? "Running week" : "Weekly settlement",
        comment: week.label,
      }),
    );
}

export function summaryOf(rows: readonly LedgerRow[]): OwnAnswerOf<"load_ledger">["summary"] {
  // Added in cents, so that long ledgers gather no floating-point error.
  const sum = (column: Column) => rows.reduce((cents, row) => cents + toCents(row[column] ?? 0), 0);
  // The cash_ columns stay out, because that money goes to deposit_interest and not to the
  // balance. Vouchers do count, though they leave the balance alone, so rows meant to end in the
  // balance must not include them.
  const paidIn = sum("deposit") + sum("khata_deposit");
  const paidOut = sum("withdraw") + sum("khata_withdraw");
  return {
    total_deposit: fromCents(paidIn),
    total_withdraw: fromCents(paidOut),
    total_weekly_amt: fromCents(sum("weekly_amt")),
    net_balance: fromCents(paidIn - paidOut + sum("weekly_amt")),
  };
}
