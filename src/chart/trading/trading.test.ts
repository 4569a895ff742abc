/*
 * Runs the order actions, the book's calculations and the whole trading hook against a stubbed
 * backend. `sent` collects the requests, so a test can check both what went out and that nothing
 * did. `respond` lets a test answer an operation itself; where it returns undefined, a default
 * success is used. Both are reset before a test, together with the device and the session.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loads } from "@/core/api/cache";
import type { OrderFields, PositionFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { readInstrument } from "@/core/symbols/instruments";
import { shownToasts } from "@/core/toast";
import { readOrderBook, readPositions, readTradeBook } from "@/portfolio";
import type { ChartPalette } from "../engine/palette";
import type { TradeLine } from "../engine/trade-lines";
import { type ChartOrder, closePositions, placeOrder } from "./actions";
import { bookOf, type ChartTradeData, markersOf, pendingChoices, roleOfPrice, tradeLinesOf } from "./book";
import { steppedLots } from "./OneClickPanel";
import { useChartTrading } from "./useChartTrading";

/**
 * A buy of 150 units at 100, which is 2 lots of 75. It names no lot size, so that has to come from
 * the symbol or the account.
 */
const BOUGHT = { id: 1, symbol_id: 5, buy_sell: 0, qty: 150, rate: 100 };
/**
 * A sell stop for 75 units, half of `BOUGHT`. Being on the opposite side, it counts as that
 * position's stop loss.
 */
const STOP = { id: 2, symbol_id: 5, buy_sell: 1, limit_sl: 1, qty: 75, price: 98, status: 0 };
/**
 * A buy position is valued at the bid, so `BOUGHT` gains 101 - 100 = 1 per unit.
 */
const QUOTE = { Bid: 101, Ask: 102 };
const PALETTE = { up: "up", down: "down" } as ChartPalette;

const dataOf = (positions: PositionFields[], pending: OrderFields[]): ChartTradeData => ({
  positions: readPositions(positions),
  openOrders: readOrderBook({ pending }).orders,
  history: [],
  loaded: { orders: true },
  // No position beforehand: one that turns up after a lost response must come from the order.
  exposureIn: () => ({ position: null }),
});

let sent: Fields[];
let respond: (operation: string, fields: Fields) => Fields | undefined;

beforeEach(() => {
  emptyDevice();
  storeSession();
  sent = [];
  respond = () => undefined;
  stubBackend((operation, fields) => {
    // These two lookups accompany the actions and are left out, so that `sent` can be compared
    // with the requests a test is about.
    if (operation !== "symbol_qty" && operation !== "load_pending") sent.push({ operation, ...fields });
    // The error flag is a text, and "False" means success. One default serves different
    // operations, so it carries both `data` and `pending`.
    return respond(operation, fields) ?? { error: "False", data: {}, pending: [STOP] };
  });
});
afterEach(() => {
  cleanup();
  // Cached answers would otherwise outlast the test that set them up.
  loads.clear();
  vi.unstubAllGlobals();
});

const order = (type: string, lotSize: number | undefined, lots: string, more: Partial<ChartOrder> = {}) =>
  placeOrder({
    symbol: readInstrument({ symbol_id: 5, type }),
    lotSize,
    side: "buy",
    kind: "market",
    size: { lots },
    ...more,
  });

// Segments differ in what they send: mcx sends the lots as typed, the others here send units, as
// in 0.2 × 75 = 15. The fraction 0.6 passes for crypto_future because types ending in `_future`
// are exempt from the whole-number rule.
test.each([
  ["mcx", 100, "3", "3"],
  ["nse", 75, "2.00", "150"],
  ["nse", 75, "0.2", "15"],
  ["comex_future", 100, "0.07", "7"],
  ["crypto_future", 1, "0.6", "0.6"],
])("%s in lots of %d: %s lots are sent as %s", async (type, lotSize, lots, qty_order) => {
  expect(await order(type, lotSize, lots)).toEqual({ ok: true, message: "Done" });
  expect(sent).toMatchObject([{ qty_order, symbol_type: type }]);
});

// The empty type makes `placeOrder` fall back to the record's own `symbol_type`.
test("a record that names its segment only as `symbol_type` can be traded", async () => {
  await order("", 100, "3", { symbol: readInstrument({ symbol_id: 5, symbol_type: "mcx" }) });
  expect(sent).toMatchObject([{ qty_order: "3", symbol_type: "mcx" }]);
});

