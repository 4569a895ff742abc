/*
 * Checks what the trading actions send and how they settle a trade whose response was lost. The
 * first tests call the request builder and the comparisons directly. The later ones run whole
 * trades against a stubbed backend that logs requests in `sent` and answers from `answers`,
 * throwing `lost` where an operation has no entry. Timers are fake, so a trade that looks up its
 * outcome finishes only when `outcome` or an explicit advance moves the clock. The ids of
 * positions closed from here stay in the actions module from one test to the next.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { OrderFields, PositionFields } from "@/core/api/records";
import { Refusal, SessionOver, UnknownOutcome } from "@/core/api/request";
import { submit } from "@/core/api/submit";
import { stubBackend } from "@/core/api/testing";
import { readPlacedOrder } from "@/core/placed-order";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { onSignal } from "@/core/signals";
import { readInstrument } from "@/core/symbols/instruments";
import { shownToasts } from "@/core/toast";
import {
  cancelOrder,
  type Order,
  orderRequest,
  placeOrder,
  questionBeforeOpening,
  readPosition,
  squareOff,
  wasPlaced,
} from "./actions";

const GOLD = readInstrument({ symbol_id: 5, symbol: "GOLD31DEC", symbol_display: "GOLD", type: "mcx" });
const order = (changes: Partial<Order> = {}): Order => ({
  symbol: GOLD,
  side: "buy",
  kind: "market",
  amount: { units: 200, lots: 2 },
  price: 0,
  ...changes,
});

test("an order names its side, kind and quantity as the backend reads them", () => {
  // `toEqual` ignores undefined properties, so the missing `price`, `pending_edit` and
  // `pending_id` of a new market order need no mention.
  expect(orderRequest(order())).toEqual({
    qty_order: "2",
    symbol_id: "5",
    symbol: "GOLD",
    symbol_type: "mcx",
    type: "0",
    buy_sell: 0,
  });
  // The kind is sent as its index in market, limit, stop, which makes a stop 2; the side moves to
  // `type`, where a sell is "1".
  expect(
    orderRequest(order({ side: "sell", kind: "stop", price: 95.5, pending: readPlacedOrder({ id: 8 }) })),
  ).toMatchObject({
    type: "1",
    buy_sell: 2,
    price: "95.5",
    pending_edit: "1",
    pending_id: 8,
  });
});

const positionRow = (qty: number, buy_sell = 0): PositionFields => ({ id: 1, qty, buy_sell });
const held = (qty: number, side = 0) => readPosition({ position: positionRow(qty, side) });
/**
 * By default a buy limit for 200 units at 95, the same terms as `limit` below, so a row matches
 * that order until a case changes a field.
 */
const orderRow = (id: number, changes: OrderFields = {}): OrderFields => ({
  id,
  symbol_id: "5",
  buy_sell: "0",
  limit_sl: 0,
  qty: "200",
  price: 95,
  ...changes,
});
const waiting = (id: number, changes?: OrderFields) => readPlacedOrder(orderRow(id, changes));
const limit = order({ kind: "limit", price: 95 });
/**
 * Moves order 3 from 95 to 96 and leaves its 200 units alone.
 */
const change = order({ kind: "limit", price: 96, pending: waiting(3) });

// The columns are the order, the account before and after, and the verdict. Sells count below 0: a
// short of 100 that becomes a long of 100 has moved by 200, just what the order buys. A move of 50
// fits neither that nor standing still, so it stays undefined.
test.each<
  [string, Order, Parameters<typeof wasPlaced>[1], Parameters<typeof wasPlaced>[2], boolean | undefined]
