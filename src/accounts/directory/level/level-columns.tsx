/*
 * Puts together the table columns for the list of one level. `levelColumns` surrounds a middle
 * part, which differs between clients and the other levels, with columns that all lists share.
 * `open` is passed down into the cells, which call it with a dialog kind and their row.
 */
import { type Level, levelsAbove } from "@/core/accounts/levels";
import { text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { passwordMark, percentText } from "../account-row";
import { EditableValue, EditButton, SharingValue } from "../cells";
import {
  type AccountColumn,
  createdColumn,
  moneyColumn,
  ownNameColumn,
  SWITCH_COLUMNS,
  signedColumn,
  uplineColumn,
} from "../columns";
import { ClientToolsMenu } from "./ClientToolsMenu";
import { LISTS } from "./lists";
import type { OpenDialog } from "./useListDialogs";

/**
 * Shared by two columns with different fields: `sharing` for staff and `brokerSharing` for
 * clients. A table holds just one of them, so the key stays unique.
 */
const SHARING = { key: "sharing", title: "Sharing", width: 64, align: "right" } as const;

const staffColumns = (open: OpenDialog): AccountColumn[] => [
  {
    ...SHARING,
    sortBy: ({ sharing }) => sharing ?? 0,
    cell: (row) => <SharingValue account={row} onEdit={() => open("sharing", row)} />,
  },
  {
    key: "tpassword",
    title: "TPassword",
    width: 80,
    joins: 3,
    align: "center",
    // The flag becomes 0 or 1, so ascending order puts accounts without a transaction password
    // first.
    sortBy: ({ hasTransactionPassword }) => Number(hasTransactionPassword),
    cell: (row) => <span className="text-muted">{passwordMark(row)}</span>,
  },
];

function clientColumns(open: OpenDialog): AccountColumn[] {
  const ledgerColumn = (key: string, title: string, field: "credit" | "balance"): AccountColumn => ({
    ...moneyColumn(key, title, field),
    // The field name picks its sort value: `credit` reads `creditOrder`, and `balance` reads
    // `balanceOrder`.
    sortBy: (row) => row[`${field}Order`],
    cell: (row) => (
      <EditableValue hint="Click to Edit Ledger/Balance" onEdit={() => open("ledger", row)}>
        {text(row[field] ?? 0)}
      </EditableValue>
    ),
  });
  return [
    {
      ...SHARING,
      roles: [UserRole.broker],
      sortBy: ({ brokerSharing }) => brokerSharing,
      cell: ({ brokerSharing }) => <span className="text-muted">{percentText(brokerSharing)}</span>,
    },
    ledgerColumn("deposit", "Deposit", "credit"),
    { ...ledgerColumn("current", "Current", "balance"), joins: 3 },
  ];
}

/**
 * The cells hold on to `open`, so a caller that memoizes the result has to list it as a
 * dependency.
 */
export function levelColumns(level: Level, viewOnly: boolean, open: OpenDialog): AccountColumn[] {
  const isClient = level.key === "user";
  const actions: AccountColumn = {
    key: "actions",
    title: "Action",
    width: isClient ? 96 : 72,
    align: "center",
    actions: true,
    cell: (row) => (
      <span className="flex items-center justify-center gap-0.5">
        <EditButton account={row} />
        {isClient && <ClientToolsMenu account={row} open={open} />}
      </span>
    ),
  };
  // A view-only login loses the whole actions column, and with it the tools menu of clients.
  return [
    ...levelsAbove(level).map((upline) => uplineColumn(upline, "-")),
    ownNameColumn(LISTS[level.key].nameTitle, "-"),
    ...(isClient ? clientColumns(open) : staffColumns(open)),
    signedColumn("balance", "Balance", "profitLoss"),
    createdColumn("DD/MM/YY • HH:mm", "-"),
    ...SWITCH_COLUMNS,
    ...(viewOnly ? [] : [actions]),
  ];
}
