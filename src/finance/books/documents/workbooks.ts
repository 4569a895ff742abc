/*
 * Exports book entries to Excel, with one workbook for the ledger and one for the cash book. Each
 * is a list of columns that read their value from a single entry, and both derive the voucher type
 * from kindOf. The rows are passed on in the caller's order, with no sorting and no running
 * balance, unlike the PDF statements.
 */
import type { DocumentColumn } from "@/core/documents/columns";
import { saveExcelFile } from "@/core/documents/save";
import { formatTime } from "@/core/format/dates";
import type { BookAccount } from "../account";
import { amountOf, type BookEntry, type EntryKind, kindOf } from "../entries";

const timeText = ({ time }: BookEntry) => formatTime(time, "YYYY-MM-DD HH:mm:ss");

/**
 * The Record covers every EntryKind, so a new kind does not compile until it has a label here.
 */
const LEDGER_TYPES: Record<EntryKind, string> = {
  credit: "CREDIT",
  debit: "DEBIT",
  cashDeposit: "CASH DEP",
  cashWithdraw: "CASH WIT",
  settlement: "SETTLEMENT",
  none: "SETTLEMENT",
};

const LEDGER_COLUMNS: DocumentColumn<BookEntry>[] = [
  { title: "Date & Time", value: timeText },
  { title: "Cash Narration", value: (entry) => entry.remarks },
  { title: "Reference Context", value: (entry) => entry.comment },
  { title: "Voucher Type", value: (entry) => LEDGER_TYPES[kindOf(entry)] },
  { title: "Amount", value: amountOf },
];

/**
 * Partial on purpose: a kind without a label becomes "ADJUSTMENT" in the column below.
 */
const VOUCHER_TYPES: Partial<Record<EntryKind, string>> = { credit: "CASH IN", debit: "CASH OUT" };

/**
 * The amount is the credit, else the debit, else the settlement. A debit of -50 is written as 50,
 * while a settlement of -50 stays -50.
 */
const CASH_BOOK_COLUMNS: DocumentColumn<BookEntry>[] = [
  { title: "Voucher Date", value: timeText },
  { title: "Cash Narration", value: (entry) => entry.remarks || "Counter System Entry Log" },
  { title: "Reference Context", value: (entry) => entry.comment },
  { title: "Voucher Type", value: (entry) => VOUCHER_TYPES[kindOf(entry)] ?? "ADJUSTMENT" },
  // "ADJUSTMENT" names no direction, so a settlement keeps its sign.
  { title: "Cash Amount", value: (entry) => Math.abs(entry.credit || entry.debit) || entry.settlement },
];

const NO_SUCCESS_TOAST = { shared: "", downloaded: "" };

export const exportLedgerExcel = (rows: readonly BookEntry[], { name }: BookAccount) =>
  saveExcelFile({
    fileName: `Ledger_Statement_${name}.xlsx`,
    texts: NO_SUCCESS_TOAST,
    workbook: { sheet: "Ledger Log", columns: LEDGER_COLUMNS, rows },
  });

export const exportCashBookExcel = (rows: readonly BookEntry[], { name }: BookAccount) =>
  saveExcelFile({
    fileName: `Cashbook_Statement_${name}.xlsx`,
    texts: NO_SUCCESS_TOAST,
    workbook: { sheet: "Cashbook Matrix", columns: CASH_BOOK_COLUMNS, rows },
  });