// In order: 1.5 units of a share, an empty volume, a limit order without a price, a type that
// matches no segment because of its capitals, and a missing lot size.
test.each([
  ["Whole numbers only", () => order("nse", 1, "1.5")],
  ["Enter a valid volume", () => order("mcx", 1, "")],
  ["Enter a valid price", () => order("mcx", 1, "1", { kind: "limit", price: 0 })],
  ["not known yet", () => order("NSE", 1, "1")],
  ["not known yet", () => order("mcx", undefined, "1")],
])("an order is refused unsent with %s", async (message, place) => {
  expect(await place()).toEqual({ ok: false, message: expect.stringContaining(message) });
  expect(sent).toEqual([]);
});

// The order itself is valid, so the refusal can come from the login alone.
test.each<Record<string, string>>([{ userType: "3" }, { invester: "1" }])(
  "the login %j cannot order",
  async (login) => {
    storeSession(login);
    expect((await order("mcx", 1, "1")).ok).toBe(false);
    expect(sent).toEqual([]);
  },
);

// Both presses use the lock of a new order in symbol 5, so the second is not sent while the first
// is waiting.
test("two presses at once send one order", async () => {
  await Promise.all([order("mcx", 1, "1"), order("mcx", 1, "1")]);
  expect(sent).toHaveLength(1);
});

// With position 2 refused, 1 and 3 still close, hence 2/3. The reason shown is that of the last
// failure.
test.each([
  [[2], "2/3 closed. Market closed"],
  [[1, 2, 3], "0/3 closed. Market closed"],
])(
  "a refusal of %j in a list does not stop the rest, and how many closed stands before the reason",
  async (refused, message) => {
    // `standing_id` tells which position a close request is for; the ones not listed get the
    // default success.
    respond = (_, { standing_id }) =>
      refused.includes(standing_id as number) ? { error: "True", message: "Market closed" } : undefined;
    const outcome = await closePositions(readPositions([{ id: 1 }, { id: 2 }, { id: 3 }]));
    expect(outcome).toEqual({ ok: false, message });
    expect(sent).toHaveLength(3);
  },
);

// Position 1 has closed by the time the answer for 2 ends the session. The batch therefore cannot
// be reported as plainly refused, and the backend's reason gets a toast of its own.
test("when the session ends in the middle of a list, the backend's reason is shown", async () => {
  respond = (_, { standing_id }) =>
    standing_id === 2 ? { error: "True", message: "Logged in elsewhere", logout: 1 } : undefined;
  await closePositions(readPositions([{ id: 1 }, { id: 2 }, { id: 3 }]));
  expect(shownToasts.getState()).toMatchObject([
    // The first was closed.
    { message: expect.stringContaining("It may have gone through") },
    { message: "Logged in elsewhere" },
  ]);
});

test("lines name lots and amounts; a position without a quote has no amount", () => {
  const { positions, openOrders } = dataOf([BOUGHT], [STOP, { ...STOP, id: 3, buy_sell: 0, limit_sl: 0 }]);
  const texts = (quote: object) =>
    tradeLinesOf(bookOf(positions, openOrders, 75), quote, PALETTE).map(
      ({ label, extra }) => `${label} ${extra}`,
    );
  // The stop at 98 loses 2 per unit on its own 75 units, not on the position's 150, which gives
  // -150. Order 3 is on the position's side, so it is no exit and its amount stays empty, leaving
  // the trailing space.
  expect(texts(QUOTE)).toEqual(["#1 BUY 2.00 +150.00", "SL 1.00 -150.00", "#3 BUY LIMIT 1.00 "]);
  expect(texts({})[0]).toBe("#1 BUY 2.00 ");
});

