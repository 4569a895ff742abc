import type { AccountRef } from "@/core/accounts/chain";
import type { AnswerOf, ApiAnswer, RequestOf } from "@/core/api/contract";
import { Refusal, SessionOver } from "@/core/api/request";
import type { SymbolId } from "@/core/channel/quotes";
import { roundTo } from "@/core/format/numbers";
import { lastDays } from "@/core/format/periods";
import type { ConfirmTexts } from "@/core/overlay/ConfirmDialog";
import { dealText, type PlacedOrder, readPlacedOrder } from "@/core/placed-order";
import { record, records, text } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { type Instrument, readLotSize } from "@/core/symbols/instruments";
import { givenName } from "@/core/symbols/names";
import { type Side, toValuedPosition, type ValuedPosition } from "@/core/valuation/positions";
import { type Amount, isSentInLots, orderQuantity } from "./order/quantity";
import { lookUp, reloadLists, sendOnce } from "./send-once";

export type OrderKind = "market" | "limit" | "stop";
const KINDS: readonly OrderKind[] = ["market", "limit", "stop"];

export interface Order {
  symbol: Instrument;
  side: Side;
  kind: OrderKind;
  amount: Amount;
  /** Ignored for a market order. */
  price: number;
  /** The pending order that this one changes. */
  pending?: PlacedOrder;
}

export const TERMS_UNKNOWN = "The terms of this symbol are not known yet. Please try again.";

/** The refusal of a change to an order whose record names neither side. */
export const UNKNOWN_SIDE = "It is not known whether this order buys or sells.";

/** In a request `type` is the side and `buy_sell` the kind; in a record they are the segment and the side. */
export function orderRequest(order: Order): RequestOf<"buy_sell"> {
  const { symbol, side, kind, amount, price, pending } = order;
  return {
    qty_order: orderQuantity(symbol.type, amount),
    symbol_id: text(symbol.symbolId),
    symbol: givenName(symbol),
    symbol_type: symbol.type,
    type: side === "buy" ? "0" : "1",
    buy_sell: KINDS.indexOf(kind),
    price: kind === "market" ? undefined : text(price),
    pending_edit: pending && "1",
    pending_id: pending?.id,
  };
}

export interface OpenPosition extends ValuedPosition {
  symbol: string;
}

/** An account's open position in a symbol (null for none) and its recent orders; undefined when not known. */
export interface Exposure {
  position?: Pick<OpenPosition, "id" | "side" | "qty"> | null;
  orders?: readonly PlacedOrder[];
}

/** The positions that were closed from here, or may have been. Their end does not show that an order was carried out. */
const closed = new Set<string>();

/** Those whose closing from here has no outcome yet. */
const closing = new Set<string>();

/** Open units, below 0 for a sell. */
const netOf = (position: Pick<OpenPosition, "side" | "qty"> | null): number =>
  position ? position.qty * (position.side === "buy" ? 1 : -1) : 0;

const areSame = (a: number, b: number): boolean => Math.abs(a - b) < 1e-8;

/**
 * The question before a new order that would at most have closed the position that was `seen`, but opens one by now, since
 * another order or somebody else has closed that position meanwhile.
 */
export function questionBeforeOpening(
  { side, amount, pending }: Order,
  seen: Exposure["position"],
  now: Exposure["position"],
): ConfirmTexts | undefined {
  const closes = (position: NonNullable<typeof now>) =>
    position.side !== side && (amount.units < position.qty || areSame(amount.units, position.qty));
  if (pending || !seen || now === undefined || closing.has(text(seen.id))) return undefined;
  if (!closes(seen) || (now && closes(now))) return undefined;
  return {
    title: "Open a New Position?",
    message: "Your position has changed meanwhile, so this order opens a new one.",
    confirmText: "Place Order",
    variant: "warning",
  };
}

/** Whether a listed order, pending or executed, matches the one that was sent. Rejected ones do not count. */
const matches = ({ symbol, side, kind, amount, price }: Order, one: PlacedOrder): boolean =>
  one.status < 2 &&
  text(one.symbolId) === text(symbol.symbolId) &&
  one.side === side &&
  one.kind === kind &&
  areSame(one.price, price) &&
  areSame(one.qty, amount.units);

