import { CircleCheck, CircleX, Clock, ShieldAlert, Target } from "lucide-react";
import { weekToDate } from "@/core/format/periods";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import { ListSearch } from "@/core/table/ListSearch";
import { useList } from "@/core/table/useList";
import type { SummaryFigure } from "@/core/ui/page/SummaryCards";
import { NO_ORDERS, type OrderBook, PENDING_COLUMNS, type PendingOrder, readOrderBook } from "@/portfolio";
import { actionColumn } from "../../RowAction";
import { CANCEL_IN_TABLE } from "../../row-actions";
import { ClientRecordsPage } from "../ClientRecordsPage";
import { type ClientRecordsSource, useClientRecords } from "../useClientRecords";
import { ClientOrderCard } from "./ClientOrderCard";

const SOURCE: ClientRecordsSource<OrderBook> = {
  flag: "pending",
  operation: "load_pending",
  read: readOrderBook,
  defaultPeriod: weekToDate,
  directoryFollows: "endDate",
};

const TEXTS = {
  title: "PENDING",
  list: "Pending orders",
  sheetTitle: "Filter Pendings",
  empty: "No pendings found for this period",
};

const VIEW_ONLY_COLUMNS = PENDING_COLUMNS.filter(({ key }) => key !== "actionCancel").map((column) =>
  // There is room for the whole reason of a cancellation, on two lines.
  column.key === "trigger"
    ? {
        ...column,
        truncate: false,
        width: 96,
        cell: (order: PendingOrder) => <span className="whitespace-normal">{column.cell?.(order)}</span>,
      }
    : column,
);
const COLUMNS = [
  ...VIEW_ONLY_COLUMNS,
  actionColumn("actionCancel", "Action Cancel", { ...CANCEL_IN_TABLE, busyLabel: "LOADING..." }),
];

const symbolText = ({ symbol }: PendingOrder) => [symbol];

const figuresOf = ({ total, limit, stop, counts }: OrderBook): SummaryFigure[] => [
  { label: "Total Pending", value: total, icon: <Clock /> },
  { label: "Limit", value: limit, icon: <Target /> },
  { label: "Stop Loss", value: stop, icon: <ShieldAlert /> },
  { label: "Executed", value: counts.done, tone: "buy", icon: <CircleCheck /> },
  { label: "Cancelled", value: counts.cancel, tone: "sell", icon: <CircleX /> },
];

/** The limit and stop-loss orders of one client for a period. */
export default function UserWisePending() {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  const records = useClientRecords(SOURCE);
  const book = records.load.data ?? NO_ORDERS;
  const list = useList(book.orders, isViewOnly ? VIEW_ONLY_COLUMNS : COLUMNS, { search: symbolText });
  useSignal("pending_changed", records.load.reload);
  return (
    <ClientRecordsPage
      texts={TEXTS}
      records={records}
      list={list}
      search={<ListSearch list={list} placeholder="Search pendings..." />}
      figures={figuresOf(book)}
      card={(order) => <ClientOrderCard order={order} />}
    />
  );
}
