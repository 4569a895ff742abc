import { dateText } from "@/core/format/periods";
import { LivePriceCell } from "@/core/live/LivePrice";
import { num, text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT } from "@/core/ui/tones";
import { sideOf } from "@/core/valuation/positions";
import { MOMENT, quantityColumn, symbolColumn } from "../columns";
import { isStop, kindText, type PendingOrder, stateOf } from "./orders";
import { ROW_TEXTS, useCancelOrder } from "./useCancelOrder";

const momentText = (value: unknown): string => dateText(value, "YYYY-MM-DD HH:mm:ss");
const quantity = quantityColumn("B/S-Qty");

/** What became of an order, in the backend's words. */
function Outcome({ order }: { order: PendingOrder }) {
  const state = stateOf(order);
  if (state === "open") return "--";
  return (
    <span title={text(order.msg)} className={state === "done" ? "text-brand" : "text-sell"}>
      {text(order.msg) || "--"}
    </span>
  );
}

function CancelButton({ order }: { order: PendingOrder }) {
  const [cancel, isBusy] = useCancelOrder(order, ROW_TEXTS);
  return (
    <Button
      size="small"
      variant="danger"
      disabled={stateOf(order) !== "open"}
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

/** The columns of pending orders under the keys by which their choice is stored. */
export const PENDING_COLUMNS: readonly Column<PendingOrder>[] = [
  symbolColumn("DD MMM YYYY"),
  {
    ...quantity,
    label: "B/S - Qty",
    cell: (order) => <span className={TONE_TEXT[sideOf(order.buy_sell)]}>{quantity.cell?.(order)}</span>,
  },
  {
    key: "variety",
    title: "Variety",
    width: 94,
    value: kindText,
    sortBy: ({ limit_sl }) => num(limit_sl),
    cell: (order) => (
      <span className={cx("font-semibold", isStop(order) ? "text-sell" : "text-brand")}>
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
    cell: (order) => (stateOf(order) === "open" ? <LivePriceCell {...order} /> : "--"),
  },
  {
    key: "trigger",
    title: "Trigger",
    width: 130,
    value: ({ msg }) => text(msg),
    sortBy: ({ status }) => num(status),
    cell: (order) => <Outcome order={order} />,
  },
  {
    key: "time",
    title: "Time",
    width: 100,
    value: ({ date_created }) => momentText(date_created),
    cell: ({ date_created }) => <span className={MOMENT}>{momentText(date_created)}</span>,
  },
  {
    key: "cancelTime",
    title: "Cancel Time",
    width: 108,
    value: ({ date_cancel }) => momentText(date_cancel),
    cell: ({ date_cancel }) => {
      const moment = momentText(date_cancel);
      return moment ? <span className={cx(MOMENT, "text-sell")}>{moment}</span> : "--";
    },
  },
  CANCEL,
];
