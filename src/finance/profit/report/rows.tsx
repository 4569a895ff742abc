import { formatAmount } from "@/core/format/signs";
import type { Column } from "@/core/table/columns";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { signTone, TONE_TEXT } from "@/core/ui/tones";
import type { UserReportRow } from "./user-report";

export interface PlacedRow extends UserReportRow {
  /** Its place in the shown order, from 1. */
  place: number;
}

const Profit = ({ amount }: { amount: number }) => (
  <span className={`font-semibold ${TONE_TEXT[signTone(amount)]}`}>
    {formatAmount(amount, { sign: "plusAboveZero" })}
  </span>
);

const Status = ({ isActive }: UserReportRow) => (
  <Badge tone={isActive ? "buy" : "sell"}>{isActive ? "Active" : "Inactive"}</Badge>
);

const nameOf = ({ username }: UserReportRow) => username.toUpperCase() || "N/A";

type AmountField = "depositTotal" | "depositCurrent" | "profit" | "netProfit" | "commission";

const amountColumn = (field: AmountField, title: string, isProfit = false): Column<PlacedRow> => ({
  key: field,
  title,
  width: 96,
  align: "right",
  cell: ({ [field]: amount }) => {
    if (amount === undefined) return "-";
    return isProfit ? <Profit amount={amount} /> : formatAmount(amount);
  },
});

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
    width: 120,
    truncate: true,
    cell: (row) => (
      <b title={row.username} className="font-semibold">
        {nameOf(row)}
      </b>
    ),
  },
  amountColumn("depositTotal", "Deposit"),
  amountColumn("depositCurrent", "Current"),
  amountColumn("profit", "P&L", true),
  amountColumn("netProfit", "Net P&L", true),
  amountColumn("commission", "Commission"),
  { key: "status", title: "Status", width: 88, align: "center", cell: (row) => <Status {...row} /> },
];

export function UserReportCard({ row }: { row: PlacedRow }) {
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
          { label: "P&L", value: <Profit amount={profit} /> },
          { label: "Commission", value: formatAmount(commission) },
        ]}
      />
    </div>
  );
}
