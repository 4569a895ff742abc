import { LEVEL, levelsAbove } from "@/core/accounts/levels";
import { EditButton } from "../cells";
import {
  type AccountColumn,
  amountColumn,
  createdColumn,
  ownNameColumn,
  SWITCH_COLUMNS,
  signedColumn,
  uplineColumn,
} from "../columns";

/** So narrow that the owner sees all fifteen columns at 1440 px with the side panel open. */
const WIDTHS: Readonly<Record<string, number>> = {
  admin: 64,
  super: 56,
  master: 64,
  broker: 64,
  user: 96,
  credit: 88,
  current: 88,
  balance: 80,
  net_balance: 80,
  commission: 68,
  net_commission: 68,
  createdDate: 92,
  status: 100,
  only_sq: 84,
  actions: 64,
};

/** The column chooser names a column by its key: "createdDate" reads "Created Date". */
const listed = (column: AccountColumn): AccountColumn => ({
  ...column,
  width: WIDTHS[column.key],
  label: column.key.replace(/[A-Z]/g, " $&").replace(/^./, (first) => first.toUpperCase()),
});

export const VIEW_ONLY_COLUMNS: readonly AccountColumn[] = [
  ...levelsAbove(LEVEL.user).map((level) => uplineColumn(level, "—")),
  ownNameColumn("User", "—"),
  amountColumn("credit", "Credit", "credit"),
  amountColumn("current", "Current", "balance"),
  signedColumn("balance", "Balance", "profitLoss"),
  signedColumn("net_balance", "Net Bal", "netProfitLoss"),
  amountColumn("commission", "Comm", "commission"),
  amountColumn("net_commission", "Net C", "netCommission"),
  createdColumn("DD/MM/YY HH:mm", "—"),
  ...SWITCH_COLUMNS,
].map(listed);

export const COLUMNS: readonly AccountColumn[] = [
  ...VIEW_ONLY_COLUMNS,
  listed({
    key: "actions",
    title: "EDIT",
    align: "center",
    actions: true,
    cell: (row) => <EditButton account={row} />,
  }),
];