/** Compares the account before and after an order whose response was lost; undefined when that does not settle it. */
export function wasPlaced(order: Order, before: Exposure, after: Exposure): boolean | undefined {
  const { side, kind, amount, price, pending } = order;
  if (pending) {
    const now = findOrder(after.orders, pending);
    return now && areSame(now.price, price) && areSame(now.qty, amount.units);
  }
  if (kind === "market") {
    if (before.position === undefined || after.position === undefined) return undefined;
    if (closed.has(text(before.position?.id))) return undefined;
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
export function readPosition({ position }: AnswerOf<"load_symbol_position">): OpenPosition | null {
  const row = record(position);
  return text(row.id) ? { ...toValuedPosition(row), symbol: text(row.symbol) } : null;
}

export const readOrders = ({ pending }: AnswerOf<"load_pending">): PlacedOrder[] =>
  records(pending).map(readPlacedOrder);

const findOrder = (
  orders: readonly PlacedOrder[] | undefined,
  { id }: PlacedOrder,
): PlacedOrder | undefined => orders?.find((one) => text(one.id) === text(id));

/** A pending order with the size and price that it has by now. */
export function orderAsNow<O extends PlacedOrder>(order: O, orders: readonly PlacedOrder[] | undefined): O {
  const { qty, price } = findOrder(orders, order) ?? order;
  return { ...order, qty, price };
}

/** The account that a pending order belongs to, else one's own. */
export const ownerOf = (pending?: PlacedOrder): string => pending?.client?.id || getSession().id;

/** What lists the order: its account, and a date range with a day to spare, as the backend's time zone may differ. */
export const orderListFields = (pending?: PlacedOrder): RequestOf<"load_pending"> => ({
  start_date: pending?.createdAt.slice(0, 10) || lastDays(1).start,
  end_date: lastDays(-1).start,
  user_id: ownerOf(pending),
});

const ordersNow = async (pending?: PlacedOrder): Promise<PlacedOrder[]> =>
  readOrders(await lookUp("load_pending", orderListFields(pending)));

async function exposureNow({ symbol, kind, pending }: Order): Promise<Exposure> {
  return kind === "market"
    ? { position: readPosition(await lookUp("load_symbol_position", { symbol_id: symbol.symbolId })) }
    : { orders: await ordersNow(pending) };
}

/**
 * The change of a pending order carries its size and price. What the user has left alone is sent as it is by now, or as it
 * was shown if that cannot be read. Lots are always those that the account has now.
 */
async function withTodaysOrder(order: Order, opened: PlacedOrder): Promise<Order> {
  const { symbol, amount, price } = order;
  const orUnknown = (failure: unknown) => {
    if (failure instanceof SessionOver) throw failure;
  };
  const [orders, terms] = await Promise.all([
    ordersNow(opened).catch(orUnknown),
    lookUp("symbol_qty", { symbol_id: symbol.symbolId, user_id: ownerOf(opened) }).catch(orUnknown),
  ]);
  if (!terms && isSentInLots(symbol.type)) throw new Refusal({ message: TERMS_UNKNOWN });
  const now = orders ? findOrder(orders, opened) : { ...opened, status: 0 };
  if (now?.status !== 0) {
    reloadLists();
    const end = now?.status === 1 ? "has been executed" : "does not wait any more";
    throw new Refusal({ message: `This order ${end}. Nothing was sent.` });
  }
  const lotSize = readLotSize(record(terms?.data)) ?? symbol.lotSize ?? amount.units / amount.lots;
  const isResized = amount.units !== opened.qty;
  return {
    ...order,
    kind: now.kind,
    price: price === opened.price ? now.price : price,
    amount: isResized
      ? { units: roundTo(amount.lots * lotSize, 8), lots: amount.lots }
      : { units: now.qty, lots: now.qty / lotSize },
  };
}

export const orderText = ({ symbol, side, kind, amount, price }: Order): string =>
  dealText({
    side,
    symbol: symbol.name,
    expiry: symbol.expiry,
    qty: amount.units,
    ...(kind !== "market" && { kind, price }),
  });

const nameOf = (order: Order): string =>
  order.pending ? `the change of order #${order.pending.id} to ${orderText(order)}` : orderText(order);

/**
 * Places an order, or changes a pending one. Rejects as `request` does. `before` is the account's state as far as
 * the caller knows it, and is used to check the outcome if the response is lost.
 */
export async function placeOrder(entered: Order, before: Exposure = {}): Promise<ApiAnswer> {
  const { pending } = entered;
  // A new order leaves at once.
  const order = pending ? await withTodaysOrder(entered, pending) : entered;
  const isDone = async () => wasPlaced(order, before, await exposureNow(order));
  const trade = { name: nameOf(order), account: pending?.client?.username };
  return sendOnce("buy_sell", orderRequest(order), isDone, trade);
}

/** Closes one's own position at the market. */
export function squareOff(position: { id: OpenPosition["id"]; symbolId: SymbolId }): Promise<ApiAnswer> {
  const id = text(position.id);
  closed.add(id);
  closing.add(id);
  const isClosed = async () => {
    const now = readPosition(await lookUp("load_symbol_position", { symbol_id: position.symbolId }));
    return text(now?.id) !== id;
  };
  const name = `the closing of position #${position.id}`;
  return sendOnce("sq_single", { standing_id: position.id }, isClosed, { name }).finally(() =>
    closing.delete(id),
  );
}

/** The level flag of a cancellation: admins and supers send "user" as well. */
export function cancelWord(): "master" | "broker" | "user" {
  const { role } = getSession();
  if (role === UserRole.master) return "master";
  return role === UserRole.broker ? "broker" : "user";
}

/** Cancels a pending order; staff send their transaction password. */
export function cancelOrder(
  pending: PlacedOrder & { client: Pick<AccountRef, "id" | "username"> },
  tpassword?: string,
  userId?: string,
): Promise<ApiAnswer> {
  const isCancelled = async () => {
    const now = findOrder(await ordersNow(pending), pending);
    return now && now.status > 1;
  };
  const fields: RequestOf<"cancel_pending"> = {
    pending_id: pending.id,
    // Undefined removes the session's default: the order identifies its owner.
    user_id: userId,
    [cancelWord()]: "1",
    tpassword,
  };
  const name = `the cancellation of order #${pending.id}`;
  return sendOnce("cancel_pending", fields, isCancelled, { name, account: pending.client.username });
}
