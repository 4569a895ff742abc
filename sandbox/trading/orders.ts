/*
 * Turns a client's order into an immediate fill or a waiting entry in the `pending_orders` book,
 * and later executes, changes or cancels that entry. Market orders go straight through `trade`;
 * limit and stop orders are validated, stored and then tested with `isDue`, so one that is already
 * due fills in the same call. `triggerOrders` applies the same test to the waiting orders against
 * current quotes. The shared state is the order record itself, changed in place: `status` is 0
 * while waiting, 1 once executed and 2 once cancelled.
 */
import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Instrument } from "../market/catalogue.ts";
import type { Quote } from "../market/market.ts";
import { marketOf } from "../market/market-of.ts";
import { Refused } from "../server/answers.ts";
import { timestamp } from "../server/days.ts";
import { book, contractOf, enter, heldIn, type PendingOrder, type Trade } from "./books.ts";
import { isTrading, openedBy, requireMayTrade, requirePrice } from "./checks.ts";
import { instrumentOf, priceFor } from "./figures.ts";
import { applyFill, type FillOptions } from "./fills.ts";
import type { Fill, Side } from "./netting.ts";
import { notifyClient, notifyUplines, sideWord } from "./notices.ts";
import { requirePendingAllowed } from "./risk.ts";

export interface Order {
  buy_sell: Side;
  qty: number;
  /** `price` applies to limit and stop orders only. */
  kind: "market" | "limit" | "stop";
  price: number;
}

const kindOf = ({ limit_sl }: Pick<PendingOrder, "limit_sl">) => (limit_sl === 1 ? "Stop loss" : "Limit");

const describe = ({ record }: Instrument, { buy_sell, qty, rate }: Fill) =>
  `${sideWord(buy_sell)} ${qty} ${record.symbol_display} @ ${rate.toFixed(record.digit)}`;

/** Applies a fill, sends the trade alerts and triggers a reload. */
export function trade(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  fill: Fill,
  options: FillOptions = {},
): Trade[] {
  // One fill can yield several trades, and the uplines are notified of each. The reload comes last
  // and once, after the whole fill has been applied.
  const done = applyFill(broker, account, instrument, fill, options);
  for (const part of done) notifyUplines(broker, account, part);
  broker.reloadFor(account);
  return done;
}

export function logOrder(
  broker: Broker,
  account: Account,
  { record }: Instrument,
  fill: Fill,
  msg: string,
  refused = false,
): void {
  const line = { user_id: account.id, date_created: timestamp(), symbol: record.symbol_display, msg };
  // The fill's fields are spread after `line`, so a field of the same name in the fill would win.
  enter(broker, "order_logs", { ...line, ...fill, refused });
}

/** Applies the fill that closes a position. `remark` says why, on the trade and in the order log. */
export function closeWith(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  fill: Fill,
  remark: string,
): void {
  // The trade runs first: if it throws, no log entry claims that the fill was executed.
  trade(broker, account, instrument, fill, { remark });
  logOrder(broker, account, instrument, fill, `${remark}: ${describe(instrument, fill)} executed.`);
}

/** A limit order is due at its price or better; a stop-loss order once the market has reached its price. */
export function isDue({ buy_sell, limit_sl, price }: PendingOrder, quote: Quote): boolean {
  const market = priceFor(buy_sell, quote);
  // Side 0 buys. A buy limit at 100 is due at 99 and a sell stop at 100 is also due at 99, since
  // both wait for the market to fall. A sell limit and a buy stop wait for it to rise, so at 100
  // they are due at 101. A market exactly at the price makes all four due.
  const isAtOrBelow = buy_sell === 0 ? limit_sl === 0 : limit_sl === 1;
  return isAtOrBelow ? market <= price : market >= price;
}

/** Places an order, or fills it at once if it is already due. Returns the message for the client. */
export function placeOrder(broker: Broker, account: Account, instrument: Instrument, order: Order): string {
  const quote = marketOf(broker).quote(instrument);
  const { buy_sell, qty, kind, price } = order;
  if (kind === "market") {
    // The rate comes from the quote; `price` is ignored for a market order.
    const fill = { buy_sell, qty, rate: priceFor(buy_sell, quote) };
    requireMayTrade(broker, account, instrument, fill);
    trade(broker, account, instrument, fill, { remark: "Market" });
    const message = `${describe(instrument, fill)} executed.`;
    notifyClient(broker, account, "trade", "TRADE", message);
    return message;
  }

  const waiting = {
    ...contractOf(instrument),
    buy_sell,
    qty,
    price,
    limit_sl: kind === "stop" ? 1 : 0,
    user_id: account.id,
    status: 0,
    msg: "",
    date_created: timestamp(),
    date_cancel: "",
    time_buy: "",
  } as const;
  // Validation precedes `enter`, so a refused order leaves nothing in the book. The id of 0 only
  // completes the type, as the order has none before it is stored.
  requireValidPending(broker, account, instrument, { ...waiting, id: 0 });
  const pending = enter(broker, "pending_orders", waiting);
  return afterChange(broker, account, instrument, pending, "placed");
}