// A buy position is measured at the bid and a sell at the ask. So 101.5 lies above the bid of 101
// and is a take profit, yet offers no pending order because it is inside the spread. With just an
// LTP, that price stands in for both sides.
test.each([
  [0, 99, QUOTE, "SL", "buy limit,sell stop"],
  [0, 101.5, QUOTE, "TP", ""],
  [1, 103, QUOTE, "SL", "sell limit,buy stop"],
  [1, 99, { LTP: 100 }, "TP", "buy limit,sell stop"],
  [0, 99, {}, undefined, ""],
])(
  "with a position of side %d, the price %d at %j is %s and offers [%s]",
  (buy_sell, price, quote, role, choices) => {
    expect(roleOfPrice(bookOf(readPositions([{ ...BOUGHT, buy_sell }]), [], 75), price, quote)).toBe(role);
    expect(
      pendingChoices(price, quote)
        .map(({ side, kind }) => `${side} ${kind}`)
        .join(),
    ).toBe(choices);
  },
);

// The step is 0.01 for mcx and 1 for nse. An empty field counts up to one step, and stepping down
// from one step stays there.
test("the lots step by the segment and stop at one step", () => {
  expect([steppedLots("0.01", -1, "mcx"), steppedLots("", 1, "mcx"), steppedLots("1.00", 1, "nse")]).toEqual([
    "0.01",
    "0.01",
    "2",
  ]);
});

/**
 * Renders the hook with 2 lots typed, and returns helpers that act as the chart and its dialog
 * would.
 */
async function showChart(data: ChartTradeData, type = "nse") {
  const notify = vi.fn();
  const symbol = readInstrument({ symbol_id: 5, type, lot_size: 75 });
  const view = renderHook(
    (data) => useChartTrading({ symbol, data, digits: 2, readOnly: false, notify, lots: "2" }),
    {
      initialProps: data,
    },
  );
  // Until the lot size is final the book has none, and `placeOrder` would refuse.
  await waitFor(() => expect(view.result.current.book.lotSize).toBeDefined());
  // Positions come before orders, so with one position index 1 is the first order. The empty quote
  // leaves the positions without a profit.
  const line = (index: number) => tradeLinesOf(view.result.current.book, {}, PALETTE)[index] as TradeLine;
  const confirm = async () => {
    act(() => view.result.current.answer(true));
    // This waits for the first call of `notify` in the test. After an earlier outcome it passes at
    // once, so a later request needs a wait of its own.
    await waitFor(() => expect(notify).toHaveBeenCalled());
    return notify.mock.lastCall?.[0];
  };
  return { ...view, notify, line, confirm };
}

// The 150 units over the symbol's lot size of 75 make the 2.00 lots of the question, while the
// request carries the units. A sell is 2 in the request but 1 in a record.
test("a stop loss protects the position's units, although the position names no lot size", async () => {
  const { result, confirm } = await showChart(dataOf([BOUGHT], []));
  act(() => result.current.setExit("SL", 99));
  expect(result.current.confirm).toMatchObject({
    title: "Set Stop Loss",
    text: "Stop Loss at 99.00 for 2.00 lots (sent as a SELL STOP order).",
  });
  await confirm();
  expect(sent).toMatchObject([{ qty_order: "150", type: "1", buy_sell: 2, price: "99" }]);
});

// The order is for 2 lots of 75. The lookup finds `BOUGHT` with those 150 units where there was no
// position before, so the lost order is reported as done.
test("an order whose response is lost is looked up in the account", async () => {
  respond = (operation) => {
    if (operation === "buy_sell") throw new TypeError("Failed to fetch");
    return operation === "load_symbol_position" ? { error: "False", position: BOUGHT } : undefined;
  };
  const { result, notify } = await showChart(dataOf([], []));
  act(() => result.current.order("buy", "market"));
  await waitFor(() => expect(notify).toHaveBeenCalledWith({ ok: true, message: "Done" }));
  expect(sent.map(({ operation }) => operation)).toEqual(["buy_sell", "load_symbol_position"]);
});

// The question and the request take the 75 units of the existing stop, and the request edits order
// 2 instead of adding another.
test("an existing stop loss is moved, and the question names the lots that are sent", async () => {
  const { result, confirm } = await showChart(dataOf([BOUGHT], [STOP]));
  act(() => result.current.setExit("SL", 99));
  expect(result.current.confirm).toMatchObject({
    title: "Modify Stop Loss",
    text: expect.stringContaining("for 1.00 lots"),
  });
  await confirm();
  expect(sent).toMatchObject([{ qty_order: "75", pending_edit: "1", pending_id: 2 }]);
});

