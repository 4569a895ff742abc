/** The columns that the per-level lists and the all-levels screen share. */
import { AccountLink } from "@/core/accounts/AccountLink";
import { type AccountRef, accountAt } from "@/core/accounts/chain";
import type { Level } from "@/core/accounts/levels";
import { UPLINE_JOINS } from "@/core/accounts/upline-columns";
import { formatTime } from "@/core/format/dates";
import { amountColumn } from "@/core/table/amount-column";
import type { Column } from "@/core/table/columns";
import { AccountStatusToggle } from "./AccountStatusToggle";
import type { AccountRow } from "./account-row";
import { SignedAmount } from "./cells";

export type AccountColumn = Column<AccountRow>;

/**
 * `accountOf` chooses whose name is shown, so the same code serves the row itself and an account
 * above it. Callers spread the result last, so a property set in both places takes its value from
 * here.
 */
const nameColumn = (accountOf: (row: AccountRow) => AccountRef, missing: string, className: string) => ({
  truncate: true,
  sortAs: "text" as const,
  value: (row: AccountRow) => accountOf(row).username || missing,
  // Sorts by the bare name, so the `missing` text has no part in the order.
  sortBy: (row: AccountRow) => accountOf(row).username,
  cell: (row: AccountRow) => (
    <AccountLink account={accountOf(row)} className={`uppercase! ${className}`}>
      {accountOf(row).username || missing}
    </AccountLink>
  ),
});

/**
 * `key` has two uses: it identifies the column and tells `accountAt` which level of the row's
 * chain to read.
 */
export const uplineColumn = ({ key, word, viewers }: Level, missing: string): AccountColumn => ({
  key,
  title: word,
  roles: viewers,
  width: 72,
  joins: UPLINE_JOINS[key],
  ...nameColumn((row) => accountAt(row, key), missing, "text-muted"),
});

export const ownNameColumn = (title: string, missing: string): AccountColumn => ({
  key: "user",
  title,
  width: 96,
  ...nameColumn((row) => row, missing, "font-semibold"),
});

export type AmountField =
  "profitLoss" | "netProfitLoss" | "commission" | "netCommission" | "credit" | "balance";

export const moneyColumn = (key: string, title: string, field: AmountField): AccountColumn =>
  amountColumn({
    key,
    title,
    width: 72,
    amount: (row) => row[field],
    missing: "-",
    // A missing amount sorts as 0, between losses and gains, though its cell shows a dash.
    sortBy: (row) => row[field] ?? 0,
  });

/**
 * `width` and `cell` must follow the spread to replace those of `moneyColumn`; the sorting is
 * kept.
 */
export const signedColumn = (key: string, title: string, field: AmountField): AccountColumn => ({
  ...moneyColumn(key, title, field),
  // Wide enough for a lakh: a column that grows while the list scrolls lays out every row again.
  width: 88,
  cell: (row) => <SignedAmount amount={row[field]} />,
});

export const createdColumn = (pattern: string, missing: string): AccountColumn => ({
  key: "createdDate",
  title: "Created",
  width: 92,
  joins: 4,
  align: "center",
  // Sorts by the time and not by the shown text, where "02/01/25" would come before "31/12/24".
  sortBy: ({ createdAt }) => createdAt ?? 0,
  cell: ({ createdAt }) => <span className="text-muted">{formatTime(createdAt, pattern) || missing}</span>,
});

export const SWITCH_COLUMNS: readonly AccountColumn[] = [
  {
    key: "status",
    title: "Status",
    width: 96,
    align: "center",
    cell: (row) => <AccountStatusToggle account={row} flag="STATUS" />,
  },
  {
    key: "only_sq",
    title: "Close Only",
    width: 80,
    align: "center",
    cell: (row) => <AccountStatusToggle account={row} flag="ONLY_SQ" />,
  },
];