function requireValidPending(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  order: PendingOrder,
): void {
  const quote = marketOf(broker).quote(instrument);
  requirePrice(instrument, quote, order.price);
  // Only stops are refused for being due already. A limit order that is due passes here and is
  // filled by `afterChange`.
  if (order.limit_sl === 1 && isDue(order, quote)) {
    const where = order.buy_sell === 0 ? "above" : "below";
    throw new Refused(`The price of this stop loss must lie ${where} the market.`);
  }
  // The trade check uses the order's own price, the rate it would ideally fill at. The check is
  // repeated at the market rate when `triggerOrders` finds the order due.
  const fill = { ...order, rate: order.price };
  requireMayTrade(broker, account, instrument, fill);
  // An order that merely reduces or closes what the client holds opens nothing, which matters to
  // clients who may not open positions with pending orders.
  const opens = openedBy(heldIn(broker, account, order.symbol_id), fill) > 0;
  requirePendingAllowed(broker, account, instrument, order.price, opens);
}

function afterChange(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  order: PendingOrder,
  what: "placed" | "changed",
): string {
  // A due order reports its execution through `execute`, so the client gets no "placed" or
  // "changed" notice for it.
  if (isDue(order, marketOf(broker).quote(instrument))) return execute(broker, account, instrument, order);
  const message = `${kindOf(order)} ${describe(instrument, { ...order, rate: order.price })} ${what}.`;
  notifyClient(broker, account, "pending", "PENDING ORDER", message);
  broker.reloadFor(account);
  return message;
}

/** Changes a pending order's price, quantity or kind; symbol and side stay. */
export function changeOrder(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  pending: PendingOrder,
  { qty, kind, price }: Order,
): string {
  if (kind === "market") throw new Refused("Please enter a valid price.");
  // The new values go into a copy, so a refusal leaves the waiting order as it was. Only after
  // validation are they written into the caller's object, which keeps its identity, id and status.
  const changed: PendingOrder = { ...pending, price, qty, limit_sl: kind === "stop" ? 1 : 0 };
  requireValidPending(broker, account, instrument, changed);
  Object.assign(pending, changed);
  return afterChange(broker, account, instrument, pending, "changed");
}

export function waitingOrder(broker: Broker, id: unknown): PendingOrder {
  const order = book(broker, "pending_orders").get(num(id));
  // An unknown id gives undefined, which also differs from 0, so it is refused with the same
  // message as an executed or cancelled order.
  if (order?.status !== 0) throw new Refused("This order is not waiting any more.");
  return order;
}

export function cancelOrder(broker: Broker, order: PendingOrder, reason: string): void {
  order.status = 2;
  order.msg = reason;
  order.date_cancel = timestamp();
  const account = broker.account(order.user_id);
  // The order is cancelled even if its account no longer exists; only the notice and the reload
  // are dropped.
  if (!account) return;
  const text = `${kindOf(order)} ${sideWord(order.buy_sell)} ${order.qty} ${order.symbol}: ${reason}`;
  notifyClient(broker, account, "cancel", "ORDER CANCELLED", text);
  broker.reloadFor(account);
}

/**
 * Fills at the current market rate, not at the order's price, and does not check whether the
 * client may trade. Callers must have done that first.
 */
function execute(broker: Broker, account: Account, instrument: Instrument, order: PendingOrder): string {
  const quote = marketOf(broker).quote(instrument);
  const fill = { buy_sell: order.buy_sell, qty: order.qty, rate: priceFor(order.buy_sell, quote) };
  const message = `${describe(instrument, fill)} executed.`;
  // The order leaves the waiting state before the trade is applied. If `trade` throws `Refused`
  // under `triggerOrders`, `cancelOrder` overwrites this status with 2 and the message with the
  // reason.
  order.status = 1;
  order.msg = message;
  order.time_buy = timestamp();
  trade(broker, account, instrument, fill, { remark: kindOf(order) });
  notifyClient(broker, account, "pass", "ORDER EXECUTED", message);
  return message;
}

/** Executes every pending order that is due. Returns whether anything changed. */
export function triggerOrders(broker: Broker): boolean {
  let hasChanged = false;
  for (const order of book(broker, "pending_orders").values()) {
    // Orders that are no longer waiting get no account, so the next line skips them along with
    // orders whose account is gone.
    const account = order.status === 0 ? broker.account(order.user_id) : undefined;
    if (!account) continue;
    const instrument = instrumentOf(broker, order);
    // Outside trading the order keeps waiting, even if the last quote would make it due.
    if (instrument && !isTrading(broker, account, instrument)) continue;
    if (instrument && !isDue(order, marketOf(broker).quote(instrument))) continue;
    hasChanged = true;
    // Without an instrument there is nothing to quote or fill, so the order is cancelled before a
    // rate is needed, and no log entry is written.
    if (!instrument) {
      cancelOrder(broker, order, "The contract has expired.");
      continue;
    }
    const { buy_sell, qty } = order;
    const fill = { buy_sell, qty, rate: priceFor(buy_sell, marketOf(broker).quote(instrument)) };
    try {
      requireMayTrade(broker, account, instrument, fill);
      execute(broker, account, instrument, order);
    } catch (error) {
      // A refusal concerns this order alone: it is cancelled and the loop goes on. Other errors
      // end the whole run.
      if (!(error instanceof Refused)) throw error;
      cancelOrder(broker, order, error.message);
    }
    // `order.msg` now holds either the execution message or the reason for the cancellation, set
    // by `execute` or `cancelOrder`.
    logOrder(broker, account, instrument, fill, order.msg);
  }
  return hasChanged;
}
