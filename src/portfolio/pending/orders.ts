import type { AnswerOf } from "@/core/api/contract";
import type { OrderFields } from "@/core/api/records";
import { dateText } from "@/core/format/periods";
import { type PlacedOrder, readPlacedOrder } from "@/core/placed-order";
import { firstOf, num, records, text } from "@/core/read";
import { type Deal, readDeal } from "../records";

/** "cancel" covers rejected orders too. */
export type OrderState = "open" | "done" | "cancel";

/** A limit or stop-loss order, waiting for its price or finished. */
export interface PendingOrder extends Deal {
  /** A second name of the symbol, which searches prefer. */
  searchName: string;
  kind: "limit" | "stop";
  /** The limit price, or the trigger price of a stop loss. */
  price: number;
  state: OrderState;
  /** The backend's number for the state, which tells a cancelled order (2) from a rejected one. */
  status: number;
  /** The backend's text about the execution, cancellation or rejection. */
  message: string;
  cancelledAt: string;
  /** A date and time, or a relative text such as "2 hours ago". */
  executedAt: string;
  /** What a modification starts from. Lists show an unknown side as a sell; here it stays unknown, so nothing is sent. */
  placed: PlacedOrder;
}

const STATES: readonly OrderState[] = ["open", "done"];

export function readPendingOrder(row: OrderFields, index = 0): PendingOrder {
  const placed = readPlacedOrder(row);
  return {
    ...readDeal(row, firstOf(row, "id") ?? `#${index}`),
    searchName: text(firstOf(row, "symbol_name", "symbol")),
    kind: placed.kind,
    qty: placed.qty,
    price: placed.price,
    state: STATES[num(row.status, -1)] ?? "cancel",
    status: num(row.status, -1),
    message: text(row.msg),
    cancelledAt: text(row.date_cancel),
    executedAt: text(row.time_buy),
    placed,
  };
}

const DATE_TIME = "DD-MM-YYYY HH:mm:ss";
export const createdText = ({ createdAt }: PendingOrder): string => dateText(createdAt, DATE_TIME);

export const cancelledText = (order: PendingOrder): string =>
  dateText(order.cancelledAt, DATE_TIME) || createdText(order);

/** A relative text would go stale on screen, so the creation time replaces it. */
export function executedText(order: PendingOrder): string {
  const { executedAt } = order;
  if (!executedAt || /day|ago|hour|min|sec/i.test(executedAt)) return createdText(order);
  return dateText(executedAt, DATE_TIME) || executedAt;
}

/** The response of `load_pending`. The counts are the backend's, not derived from the list. */
export interface OrderBook {
  orders: readonly PendingOrder[];
  total: number;
  limit: number;
  stop: number;
  counts: Record<OrderState, number>;
}

export const readOrderBook = (answer: AnswerOf<"load_pending">): OrderBook => ({
  orders: records(answer.pending).map(readPendingOrder),
  total: num(answer.total_pending),
  limit: num(answer.totallimit),
  stop: num(answer.totalstopLoss),
  counts: {
    open: num(answer.total_pending_active),
    done: num(answer.total_success),
    cancel: num(answer.total_cancel),
  },
});

export const NO_ORDERS = readOrderBook({});
