import { CircleCheck, CircleX, Clock, ShieldAlert, Target } from "lucide-react";
import { useReloadOnDownlineEvent } from "@/core/channel/useReloadOnEvent";
import { pastSevenDays } from "@/core/format/periods";
import { useSession } from "@/core/session/session";
import { useSignal } from "@/core/signals";
import type { Column } from "@/core/table/columns";
import { ListSearch } from "@/core/table/ListSearch";
import { useList } from "@/core/table/useList";
import type { SummaryFigure } from "@/core/ui/page/SummaryCards";
import { NO_ORDERS, type OrderBook, PENDING_COLUMNS, type PendingOrder, readOrderBook } from "@/portfolio";
import { PendingLivePrice } from "../../pending/columns";
import { actionColumn, withoutActions } from "../../RowAction";
import { CANCEL_IN_TABLE } from "../../row-actions";
import { ClientRecordsPage } from "../ClientRecordsPage";
import { type ClientRecordsSource, useClientRecords } from "../useClientRecords";
import { ClientOrderCard } from "./ClientOrderCard";

const SOURCE: ClientRecordsSource<"load_pending", OrderBook> = {
  operation: "load_pending",
  read: readOrderBook,
  defaultPeriod: pastSevenDays,
  directoryFollows: "endDate",
};

const TEXTS = {
  title: "PENDING",
  list: "Pending orders",
  sheetTitle: "Filter Pendings",
  empty: "No pendings found for this period",
};

/** What differs from the client's own table. */
const CHANGED: Record<string, Partial<Column<PendingOrder>>> = {
  livePrice: { cell: (order) => (order.state === "open" ? <PendingLivePrice order={order} /> : "--") },
};
const VIEW_ONLY_COLUMNS = withoutActions(PENDING_COLUMNS).map((column) => ({
  ...column,
  ...CHANGED[column.key],
}));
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
  useReloadOnDownlineEvent(records.reload, records.lists);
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
