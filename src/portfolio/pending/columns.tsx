import { dateText } from "@/core/format/periods";
import { LivePrice } from "@/core/live/LivePrice";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT } from "@/core/ui/tones";
import { DATE_TIME_CELL, quantityColumn, symbolColumn } from "../columns";
import { kindText, type PendingOrder } from "./orders";
import { ROW_TEXTS, useCancelOrder } from "./useCancelOrder";

const timeText = (value: string): string => dateText(value, "YYYY-MM-DD HH:mm:ss");
const quantity = quantityColumn("B/S-Qty");

/** The backend's message about a finished order. */
function Outcome({ order }: { order: PendingOrder }) {
  const { state } = order;
  if (state === "open") return "--";
  return (
    <span title={order.message} className={state === "done" ? "text-brand" : "text-sell"}>
      {order.message || "--"}
    </span>
  );
}

function CancelButton({ order }: { order: PendingOrder }) {
  const [cancel, isBusy] = useCancelOrder(order, ROW_TEXTS);
  return (
    <Button
      size="small"
      variant="danger"
      disabled={order.state !== "open"}
      busy={isBusy}
      onClick={() => void cancel()}
    >
      {isBusy ? "LOADING..." : "CANCEL"}
    </Button>
  );
}

export const CANCEL: Column<PendingOrder> = {
  key: "actionCancel",
  title: "Action Cancel",
  width: 118,
  align: "right",
  cell: (order) => <CancelButton order={order} />,
};

/** The keys are stored in the column choice: do not rename them. */
export const PENDING_COLUMNS: readonly Column<PendingOrder>[] = [
  symbolColumn("DD MMM YYYY"),
  {
    ...quantity,
    label: "B/S - Qty",
    cell: (order) => <span className={TONE_TEXT[order.side]}>{quantity.cell?.(order)}</span>,
  },
  {
    key: "variety",
    title: "Variety",
    width: 94,
    value: kindText,
    cell: (order) => (
      <span className={cx("font-semibold", order.kind === "stop" ? "text-sell" : "text-brand")}>
        {kindText(order)}
      </span>
    ),
  },
  { key: "price", title: "Price", width: 88, align: "right", value: ({ price }) => text(price) },
  {
    key: "livePrice",
    title: "Live Price",
    width: 92,
    align: "right",
    cell: (order) =>
      order.state === "open" ? <LivePrice symbolId={order.symbolId} side={order.side} flash="text" /> : "--",
  },
  {
    key: "trigger",
    title: "Trigger",
    width: 130,
    value: ({ message }) => message,
    sortBy: ({ state }) => ["open", "done", "cancel"].indexOf(state),
    cell: (order) => <Outcome order={order} />,
  },
  {
    key: "time",
    title: "Time",
    width: 100,
    value: ({ createdAt }) => timeText(createdAt),
    cell: ({ createdAt }) => <span className={DATE_TIME_CELL}>{timeText(createdAt)}</span>,
  },
  {
    key: "cancelTime",
    title: "Cancel Time",
    width: 108,
    value: ({ cancelledAt }) => timeText(cancelledAt),
    cell: ({ cancelledAt }) => {
      const time = timeText(cancelledAt);
      return time ? <span className={cx(DATE_TIME_CELL, "text-sell")}>{time}</span> : "--";
    },
  },
  CANCEL,
];
