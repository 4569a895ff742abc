/*
 * Builds the columns of the table that lists pending orders of downline accounts. Most entries
 * come from shared column builders; where one is spread into a new object, the properties written
 * after the spread win, so their order matters. The two small components draw the kind and live
 * price cells, and the search function yields the texts by which an order can be found.
 */
import { LivePrice } from "@/core/live/LivePrice";
import type { Column } from "@/core/table/columns";
import { Badge } from "@/core/ui/display/Badge";
import { dateTimeColumn, outcomeColumn, type PendingOrder, quantityColumn } from "@/portfolio";
import { levelColumns, levelNames, namedById, staffSymbolColumn } from "../frame/columns";
import { actionColumn } from "../RowAction";
import { CANCEL_IN_TABLE } from "../row-actions";

/**
 * Only "stop" gets the SL badge; any other kind falls through to LIMIT.
 */
export const KindBadge = ({ order: { kind } }: { order: PendingOrder }) =>
  kind === "stop" ? <Badge tone="sell">SL</Badge> : <Badge tone="brand">LIMIT</Badge>;

/**
 * LivePrice is mounted only while the order is open, so a finished order shows a fixed dash
 * instead of a moving price.
 */
export const PendingLivePrice = ({ order: { state, symbolId, side } }: { order: PendingOrder }) =>
  state === "open" ? (
    <LivePrice symbolId={symbolId} price={side === "buy" ? "Bid" : "Ask"} flash="trend" />
  ) : (
    "—"
  );

const DATE_TIME = "DD-MM HH:mm:ss";

/** The keys are stored in the column choice: do not rename them. */
export const STAFF_PENDING_COLUMNS: readonly Column<PendingOrder>[] = [
  ...levelColumns(({ nameField }) => ({ key: nameField })),
  staffSymbolColumn("DD MMM"),
  { ...quantityColumn("B/S-Qty"), label: "B/S - Qty", width: 60 },
  {
    key: "variety",
    title: "Variety",
    width: 60,
    joins: 3,
    align: "center",
    // The value stays the raw kind, such as "stop", while the cell draws the badge SL for it.
    value: ({ kind }) => kind,
    cell: (order) => <KindBadge order={order} />,
  },
  { key: "price", title: "Price", width: 68, align: "right", value: ({ price }) => price },
  {
    key: "livePrice",
    title: "Live",
    label: "Live Price",
    width: 68,
    joins: 2,
    align: "right",
    cell: (order) => <PendingLivePrice order={order} />,
  },
  { ...outcomeColumn("—"), title: "Trigger / Info", label: "Trigger" },
  dateTimeColumn({ key: "time", title: "Time", time: ({ createdAt }) => createdAt, pattern: DATE_TIME }),
  {
    ...dateTimeColumn({
      key: "cancelTime",
      title: "Cancel Time",
      time: ({ cancelledAt }) => cancelledAt,
      pattern: DATE_TIME,
      className: "text-sell",
      empty: "—",
    }),
    joins: 4,
  },
  { ...actionColumn("actionCancel", "Action", CANCEL_IN_TABLE), label: "Action Cancel" },
  // Part of the stored choice, but no role has a column for it.
  { key: "actionDelete", title: "Action Delete", roles: [] },
];

export const searchOrder = (order: PendingOrder) => [order.searchName, ...levelNames(namedById(order))];