>([
  ["a position grew by it", order(), { position: held(100) }, { position: held(300) }, true],
  ["a short turned by it", order(), { position: held(100, 1) }, { position: held(100) }, true],
  ["it closed the position", order(), { position: held(200, 1) }, { position: null }, true],
  ["nothing moved", order(), { position: null }, { position: null }, false],
  ["something else moved", order(), { position: null }, { position: held(50) }, undefined],
  ["nobody knows what was held", order(), {}, { position: held(200) }, undefined],
  ["it waits among the orders", limit, { orders: [] }, { orders: [waiting(4)] }, true],
  ["it was rejected", limit, { orders: [] }, { orders: [waiting(4, { status: 2 })] }, false],
  ["only an older one like it waits", limit, { orders: [waiting(4)] }, { orders: [waiting(4)] }, false],
  ["one like it waits, maybe from before", limit, {}, { orders: [waiting(4)] }, undefined],
  [
    "only others wait",
    limit,
    {},
    { orders: [waiting(4, { price: 94 }), waiting(5, { buy_sell: 1 })] },
    false,
  ],
  ["the order has its new price", change, {}, { orders: [waiting(3, { price: 96 })] }, true],
  ["the order has its old price", change, {}, { orders: [waiting(3)] }, false],
  ["the order has its old size", change, {}, { orders: [waiting(3, { price: 96, qty: 100 })] }, false],
])("after a lost response: %s", (_, sent, before, after, placed) => {
  // `toBe` keeps false apart from undefined: the first says that the order was not placed, the
  // second that nobody can tell.
  expect(wasPlaced(sent, before, after)).toBe(placed);
});

// The columns are the units sold, the position seen while typing, the position now, and whether a
// question is due. Null means no position, undefined not known. Selling 200 against a seen 200
// asks when only 100 are left, but selling 300 was meant to turn the position and does not.
test.each([
  ["closes all of it", 200, held(200), held(200), false],
  ["closes half of what is left", 50, held(200), held(100), false],
  ["was to close what is gone", 200, held(200), null, true],
  ["was to close more than is left", 200, held(200), held(100), true],
  ["turns it on purpose", 300, held(200), held(200), false],
  ["opens the first one", 200, null, null, false],
  ["adds to it", 200, held(200, 1), held(200, 1), false],
  ["is typed before the position is known", 200, undefined, null, false],
  ["finds it unknown by now", 200, held(200), undefined, false],
])("a sell that %s", (_, units, seen, now, asks) => {
  const sell = order({ side: "sell", amount: { units, lots: units / 100 } });
  expect(questionBeforeOpening(sell, seen, now) !== undefined).toBe(asks);
});

const sent: [operation: string, data: Fields][] = [];
/** Responses by operation; a missing one simulates a lost response. */
let answers: Record<string, Fields | undefined> = {};
/**
 * What the stub throws for a lost response; a test can replace it, for example with a timeout.
 */
let lost: Error;

