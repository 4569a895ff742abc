/** The columns that the per-level lists and the all-levels screen share. */
import { AccountLink } from "@/core/accounts/AccountLink";
import { type AccountRef, accountAt } from "@/core/accounts/chain";
import type { Level } from "@/core/accounts/levels";
import { formatTime } from "@/core/format/dates";
import type { Column } from "@/core/table/columns";
import { AccountStatusToggle } from "./AccountStatusToggle";
import type { AccountRow } from "./account-row";
import { moneyText, SignedAmount } from "./cells";

export type AccountColumn = Column<AccountRow>;

const nameColumn = (accountOf: (row: AccountRow) => AccountRef, missing: string, className: string) => ({
  truncate: true,
  sortAs: "text" as const,
  sortBy: (row: AccountRow) => accountOf(row).username,
  cell: (row: AccountRow) => (
    <AccountLink account={accountOf(row)} className={`uppercase! ${className}`}>
      {accountOf(row).username || missing}
    </AccountLink>
  ),
});

export const uplineColumn = ({ key, word, viewers }: Level, missing: string): AccountColumn => ({
  key,
  title: word,
  roles: viewers,
  width: key === "admin" || key === "super" ? 80 : 88,
  ...nameColumn((row) => accountAt(row, key), missing, "text-muted"),
});

export const ownNameColumn = (title: string, missing: string): AccountColumn => ({
  key: "user",
  title,
  width: 112,
  ...nameColumn((row) => row, missing, "font-semibold"),
});

export type AmountField =
  "profitLoss" | "netProfitLoss" | "commission" | "netCommission" | "credit" | "balance";

export const amountColumn = (key: string, title: string, field: AmountField): AccountColumn => ({
  key,
  title,
  width: 92,
  align: "right",
  sortBy: (row) => row[field] ?? 0,
  cell: (row) => moneyText(row[field]),
});

export const signedColumn = (key: string, title: string, field: AmountField): AccountColumn => ({
  ...amountColumn(key, title, field),
  // Wide enough for a lakh: a column that grows while the list scrolls lays out every row again.
  width: 104,
  cell: (row) => <SignedAmount amount={row[field]} />,
});

export const createdColumn = (pattern: string, missing: string): AccountColumn => ({
  key: "createdDate",
  title: "Created",
  width: 120,
  align: "center",
  sortBy: ({ createdAt }) => createdAt ?? 0,
  cell: ({ createdAt }) => <span className="text-muted">{formatTime(createdAt, pattern) || missing}</span>,
});

export const SWITCH_COLUMNS: readonly AccountColumn[] = [
  {
    key: "status",
    title: "Status",
    width: 108,
    align: "center",
    cell: (row) => <AccountStatusToggle account={row} flag="STATUS" />,
  },
  {
    key: "only_sq",
    title: "Close Only",
    width: 92,
    align: "center",
    cell: (row) => <AccountStatusToggle account={row} flag="ONLY_SQ" />,
  },
];
