/*
 * Defines the desktop table's columns for pending orders: what each cell shows, what it sorts by
 * and how wide it is. Plain columns give a value only, while those that need colour, a live price
 * or a button add a cell. The cancel column leads to the same hook as the phone card, with texts
 * of its own.
 */
import { LivePrice } from "@/core/live/LivePrice";
import { kindText } from "@/core/placed-order";
import { text } from "@/core/read";
import type { Column } from "@/core/table/columns";
import { Button } from "@/core/ui/controls/Button";
import { cx } from "@/core/ui/cx";
import { dateTimeColumn, inSideColour, quantityColumn, symbolColumn } from "../columns";
import type { PendingOrder } from "./orders";
import { ROW_TEXTS, useCancelOrder } from "./useCancelOrder";

const DATE_TIME = "YYYY-MM-DD HH:mm:ss";

/** The backend's message about a finished order. */
export const outcomeColumn = (empty: string): Column<PendingOrder> => ({
  key: "trigger",
  title: "Trigger",
  // Room for the price of an execution and for the whole reason of a cancellation, on two lines.
  width: 132,
  // The text is the value, but rows sort by the status number, so executed orders (1) and
  // cancelled ones (2) form groups instead of mixing alphabetically.
  value: ({ message }) => message,
  sortBy: ({ status }) => status,
  // An open order shows the placeholder even if it carries a message. For finished orders the text
  // is cut after two lines, so the title attribute keeps all of it within reach.
  cell: ({ state, message }) =>
    state === "open" ? (
      empty
    ) : (
      <span
        title={message}
        className={cx(
          "line-clamp-2 whitespace-normal text-xs leading-4",
          state === "done" ? "text-brand" : "text-sell",
        )}
      >
        {message || empty}
      </span>
    ),
});

/**
 * A component and not inline markup, because the hook needs a place of its own in each row.
 */
function CancelButton({ order }: { order: PendingOrder }) {
  // The third result is left out, so the button reads "LOADING..." during any change of this
  // order, not just its cancellation.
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

/**
 * A shared object that the list above holds uncopied; view-only sessions lose the column by a
 * comparison of references, which a spread copy would escape.
 */
export const CANCEL: Column<PendingOrder> = {
  key: "actionCancel",
  title: "Action Cancel",
  width: 88,
  align: "center",
  actions: true,
  cell: (order) => <CancelButton order={order} />,
};

/** The keys are stored in the column choice: do not rename them. */
export const PENDING_COLUMNS: readonly Column<PendingOrder>[] = [
  { ...symbolColumn("DD MMM YYYY"), width: 120 },
  { ...inSideColour(quantityColumn("B/S-Qty")), label: "B/S - Qty", width: 68 },
  {
    key: "variety",
    title: "Variety",
    width: 84,
    joins: 3,
    align: "center",
    value: kindText,
    cell: (order) => (
      <span className={cx("font-semibold", order.kind === "stop" ? "text-sell" : "text-brand")}>
        {kindText(order)}
      </span>
    ),
  },
  { key: "price", title: "Price", width: 72, align: "right", value: ({ price }) => text(price) },
  {
    key: "livePrice",
    title: "Live Price",
    width: 80,
    joins: 2,
    align: "right",
    // A finished order no longer waits for a price, so no live price is mounted for it.
    cell: (order) =>
      order.state === "open" ? <LivePrice symbolId={order.symbolId} side={order.side} flash="text" /> : "--",
  },
  outcomeColumn("--"),
  {
    ...dateTimeColumn({ key: "time", title: "Time", time: ({ createdAt }) => createdAt, pattern: DATE_TIME }),
    joins: 5,
  },
  {
    ...dateTimeColumn({
      key: "cancelTime",
      title: "Cancel Time",
      // Taken as it is, without the fallback to the creation time that cancelledText has on the
      // card.
      time: ({ cancelledAt }) => cancelledAt,
      pattern: DATE_TIME,
      className: "text-sell",
    }),
    joins: 4,
  },
  CANCEL,
];
