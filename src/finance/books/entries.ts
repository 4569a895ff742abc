import type { AnswerOf } from "@/core/api/contract";
import type { BookFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import { roundTo, sumOf } from "@/core/format/numbers";
import { type List, num, record, records, text } from "@/core/read";
import { withKeys } from "@/core/table/keyed";

/** An entry of the ledger or the cash book. An amount that does not apply is 0. */
export interface BookEntry {
  /** Ids are not unique across the kinds of entry. */
  key: string;
  time: number | undefined;
  credit: number;
  debit: number;
  cashDeposit: number;
  cashWithdraw: number;
  /** The weekly result, signed. */
  settlement: number;
  /** Shown on phones for an entry with none of the amounts above. */
  plainAmount: number;
  /** Of a cash deposit, in per cent. */
  interestRate: number;
  remarks: string;
  comment: string;
}

export interface BookTotals {
  credit: number;
  debit: number;
  settlement: number;
  net: number;
}

export interface Book {
  entries: readonly BookEntry[];
  /** As the backend computed them. */
  summary: BookTotals;
}

export const NO_BOOK: Book = { entries: [], summary: { credit: 0, debit: 0, settlement: 0, net: 0 } };

/** The books keep up to three decimals. Rounding each sum to them stops binary noise from tipping a 0 into "Dr". */
export const roundAmount = (amount: number): number => roundTo(amount, 3);

const readEntry = (row: BookFields, isCashBook: boolean): Omit<BookEntry, "key"> => ({
  time: readTime(row.date_created),
  credit: num(isCashBook ? row.khata_deposit : row.deposit),
  debit: num(isCashBook ? row.khata_withdraw : row.withdraw),
  cashDeposit: isCashBook ? 0 : num(row.cash_deposit),
  cashWithdraw: isCashBook ? 0 : num(row.cash_withdraw),
  settlement: num(row.weekly_amt),
  plainAmount: num(row.amount),
  interestRate: num(row.interest_rate),
  remarks: text(row.remarks),
  comment: text(row.comment),
});

function readSummary(answer: AnswerOf<"load_ledger">): BookTotals {
  const summary = record(answer.summary);
  const credit = num(summary.total_deposit);
  const debit = num(summary.total_withdraw);
  // The backend may send 0 for a net balance that it has not computed.
  const net = num(summary.net_balance) || roundAmount(credit - debit);
  return { credit, debit, settlement: num(summary.total_weekly_amt), net };
}

const readEntries = (list: List<BookFields> | undefined, isCashBook: boolean) =>
  withKeys(
    records(list).map((row) => readEntry(row, isCashBook)),
    (entry) => Object.values(entry).join(),
  );

export const readLedger = (answer: AnswerOf<"load_ledger">): Book => ({
  entries: readEntries(answer.data ?? answer.ledger ?? answer.cash_ledger, false),
  summary: readSummary(answer),
});

export const readCashBook = (answer: AnswerOf<"load_ledger">): Book => ({
  entries: readEntries(answer.data, true),
  summary: readSummary(answer),
});

const AMOUNT_KINDS = ["credit", "debit", "cashDeposit", "cashWithdraw", "settlement"] as const;
export type EntryKind = (typeof AMOUNT_KINDS)[number] | "none";

/** The first amount that is set decides. */
export const kindOf = (entry: BookEntry): EntryKind =>
  AMOUNT_KINDS.find((kind) => entry[kind] !== 0) ?? "none";

/** The amount that gave the entry its kind, with the sign it is stored with. */
export function amountOf(entry: BookEntry): number {
  const kind = kindOf(entry);
  return kind === "none" ? 0 : entry[kind];
}

export function isInflow(entry: BookEntry): boolean {
  const kind = kindOf(entry);
  return kind === "credit" || kind === "cashDeposit" || (kind === "settlement" && entry.settlement > 0);
}

/** The totals of the phone ledger, over the entries on screen. Its net is the sum of the settlements alone. */
export function totalsOf(
  entries: readonly BookEntry[],
): BookTotals & { cashDeposit: number; cashWithdraw: number } {
  const settlement = sumOf(entries, (entry) => entry.settlement);
  return {
    credit: sumOf(entries, (entry) => Math.abs(entry.credit)),
    debit: sumOf(entries, (entry) => Math.abs(entry.debit)),
    cashDeposit: sumOf(entries, (entry) => Math.abs(entry.cashDeposit)),
    cashWithdraw: sumOf(entries, (entry) => Math.abs(entry.cashWithdraw)),
    settlement,
    net: settlement,
  };
}