beforeEach(() => {
  vi.useFakeTimers();
  lost = new TypeError("Failed to fetch");
  vi.spyOn(console, "warn").mockImplementation(() => {});
  stubBackend((operation, data) => {
    sent.push([operation, data]);
    const answer = answers[operation];
    if (!answer) throw lost;
    return answer;
  });
  logIn();
});
afterEach(() => {
  // Emptied in place, as the stub holds on to this array. `answers` is not reset, so a test that
  // uses the stub has to set its own.
  sent.length = 0;
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

function logIn(login: Record<string, string> = {}): void {
  emptyDevice();
  storeSession({ appSound: "0", ...login });
}

async function outcome(trade: Promise<unknown>): Promise<unknown> {
  // The handler is attached before the clock moves; otherwise a rejection during the timers would
  // count as unhandled. The failure comes back as a plain value to compare.
  const settled = trade.catch((failure) => failure);
  await vi.runAllTimersAsync();
  return settled;
}

test("a trade whose response is lost is looked up, and never sent again", async () => {
  const reloads = vi.fn();
  const stop = onSignal("positions_changed", reloads);
  answers = { load_symbol_position: { error: "False", position: positionRow(200) } };
  // From no position to 200 units is what the order buys, so one look-up confirms it and the trade
  // resolves with an empty answer.
  expect(await outcome(placeOrder(order(), { position: null }))).toEqual({});
  answers = { load_symbol_position: { error: "False", position: null } };
  // From here on id 1 counts as closed by this module. A later test that expects a market order to
  // be confirmed needs a `before` position with another id.
  expect(await outcome(squareOff({ id: 1, symbolId: 5 }))).toEqual({});
  expect(await outcome(placeOrder(order(), { position: null }))).toBeInstanceOf(UnknownOutcome);
  // Each trade goes out once. The first two are settled by one look-up, while the third sees no
  // change and looks four times before it gives up.
  expect(sent.map(([operation]) => operation)).toEqual([
    "buy_sell",
    "load_symbol_position",
    "sq_single",
    "load_symbol_position",
    "buy_sell",
    ...Array(4).fill("load_symbol_position"),
  ]);
  expect(reloads).toHaveBeenCalledTimes(3);
  stop();
});

test("an order that may still be carried out is not called failed: its outcome is unknown", async () => {
  const unknown = {
    message: expect.stringMatching(/^No answer came for BUY GOLD \(200\) in the account \w+\. Look at/),
  };
  // With no answers at all, the look-ups fail as well as the order.
  answers = {};
  expect(await outcome(placeOrder(order(), { position: null }))).toMatchObject(unknown);
  // Now the look-ups work and show no position, yet that does not prove a failure, as the order
  // may still be carried out.
  answers = { load_symbol_position: { error: "False", position: null } };
  lost = new DOMException("The operation timed out.", "TimeoutError");
  expect(await outcome(placeOrder(order(), { position: null }))).toMatchObject(unknown);
});

test("a position that is closed meanwhile does not confirm a lost order", async () => {
  answers = { load_symbol_position: { error: "False", position: null }, sq_single: { error: "False" } };
  const selling = placeOrder(order({ side: "sell" }), { position: { id: 7, side: "buy", qty: 200 } });
  // The position goes from 200 to none, which is also what the sell of 200 would do. `squareOff`
  // notes the id before it sends anything, so the comparison for the sell returns undefined.
  void squareOff({ id: 7, symbolId: 5 });
  expect(await outcome(selling)).toBeInstanceOf(UnknownOutcome);
});

test("when nothing is answered any more, the user is told within 12 s of the lost response", async () => {
  const told = vi.fn();
  // The look-ups neither answer nor fail, so only a time limit can end the wait.
  stubBackend((operation) => (operation === "buy_sell" ? Promise.reject(lost) : new Promise(() => {})));
  placeOrder(order(), { position: null }).catch(told);
  await vi.advanceTimersByTimeAsync(12_000);
  expect(told).toHaveBeenCalledWith(expect.any(UnknownOutcome));
});

test.each([
  ["still waits", 0, false],
  ["was executed", 1, false],
  ["was cancelled", 2, true],
])(
  "a cancellation without a response is confirmed only by a cancelled order: the order %s",
  async (_, status, isCancelled) => {
    // Only a status above 1 confirms: an executed order has left the waiting ones too, but not
    // through the cancellation.
    answers = { load_pending: { error: "False", pending: [orderRow(3, { status })] } };
    const result = await outcome(cancelOrder({ ...waiting(3), client: { id: "7", username: "asha" } }));
    expect(result).toEqual(isCancelled ? {} : expect.any(UnknownOutcome));
  },
);

/**
 * A lot size of 25, unlike the 100 units per lot of the order as entered, shows which of the two
 * was used.
 */
const READ = { error: "False", data: { lot_size: 25 } };

// The columns are the order's record now, the lot size answer, what the user changed, and the
// request expected. An empty record means an unchanged order, undefined one that cannot be read.
// In the first case the size is now 100, so 100 / 25 gives 4 lots; in the third the shown 200
// gives 8. A price still at the opened 95 gives way to today's 97, while a typed 96 stays.
test.each<[string, OrderFields | undefined, typeof READ | undefined, Partial<Order>, Fields | undefined]>([
  [
    "his price, today's size and lot size",
    { qty: 100 },
    READ,
    { price: 96 },
    { qty_order: "4", price: "96" },
  ],
  [
    "the lots that he has typed, today's price",
    { price: 97 },
    READ,
    { amount: { units: 300, lots: 3 } },
    { qty_order: "3", price: "97" },
  ],
  ["what was shown, when it cannot be read", undefined, READ, { price: 96 }, { qty_order: "8", price: "96" }],
  ["nothing, when his lot size cannot be read", {}, undefined, { price: 96 }, undefined],
  [
    "its units, which need no lot size",
    {},
    undefined,
    { price: 96, symbol: { ...GOLD, type: "nse" } },
    { qty_order: "200", price: "96" },
  ],
  ["nothing, when it has been executed", { status: 1 }, READ, { price: 96 }, undefined],
])("a changed order of a client carries %s", async (_, now, symbol_qty, changes, request) => {
  const pending = waiting(3, { user_id: 12, username: "asha", status: 0 });
  answers = {
    load_pending: now ? { error: "False", pending: [orderRow(3, { status: 0, ...now })] } : { error: "True" },
    symbol_qty: symbol_qty ?? { error: "True" },
    buy_sell: { error: "False" },
  };
  const result = await outcome(placeOrder({ ...limit, pending, ...changes }));
  // The order and the lot size are both read for the client who owns the order, not for the login.
  expect(sent.slice(0, 2).map(([, { user_id }]) => user_id)).toEqual(["12", "12"]);
  // After those two reads comes either the one changed order or, on a refusal, nothing.
  expect(sent.slice(2)).toMatchObject(request ? [["buy_sell", request]] : []);
  expect(result).toEqual(request ? { error: "False" } : expect.any(Refusal));
});

test("a refused square-off loads the positions again, a refused order does not", async () => {
  const reloads = vi.fn();
  const stop = onSignal("positions_changed", reloads);
  const refused = { error: "True", message: "This position is not open any more." };
  answers = { buy_sell: refused, sq_single: refused };
  expect(await outcome(placeOrder(order()))).toBeInstanceOf(Refusal);
  expect(reloads).not.toHaveBeenCalled();
  expect(await outcome(squareOff({ id: 1, symbolId: 5 }))).toBeInstanceOf(Refusal);
  // The single signal comes from the square-off: its refusal can mean that the positions on screen
  // are out of date.
  expect(reloads).toHaveBeenCalledTimes(1);
  stop();
});

const NO_TRADERS: Record<string, string>[] = [{ invester: "1" }, { userType: "6" }];

test("a refusal is final, and a login that may not trade sends nothing", async () => {
  answers = { buy_sell: { error: "True", message: "The market is closed." } };
  expect(await outcome(placeOrder(order()))).toMatchObject({ message: "The market is closed." });
  // A refusal is an answer, so no look-up follows it.
  expect(sent).toHaveLength(1);
  for (const login of NO_TRADERS) {
    logIn(login);
    expect(await outcome(placeOrder(order()))).toBeInstanceOf(Refusal);
    expect(await outcome(squareOff({ id: 1, symbolId: 5 }))).toBeInstanceOf(Refusal);
  }
  // Still the one request from before the loop: both logins are refused before anything reaches
  // the backend.
  expect(sent).toHaveLength(1);
});

test("an order whose session the backend has ended says so; another login's positions do not confirm it", async () => {
  answers = { buy_sell: { error: "True", message: "Your session has expired.", logout: 1 } };
  await submit("order", () => placeOrder(order()), { what: "BUY GOLD", where: "your positions" });
  expect(shownToasts.getState()).toMatchObject([
    { type: "error", message: "Not done: your session has ended.", detail: "BUY GOLD" },
    { type: "warning", message: "Your session has expired." },
  ]);

  // The answer above ended the session, so the second half needs a new login and an empty log.
  logIn();
  sent.length = 0;
  answers = { load_symbol_position: { error: "False", position: positionRow(200) } };
  const lostOrder = placeOrder(order(), { position: null }).catch((failure) => failure);
  // Far enough for the order to be lost, but short of the first look-up, so the login changes in
  // between.
  await vi.advanceTimersByTimeAsync(500);
  logIn({ id: "8", token: "u" });
  expect(await outcome(lostOrder)).toBeInstanceOf(SessionOver);
  // The 200 units in `answers` would have confirmed the order, but they would now be read for
  // login 8, so no look-up is sent.
  expect(sent.map(([operation]) => operation)).toEqual(["buy_sell"]);
});
