import { sumOf } from "@/core/format/numbers";
import { amountOf, type BookEntry, isInflow, kindOf, roundAmount } from "../entries";

export interface StatementLine {
  entry: BookEntry;
  debit?: number;
  credit?: number;
  balance?: number;
}

/** The printed lines with the totals of their columns. The backend's own totals leave the settlements out. */
export interface StatementBody {
  lines: readonly StatementLine[];
  debit: number;
  credit: number;
  /** What the Balance column comes to. */
  net: number;
}

const withTotals = (lines: readonly StatementLine[], net: number): StatementBody => ({
  lines,
  debit: sumOf(lines, ({ debit = 0 }) => debit),
  credit: sumOf(lines, ({ credit = 0 }) => credit),
  net,
});

/** Earliest first. The sort is stable, so entries of the same time keep their order. */
const byTime = (entries: readonly BookEntry[]) => [...entries].sort((a, b) => (a.time ?? 0) - (b.time ?? 0));

const sidesOf = (entry: BookEntry, amount: number) =>
  isInflow(entry) ? { credit: amount } : { debit: amount };

/** Every entry moves a balance that starts at 0. `magnitudes` ignores the sign that a voucher is stored with. */
export function runningBalance(entries: readonly BookEntry[], { magnitudes = false } = {}): StatementBody {
  let balance = 0;
  const lines = byTime(entries).map((entry) => {
    const kind = kindOf(entry);
    if (kind === "none") return { entry, balance };
    const amount = magnitudes || kind === "settlement" ? Math.abs(amountOf(entry)) : amountOf(entry);
    balance = roundAmount(balance + (isInflow(entry) ? amount : -amount));
    return { entry, balance, ...sidesOf(entry, amount) };
  });
  return withTotals(lines, balance);
}

/** No running balance: the Balance column holds the settlements, which add up to the net. */
export function settlementBalance(entries: readonly BookEntry[]): StatementBody {
  const lines = byTime(entries).map((entry) => {
    const kind = kindOf(entry);
    const sides = kind === "settlement" || kind === "none" ? {} : sidesOf(entry, Math.abs(amountOf(entry)));
    return { entry, balance: entry.settlement || undefined, ...sides };
  });
  return withTotals(
    lines,
    sumOf(entries, ({ settlement }) => settlement),
  );
}
