import { Clock } from "lucide-react";
import { useLoad } from "@/core/api/useLoad";
import { grouped } from "@/core/format/numbers";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { CardFields } from "@/core/ui/display/CardFields";
import { SideBadge } from "@/core/ui/display/SideBadge";
import { readTradeLog, type TradeLogEntry, timestampOf } from "./entries";
import { LogTab } from "./LogTab";

const TEXTS = {
  heading: "Terminal Trade Execution Ledger",
  status: "LIVE TRANSACTION STREAM",
  loading: "Querying Market Logs...",
  empty: "No Active Trade Target Linked",
  emptyDetail:
    "This profile account node currently contains no recorded transaction logs or execution history statements inside the database registry.",
  refused: "Failed to load trade logs",
  network: "Network error: Could not fetch operational trade metadata",
};

const sideClass = ({ isBuy }: TradeLogEntry) => (isBuy ? "text-buy" : "text-sell");

const Message = ({ entry, className }: { entry: TradeLogEntry; className?: string }) => (
  <span title={entry.message} className={cx(sideClass(entry), className)}>
    {entry.message}
  </span>
);

const COLUMNS: readonly Column<TradeLogEntry>[] = [
  { key: "time", title: "Timestamp", width: 170, cell: timestampOf },
  { key: "symbol", title: "Script", width: 150, align: "center", cell: ({ symbol }) => symbol },
  {
    key: "side",
    title: "Type",
    width: 56,
    cell: (entry) => <b className={sideClass(entry)}>{entry.isBuy ? "Buy" : "Sell"}</b>,
  },
  { key: "qty", title: "Qty", width: 72, align: "right", cell: ({ qty }) => qty },
  { key: "rate", title: "Price", width: 88, align: "right", cell: ({ rate }) => String(rate) },
  {
    key: "message",
    title: "Message",
    width: 260,
    truncate: true,
    cell: (entry) => <Message entry={entry} />,
  },
];

const TradeLogTabCard = (entry: TradeLogEntry) => (
  <div className="space-y-2">
    <div className="flex items-center justify-between gap-2">
      <b className="truncate text-sm">{entry.symbol}</b>
      <SideBadge buy={entry.isBuy} />
    </div>
    <CardFields
      perRow={2}
      fields={[
        { label: "Qty", value: entry.qty },
        { label: "Rate", value: grouped(entry.rate, 2, 3) },
      ]}
    />
    <div className="flex items-center justify-between gap-2 text-2xs">
      <span className="flex shrink-0 items-center gap-1 text-muted">
        <Clock aria-hidden="true" className="size-3" />
        {timestampOf(entry)}
      </span>
      <Message entry={entry} className="max-w-37.5 truncate" />
    </div>
  </div>
);

/** Every order event of an account. */
export default function TradeLogPanel({ user_id }: { user_id: string }) {
  const load = useLoad(
    "trade_logs",
    { user_id, logs_type: "trade" },
    { read: readTradeLog, when: user_id !== "", texts: TEXTS },
  );
  return <LogTab texts={TEXTS} load={load} columns={COLUMNS} card={TradeLogTabCard} />;
}
