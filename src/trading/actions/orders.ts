import type { ApiAnswer } from "@/core/api/client";
import { openOrderPanel } from "@/core/entry-points";
import { lastDays } from "@/core/format/periods";
import { type Fields, num, record, records, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { type Side, sideOf } from "@/core/valuation/positions";
import { type Amount, orderQuantity } from "../order/quantity";
import { lookUp, sendOnce } from "./send-once";

export type OrderKind = "market" | "limit" | "stop";
const KINDS: readonly OrderKind[] = ["market", "limit", "stop"];

export interface Order {
  /** The symbol's record. */
  symbol: Fields;
  side: Side;
  kind: OrderKind;
  amount: Amount;
  /** As typed; a market order has none. */
  price: string;
  /** The pending order that this one changes. */
  pending?: Fields;
}

/** In a request `type` is the side and `buy_sell` the kind; in a record they are the segment and the side. */
type OrderRequest = {
  qty_order: string;
  symbol_id: string;
  symbol: string;
  symbol_type: string;
  type: "0" | "1";
  buy_sell: number;
  price: string | undefined;
  pending_edit: "1" | undefined;
  pending_id: unknown;
};

export const orderRequest = ({ symbol, side, kind, amount, price, pending }: Order): OrderRequest => ({
  qty_order: orderQuantity(text(symbol.type), amount),
  symbol_id: text(symbol.symbol_id),
  symbol: text(symbol.symbol_display) || text(symbol.symbol),
  symbol_type: text(symbol.type),
  type: side === "buy" ? "0" : "1",
  buy_sell: KINDS.indexOf(kind),
  price: kind === "market" ? undefined : price,
  pending_edit: pending && "1",
  pending_id: pending?.id,
});

/** The kind of a pending order, whichever field the record names it in. */
export function pendingKindOf({ limit_sl, variety, buy_sell }: Fields): OrderKind {
  if (text(limit_sl) === "0") return "limit";
  return num(limit_sl) === 1 || text(variety) === "STOP LOSS" || num(buy_sell) === 2 ? "stop" : "limit";
}

export const pendingUnits = ({ qty, quantity, qty_order }: Fields): number =>
  num(qty) || num(quantity) || num(qty_order);

export const pendingPrice = ({ rate, price }: Fields): string => text(rate) || text(price);

/** An account's open position in a symbol (null for none) and its recent orders; undefined when not loaded. */
export interface Standing {
  position?: Fields | null;
  orders?: readonly Fields[];
}

/** Open units, below 0 for a sell. */
const netOf = (position: Fields | null): number =>
  position ? num(position.qty) * (sideOf(position.buy_sell) === "buy" ? 1 : -1) : 0;

const areSame = (a: number, b: number): boolean => Math.abs(a - b) < 1e-8;

/** Whether a listed order, pending or executed, matches the one that was sent. Rejected ones do not count. */
const matches = ({ symbol, side, kind, amount, price }: Order, one: Fields): boolean =>
  num(one.status) < 2 &&
  text(one.symbol_id) === text(symbol.symbol_id) &&
  sideOf(one.buy_sell) === side &&
  pendingKindOf(one) === kind &&
  areSame(num(one.price), num(price)) &&
  areSame(num(one.qty), amount.units);

/** Compares the account before and after an order whose response was lost; undefined when that does not settle it. */
export function wasPlaced(order: Order, before: Standing, after: Standing): boolean | undefined {
  const { side, kind, amount, price, pending } = order;
  if (pending) {
    const now = after.orders?.find(({ id }) => text(id) === text(pending.id));
    return now && areSame(num(now.price), num(price));
  }
  if (kind === "market") {
    if (before.position === undefined || after.position === undefined) return undefined;
    const change = netOf(after.position) - netOf(before.position);
    if (areSame(change, 0)) return false;
    return areSame(change, side === "buy" ? amount.units : -amount.units) || undefined;
  }
  const alike = after.orders?.filter((one) => matches(order, one)) ?? [];
  if (alike.length === 0) return false;
  const known = before.orders?.map(({ id }) => text(id));
  return known && alike.some(({ id }) => !known.includes(text(id)));
}

/** The backend sends null or an empty list when there is no position. */
export const readPosition = ({ position }: ApiAnswer): Fields | null =>
  text(record(position).id) ? record(position) : null;

export const readOrders = ({ pending }: ApiAnswer): Fields[] => records(pending);

/** A date range that contains the order, with a day to spare since the backend's time zone may differ. */
export const orderDays = (pending?: Fields): Fields => ({
  start_date: text(pending?.date_created).slice(0, 10) || lastDays(1).start,
  end_date: lastDays(-1).start,
});

async function standingNow({ symbol, kind, pending }: Order): Promise<Standing> {
  return kind === "market"
    ? { position: readPosition(await lookUp("load_symbol_position", { symbol_id: symbol.symbol_id })) }
    : { orders: readOrders(await lookUp("load_pending", orderDays(pending))) };
}

/**
 * Places an order, or changes a pending one. Rejects as `request` does. `before` is the account's state as far as
 * the caller knows it, and is used to check the outcome if the response is lost.
 */
export function placeOrder(order: Order, before: Standing = {}): Promise<ApiAnswer> {
  const isDone = async () => wasPlaced(order, before, await standingNow(order));
  return sendOnce("buy_sell", orderRequest(order), isDone);
}

/** Closes one's own position at the market. */
export function squareOff(position: { id: unknown; symbol_id: unknown }): Promise<ApiAnswer> {
  const isClosed = async () => {
    const now = readPosition(await lookUp("load_symbol_position", { symbol_id: position.symbol_id }));
    return text(now?.id) !== text(position.id);
  };
  return sendOnce("sq_single", { standing_id: position.id }, isClosed);
}

/** The level flag of a cancellation. */
function levelWord(): "master" | "broker" | "user" {
  const { role } = getSession();
  if (role === UserRole.master) return "master";
  return role === UserRole.broker ? "broker" : "user";
}

/** Cancels a pending order; staff send their transaction password. */
export function cancelOrder(pending: Fields, tpassword?: string, userId?: string): Promise<ApiAnswer> {
  const isCancelled = async () => {
    const orders = readOrders(
      await lookUp("load_pending", { ...orderDays(pending), user_id: pending.user_id }),
    );
    const now = orders.find(({ id }) => text(id) === text(pending.id));
    // 0 is pending and 1 executed.
    return now && num(now.status) > 1;
  };
  const fields = {
    pending_id: pending.id,
    // Undefined removes the session's default: the order identifies its owner.
    user_id: userId,
    [levelWord()]: "1",
    tpassword,
  };
  return sendOnce("cancel_pending", fields, isCancelled);
}

/** Opens the order panel on a pending order, to give it another price. */
export const modifyOrder = (pending: Fields): void => openOrderPanel({ ...pending, pending_edit: "1" });
