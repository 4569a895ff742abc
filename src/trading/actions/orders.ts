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
  /** The waiting order that this one changes. */
  pending?: Fields;
}

/** In a request `type` is the side and `buy_sell` the kind; in a record they are the segment and the side. */
export const orderRequest = ({ symbol, side, kind, amount, price, pending }: Order): Fields => ({
  qty_order: orderQuantity(text(symbol.type), amount),
  symbol_id: text(symbol.symbol_id),
  symbol: text(symbol.symbol_display) || text(symbol.symbol),
  symbol_type: text(symbol.type),
  type: side === "buy" ? "0" : "1",
  buy_sell: KINDS.indexOf(kind),
  ...(kind !== "market" && { price }),
  ...(pending && { pending_edit: "1", pending_id: pending.id }),
});

/** The kind of a waiting order, by the names under which records tell it. */
export function pendingKindOf({ limit_sl, variety, buy_sell }: Fields): OrderKind {
  if (text(limit_sl) === "0") return "limit";
  return num(limit_sl) === 1 || text(variety) === "STOP LOSS" || num(buy_sell) === 2 ? "stop" : "limit";
}

export const pendingUnits = ({ qty, quantity, qty_order }: Fields): number =>
  num(qty) || num(quantity) || num(qty_order);

export const pendingPrice = ({ rate, price }: Fields): string => text(rate) || text(price);

/** What an account has: its open position in a symbol, undefined while unknown, and its orders of these days. */
export interface Standing {
  position?: Fields | null;
  orders?: readonly Fields[];
}

/** Open units, below 0 for a sell. */
const netOf = (position: Fields | null): number =>
  position ? num(position.qty) * (sideOf(position.buy_sell) === "buy" ? 1 : -1) : 0;

const areSame = (a: number, b: number): boolean => Math.abs(a - b) < 1e-8;

/** Whether a listed order, waiting or executed, says what was sent; a rejected one was not placed. */
const isLike = ({ symbol, side, kind, amount, price }: Order, one: Fields): boolean =>
  num(one.status) < 2 &&
  text(one.symbol_id) === text(symbol.symbol_id) &&
  sideOf(one.buy_sell) === side &&
  pendingKindOf(one) === kind &&
  areSame(num(one.price), num(price)) &&
  areSame(num(one.qty), amount.units);

/** Whether an order whose answer was lost has gone through, by what the account had and has; undefined leaves it open. */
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
  const alike = after.orders?.filter((one) => isLike(order, one)) ?? [];
  if (alike.length === 0) return false;
  const known = before.orders?.map(({ id }) => text(id));
  return known && alike.some(({ id }) => !known.includes(text(id)));
}

/** An open position, or none; an empty list is none too. */
export const readPosition = ({ position }: ApiAnswer): Fields | null =>
  text(record(position).id) ? record(position) : null;

export const readOrders = ({ pending }: ApiAnswer): Fields[] => records(pending);

/** The days in which an order was placed, or is being placed; the backend's day may be the one before or after. */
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
 * Places an order, or changes a waiting one. Rejects as `request` does; `before` is what the account had, as far as
 * the caller knows it, for the case that the answer is lost.
 */
export function placeOrder(order: Order, before: Standing = {}): Promise<ApiAnswer> {
  const isDone = async () => wasPlaced(order, before, await standingNow(order));
  return sendOnce("buy_sell", orderRequest(order), isDone);
}

/** Closes one's own position at the market. */
export function squareOff(position: Fields): Promise<ApiAnswer> {
  const isClosed = async () => {
    const now = readPosition(await lookUp("load_symbol_position", { symbol_id: position.symbol_id }));
    return text(now?.id) !== text(position.id);
  };
  return sendOnce("sq_single", { standing_id: position.id }, isClosed);
}

/** Names the caller's level in a cancellation. */
function levelWord(): string {
  const { role } = getSession();
  if (role === UserRole.master) return "master";
  return role === UserRole.broker ? "broker" : "user";
}

/** Cancels a waiting order; an upline proves its transaction password. */
export function cancelOrder(pending: Fields, tpassword?: string): Promise<ApiAnswer> {
  const isCancelled = async () => {
    const orders = readOrders(
      await lookUp("load_pending", { ...orderDays(pending), user_id: pending.user_id }),
    );
    const now = orders.find(({ id }) => text(id) === text(pending.id));
    // An executed one can no longer be cancelled.
    return now && num(now.status) > 1;
  };
  const fields = {
    pending_id: pending.id,
    // The order itself says whose it is.
    user_id: undefined,
    [levelWord()]: "1",
    ...(tpassword !== undefined && { tpassword }),
  };
  return sendOnce("cancel_pending", fields, isCancelled);
}

/** Opens the order panel on a waiting order, to give it another price. */
export const modifyOrder = (pending: Fields): void => openOrderPanel({ ...pending, pending_edit: "1" });
