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

/** The column chooser names a column by its key: "createdDate" reads "Created Date". */
const withLabel = (column: AccountColumn): AccountColumn => ({
  ...column,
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
].map(withLabel);

export const COLUMNS: readonly AccountColumn[] = [
  ...VIEW_ONLY_COLUMNS,
  withLabel({
    key: "actions",
    title: "EDIT",
    width: 68,
    align: "center",
    actions: true,
    cell: (row) => <EditButton account={row} />,
  }),
];
