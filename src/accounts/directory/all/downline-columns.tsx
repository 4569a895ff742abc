/*
 * Builds two column sets for a table that mixes the levels: one without an edit column and one
 * that adds it at the end. Shared builders make the columns, and `listed` then replaces each label
 * with words made from the key.
 */
import { LEVEL, levelsAbove } from "@/core/accounts/levels";
import { EditButton } from "../cells";
import {
  type AccountColumn,
  createdColumn,
  moneyColumn,
  ownNameColumn,
  SWITCH_COLUMNS,
  signedColumn,
  uplineColumn,
} from "../columns";

/** The column chooser names a column by its key: "createdDate" reads "Created Date". */
const listed = (column: AccountColumn): AccountColumn => ({
  ...column,
  label: column.key.replace(/[A-Z]/g, " $&").replace(/^./, (first) => first.toUpperCase()),
});

/**
 * Keys do not follow the field names: `current` shows `balance`, while `balance` shows
 * `profitLoss`.
 */
export const VIEW_ONLY_COLUMNS: readonly AccountColumn[] = [
  ...levelsAbove(LEVEL.user).map((level) => uplineColumn(level, "—")),
  ownNameColumn("User", "—"),
  moneyColumn("credit", "Credit", "credit"),
  { ...moneyColumn("current", "Current", "balance"), joins: 3 },
  signedColumn("balance", "Balance", "profitLoss"),
  { ...signedColumn("net_balance", "Net Bal", "netProfitLoss"), joins: 2 },
  moneyColumn("commission", "Comm", "commission"),
  { ...moneyColumn("net_commission", "Net C", "netCommission"), joins: 1 },
  createdColumn("DD/MM/YY HH:mm", "—"),
  ...SWITCH_COLUMNS,
].map(listed);

/**
 * The spread columns have their labels already, so only the added one goes through `listed`.
 */
export const COLUMNS: readonly AccountColumn[] = [
  ...VIEW_ONLY_COLUMNS,
  listed({
    key: "actions",
    title: "EDIT",
    width: 64,
    align: "center",
    actions: true,
    cell: (row) => <EditButton account={row} />,
  }),
];