// The order list is empty here just because it has not loaded, which must not be read as having no
// stop loss.
test("no stop loss is set before it is known whether there is one", async () => {
  const { result, notify } = await showChart({ ...dataOf([BOUGHT], []), loaded: { orders: false } });
  act(() => result.current.setExit("SL", 99));
  expect(result.current.confirm).toBeUndefined();
  expect(notify).toHaveBeenCalledWith({ ok: false, message: expect.stringContaining("not loaded yet") });
});

// The account's lot size of 25 wins over the symbol's 75, so 75 units go out as 3 lots; by the
// symbol's it would be 1.
test("a moved order keeps its units by the account's own lot size", async () => {
  respond = (operation) =>
    operation === "symbol_qty" ? { error: "False", data: { lot_size: 25 } } : undefined;
  const { result, line, confirm } = await showChart(dataOf([], [STOP]), "mcx");
  // 98 is the price the order already has, so no question opens.
  act(() => result.current.dropLine(line(0), 98));
  expect(result.current.confirm).toBeUndefined();
  act(() => result.current.dropLine(line(0), 97));
  await confirm();
  expect(sent).toMatchObject([{ qty_order: "3", price: "97", pending_id: 2 }]);
});

// The close succeeds and the deletion is refused. The result is still a failure, since the stop
// left behind needs the user's attention.
test("closing the last position deletes its stop loss, and says when that fails", async () => {
  respond = (operation) =>
    operation === "cancel_pending" ? { error: "True", message: "Locked" } : undefined;
  const { result, line, confirm } = await showChart(dataOf([BOUGHT], [STOP]));
  act(() => result.current.closeLine(line(0)));
  expect(result.current.confirm?.text).toBe(
    "#1 BUY 2.00 at 100.00 · P/L – · its SL / TP orders are deleted too",
  );
  expect(await confirm()).toEqual({
    ok: false,
    message: expect.stringContaining("0/1 deleted. Locked"),
  });
  // The order matters: the position is closed first, and then its exit is deleted.
  expect(sent).toMatchObject([{ standing_id: 1 }, { pending_id: 2, user_id: "7", user: "1" }]);
});

// With an empty `buy_sell` the order has no side. The move is still asked, but `placeOrder`
// refuses it before sending; closing the position then leaves the order alone.
test("an order of unknown side is neither moved nor taken for a stop loss", async () => {
  const { result, line, confirm } = await showChart(dataOf([BOUGHT], [{ ...STOP, buy_sell: "" }]));
  act(() => result.current.dropLine(line(1), 97));
  expect(await confirm()).toEqual({ ok: false, message: expect.stringContaining("not known whether") });
  expect(sent).toEqual([]);
  act(() => result.current.closeLine(line(0)));
  await confirm();
  // `notify` was already called for the refused move, so `confirm` returns before this request is
  // certain to be out.
  await waitFor(() => expect(sent).toMatchObject([{ operation: "sq_single" }]));
});

// The stop may still protect position 9, so a single request goes out.
test("closing one of two positions leaves the stop loss", async () => {
  const { result, line, confirm } = await showChart(dataOf([BOUGHT, { ...BOUGHT, id: 9 }], [STOP]));
  act(() => result.current.closeLine(line(0)));
  await confirm();
  expect(sent).toMatchObject([{ operation: "sq_single" }]);
});

// The first rerender brings new arrays with the same id, side and size, so the fingerprint holds.
// Without the position it changes, and the question is dropped.
test("a question survives a reload, but not the end of its position", async () => {
  const { result, rerender } = await showChart(dataOf([BOUGHT], []));
  act(() => result.current.setExit("SL", 99));
  rerender(dataOf([BOUGHT], []));
  expect(result.current.confirm).toBeDefined();
  rerender(dataOf([], []));
  expect(result.current.confirm).toBeUndefined();
});

// Indian time is 5:30 ahead of UTC, so 14:00 becomes 08:30. Markers count in seconds, and month 1
// in `Date.UTC` is February.
test("a trade is marked at its Indian time, whatever the device's zone", () => {
  const { trades } = readTradeBook({ trade: [{ date_created: "2026-02-05 14:00:00", rate: 100 }] });
  expect(markersOf(trades)).toMatchObject([{ time: Date.UTC(2026, 1, 5, 8, 30) / 1000 }]);
});
