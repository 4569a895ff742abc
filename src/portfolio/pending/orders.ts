import type { ApiAnswer } from "@/core/api/client";
import type { SymbolId } from "@/core/channel/quotes";
import { dateText } from "@/core/format/periods";
import { num, text } from "@/core/read";
import { type Entry, readEntries } from "../records";

/** An order that waits for its price, or what became of it. `buy_sell` is its side and `type` the segment. */
export interface PendingOrder extends Entry {
  symbol_id: SymbolId;
}

export type OrderState = "open" | "done" | "cancel";

/** Anything but waiting and executed is cancelled or rejected. */
export const stateOf = ({ status }: PendingOrder): OrderState =>
  (({ 0: "open", 1: "done" }) as const)[num(status, 2)] ?? "cancel";

export const isStop = ({ limit_sl }: PendingOrder): boolean => num(limit_sl) === 1;

export const kindText = (order: PendingOrder): string => (isStop(order) ? "STOP LOSS" : "LIMIT");

const MOMENT = "DD-MM-YYYY HH:mm:ss";
export const createdText = ({ date_created }: PendingOrder): string => dateText(date_created, MOMENT);

export const cancelledText = (order: PendingOrder): string =>
  dateText(order.date_cancel, MOMENT) || createdText(order);

/** When an order was executed. The backend may only say how long ago that was when it answered. */
export function executedText(order: PendingOrder): string {
  const moment = text(order.time_buy);
  if (!moment || /day|ago|hour|min|sec/i.test(moment)) return createdText(order);
  return dateText(moment, MOMENT) || moment;
}

/** The orders of a period, with the backend's own counts of them. */
export interface OrderBook {
  orders: readonly PendingOrder[];
  total: number;
  limit: number;
  stop: number;
  counts: Record<OrderState, number>;
}

export const readOrderBook = (answer: ApiAnswer): OrderBook => ({
  orders: readEntries<PendingOrder>(answer.pending),
  total: num(answer.total_pending),
  limit: num(answer.totallimit),
  stop: num(answer.totalstopLoss),
  counts: {
    open: num(answer.total_pending_active),
    done: num(answer.total_success),
    cancel: num(answer.total_cancel),
  },
});
