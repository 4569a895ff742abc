/*
 * Defines how a client of the user report looks as a table row and as a card, and by what the list
 * can be sorted. Table and card share the name, the status badge and the profit style, so a change
 * to one of these shows in both. They differ on a missing figure: the table is given "-" for it,
 * while the card puts 0. Sorting also counts it as 0, which places it between losses and gains.
 */
import { type AmountRule, formatAmount } from "@/core/format/numbers";
import { amountColumn } from "@/core/table/amount-column";
import type { Column } from "@/core/table/columns";
import { AmountText } from "@/core/ui/display/AmountText";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { signTone } from "@/core/ui/tones";
import type { UserReportRow } from "./user-report";

export interface PlacedRow extends UserReportRow {
  /** Its place in the shown order, from 1. */
  place: number;
}

/**
 * Spread into the table's profit columns and into the card's `AmountText`, so its keys must be
 * valid for both.
 */
const PROFIT: { rule: AmountRule; className: string } = {
  rule: { sign: "plusAboveZero", tone: signTone },
  className: "font-semibold",
};

const Status = ({ isActive }: UserReportRow) => (
  <Badge tone={isActive ? "buy" : "sell"}>{isActive ? "Active" : "Inactive"}</Badge>
);

/**
 * Capitals are for display; sorting and searching use the username as received. An empty name
 * shows as "N/A".
 */
const nameOf = ({ username }: UserReportRow) => username.toUpperCase() || "N/A";

/**
 * Spread first in each amount column, so a column can override the width or the missing text by
 * naming it after the spread.
 */
const AMOUNT = { width: 80, missing: "-" };

/** The columns that the list can be sorted by, with their names in the sort menu. */
export const SORTS = [
  { key: "username", title: "Name", sortAs: "text", sortBy: (row) => row.username },
  { key: "profit", title: "P&L", sortBy: (row) => row.profit ?? 0 },
  { key: "deposit", title: "Deposit", sortBy: (row) => row.depositTotal ?? 0 },
  { key: "commission", title: "Commission", sortBy: (row) => row.commission ?? 0 },
] satisfies Column<UserReportRow>[];

export const COLUMNS: readonly Column<PlacedRow>[] = [
  { key: "place", title: "#", width: 48, cell: ({ place }) => <span className="text-muted">{place}</span> },
  {
    key: "name",
    title: "Username",
    width: 96,
    truncate: true,
    value: nameOf,
    sortBy: false,
    // The column is narrow and cuts long names, so the tooltip carries the full one, in the
    // letters received.
    cell: (row) => (
      <b title={row.username} className="font-semibold">
        {nameOf(row)}
      </b>
    ),
  },
  amountColumn({
    ...AMOUNT,
    key: "depositTotal",
    title: "Deposit",
    amount: ({ depositTotal }) => depositTotal,
  }),
  amountColumn({
    ...AMOUNT,
    key: "depositCurrent",
    title: "Current",
    joins: 1,
    amount: ({ depositCurrent }) => depositCurrent,
  }),
  amountColumn({ ...AMOUNT, ...PROFIT, key: "profit", title: "P&L", amount: ({ profit }) => profit }),
  amountColumn({
    ...AMOUNT,
    ...PROFIT,
    key: "netProfit",
    title: "Net P&L",
    joins: 2,
    // The net result appears in the table alone; the card has no field for it.
    amount: ({ netProfit }) => netProfit,
  }),
  amountColumn({ ...AMOUNT, key: "commission", title: "Commission", amount: ({ commission }) => commission }),
  { key: "status", title: "Status", width: 88, align: "center", cell: (row) => <Status {...row} /> },
];

export function UserReportCard({ row }: { row: PlacedRow }) {
  // These defaults replace undefined only, so a received 0 and a missing figure look the same on
  // the card.
  const { place, id, depositTotal = 0, depositCurrent = 0, profit = 0, commission = 0 } = row;
  return (
    <div className="grid grid-cols-1 gap-2.5">
      <div className="flex items-center gap-2 text-xs">
        <span className="text-muted">#{place}</span>
        <span className="mr-auto truncate font-semibold text-sm">{nameOf(row)}</span>
        <span className="shrink-0 text-muted">ID: {id}</span>
        <Status {...row} />
      </div>
      <CardFields
        perRow={2}
        fields={[
          { label: "Total Deposit", value: formatAmount(depositTotal) },
          { label: "Current Deposit", value: formatAmount(depositCurrent) },
          { label: "P&L", value: <AmountText amount={profit} {...PROFIT} /> },
          { label: "Commission", value: formatAmount(commission) },
        ]}
      />
    </div>
  );
}
