/*
 * Checks a manual trade from typed form or pasted text to the request that reaches the backend.
 * The first half calls the form, paste and request functions directly. The second half renders the
 * hook against a stubbed backend that records each trade request in `sent`, while fake timers make
 * the pauses between queued rows exact. Both halves share the symbols in `LISTS`, and `beforeEach`
 * resets the recorded trades and the responses, so a test sets its special responses itself. Most
 * hook tests submit by a double click, so they also prove that a trade goes out once.
 */
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import type { Instrument } from "@/core/symbols/instruments";
import { setSymbol, symbolAll } from "@/core/symbols/symbols";
import { shownToasts } from "@/core/toast";
import { shownQuantity } from "../order/quantity";
import { manualOrderRequest, type TradeClient } from "./actions";
import {
  EMPTY_FORM,
  formProblem,
  type ManualTradeForm,
  tradeOf,
  withAmount,
  withMode,
  withSearch,
  withSymbol,
} from "./form";
import { parseTradePaste } from "./paste";
import { mergeTradeSymbols } from "./symbols";
import { useManualTrade } from "./useManualTrade";
import { PANEL, SCREEN } from "./variants";

/**
 * The record's own id and `symbol_id` differ on purpose: GOLD has 1 and 901, so a request that
 * carried the wrong one would show.
 */
const record = (id: number, name: string, type: string) => ({
  id,
  symbol_id: 900 + id,
  symbol: `${name}FUT`,
  symbol_display: name,
  type,
  lot_size: 100,
});
/**
 * TWIN repeats GOLD's id 1 in a list that is merged later, which gives the merge a duplicate to
 * drop.
 */
const LISTS = {
  live_symbol_mcx: [record(1, "GOLD", "mcx")],
  live_symbol_sgx_future: [record(2, "SGX", "sgx")],
  live_symbol_ncdex: [record(3, "JEERA", "ncdex")],
  nse_cash: [record(1, "TWIN", "nse_cash"), record(4, "RIVER", "nse_cash")],
};
// This runs while the file loads, because the `test.each` tables below need the merged instruments
// before any `beforeEach` has run.
setSymbol(LISTS);
const symbols = mergeTradeSymbols(symbolAll.getState());
/**
 * The positions follow the merge order of the lists, not the ids. TWIN is dropped, so the fourth
 * entry is RIVER.
 */
const [gold, sgx, jeera, river] = symbols as [Instrument, Instrument, Instrument, Instrument];
const target = { accountId: "7", password: "1234", convertsLots: true };
/**
 * The symbol comes first because choosing one settles whether the amount counts lots or units, and
 * may empty an amount typed before.
 */
const filled = (symbol: Instrument, amount: string) => withAmount(withSymbol(EMPTY_FORM, symbol), amount);

test("of two symbols with one id the earlier list wins", () => {
  expect(symbols.map(({ name }) => name)).toEqual(["GOLD", "SGX", "JEERA", "RIVER"]);
});

// Each row gives a form, the lot size at sending and the quantity sent. GOLD's 2.5 lots go out as
// lots, not as 250 units. JEERA's 0.07 lots become 7 units, although 0.07 * 100 is
// 7.000000000000001 in floating point. SGX's 100 units are 3.33… lots of 30, and turning the
// rounded lots back into units would miss 100.
test.each<[string, ManualTradeForm, number, string]>([
  ["lots of an MCX symbol", filled(gold, "2.5"), 100, "2.5"],
  ["units of an NCDEX symbol, without binary noise", filled(jeera, "0.07"), 100, "7"],
  ["units by a lot size that arrived after typing", filled(jeera, "2"), 30, "60"],
  ["a grouped number", filled(sgx, "1,250"), 100, "1250"],
  ["the exact units behind rounded lots", withMode(filled(sgx, "100"), "lot", 30), 30, "100"],
])("the request carries %s", (_, form, lotSize, sent) => {
  expect(manualOrderRequest(tradeOf(form, lotSize), target).qty_order).toBe(sent);
});

/**
 * 200 units at 100 a lot, so the form now reads 2 lots of a symbol that can also be entered in
 * units.
 */
const inLots = withMode(filled(sgx, "200"), "lot", 100);

// A number survives a change of symbol only if it keeps its meaning. 300 units must not turn into
// 300 lots of GOLD, so the text is emptied and only the mode changes.
test.each<[string, ManualTradeForm, Instrument, ManualTradeForm["quantity"]]>([
  ["units do not become lots", filled(sgx, "300"), gold, { mode: "lot", text: "" }],
  ["lots do not become units", filled(gold, "2"), sgx, { mode: "qty", text: "" }],
  ["units stay where both are traded in units", filled(sgx, "300"), river, { mode: "qty", text: "300" }],
  ["lots stay where both can be entered in lots", inLots, river, { mode: "lot", text: "2" }],
  ["lots stay lots", inLots, gold, { mode: "lot", text: "2" }],
])("after a change of symbol %s, and the prices are empty", (_, form, next, quantity) => {
  const priced = { ...form, price: "77300", stopLoss: "77000" };
  const searched = withSearch(priced, "g");
  expect(searched.symbol).toBeUndefined();
  // It reads the same while there is no lot size to show it by.
  expect(shownQuantity(searched.quantity, 1).text).toBe(form.quantity.text);
  // Both ways to a new symbol must end alike: straight from the old one, or through a search that
  // has already unset it. On the second way the form has to remember what the typed number
  // counted.
  for (const changed of [withSymbol(priced, next), withSymbol(searched, next)])
    expect(changed).toMatchObject({ symbol: next, quantity, price: "", stopLoss: "" });
});

test("a price that is typed before a symbol is chosen stays", () => {
  expect(withSymbol({ ...EMPTY_FORM, price: "95" }, gold).price).toBe("95");
});

test("so does a quantity that the panel takes as typed", () => {
  // The last argument is the variant's `countsInLots`. With false the number has no unit to lose,
  // so it stays.
  expect(withSymbol(withAmount(EMPTY_FORM, "300"), river, false).quantity.text).toBe("300");
});

// Each row spoils one part of a form that is otherwise valid, a BUY of 1 lot of GOLD. A stop loss
// equal to the price, 100 and 100, is refused too.
test.each<[Partial<ManualTradeForm>, string | undefined]>([
  [{}, undefined],
  [{ quantity: { mode: "lot", text: "." } }, "Please enter a valid lot."],
  [{ quantity: filled(sgx, "12.5").quantity }, "Please enter a valid quantity."],
  [{ orderType: "LIMIT" }, "Please enter a valid price."],
  // Without a price it would trade at the market.
  [{ price: "6100,50" }, "Please enter a valid price."],
  [{ orderType: "STOPLOSS", price: "100" }, "Please enter a valid stop loss price."],
  [
    { orderType: "STOPLOSS", price: "100", stopLoss: "100" },
    "Stop loss must be below entry price for BUY orders.",
  ],
  [
    { orderType: "STOPLOSS", price: "100", stopLoss: "99", side: "sell" },
    "Stop loss must be above entry price for SELL orders.",
  ],
  [{ password: "123" }, "Please enter a valid trading password (minimum 4 characters)."],
])("a form with %j is refused with %j", (changes, refusal) => {
  // The message is the first element of the result, and a valid form gives undefined.
  expect(formProblem({ ...filled(gold, "1"), password: "1234", ...changes }, 100, SCREEN)?.[0]).toBe(refusal);
});

// Names match exactly, by code or by given name: `SGXFUT` finds SGX, while `gold` finds nothing
// and goes out by name without ids. A zero quantity and a heading vanish without being reported,
// since neither is a typing error worth returning.
test.each<[string, Fields | undefined]>([
  ["GOLD\t2.5\t\tsell\r", { qty_order: "2.5", price: 0, type: 1, symbol_id: 901, symbol_type: "mcx" }],
  ["SGXFUT\t1,250\t24,350.50\tS", { qty_order: "1250", price: 24350.5, type: 0, symbol: "SGX" }],
  ["gold\t125", { qty_order: "125", symbol: "gold", symbol_id: undefined, symbol_type: undefined }],
  ["GOLD\t0\t10", undefined],
  ["Symbol\tQty\tPrice", undefined],
])("the pasted line %j", (line, sent) => {
  const { trades, unreadable } = parseTradePaste(line, symbols);
  expect(trades.map((trade) => manualOrderRequest(trade, target))).toMatchObject(sent ? [sent] : []);
  expect(unreadable).toEqual([]);
});

// Each line has a digit in its quantity cell, so it can't pass for a heading. An unreadable or
// negative price holds back the whole line, because price 0 would trade at the market.
test.each(["GOLD\t0,5", "GOLD\t125abc", "GOLD\t1e3", "GOLD\t1\t6100,50", "GOLD\t1\tmarket", "GOLD\t1\t-5"])(
  "the pasted line %j is left in the field",
  (line) => {
    expect(parseTradePaste(line, symbols)).toEqual({ trades: [], unreadable: [line] });
  },
);

let sent: Fields[];
/** The backend's response to a trade, by symbol; the others are placed. */
let responses: Record<string, () => Fields | Response>;
/** Its response to anything else. */
let respond: (operation: string, data: Fields) => Fields | undefined;

beforeEach(() => {
  vi.useFakeTimers();
  storeSession({ userType: "1" });
  setSymbol(LISTS);
  sent = [];
  responses = {};
  respond = () => undefined;
  // A trade is recorded before its response is chosen, so refused and timed-out trades count as
  // sent as well. Other operations get a lot size of 10 unless the test sets `respond`.
  stubBackend((operation, data) => {
    if (operation !== "mtrade") return respond(operation, data) ?? { error: "False", data: { lot_size: 10 } };
    sent.push(data);
    return responses[String(data.symbol)]?.() ?? { error: "False" };
  });
});
// The hooks are unmounted first, while the session, the fake timers and the stubbed globals are
// still in place.
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The asynchronous advance lets promises settle between timers, which a run needs to get from one
 * row to the next.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const toasts = () => shownToasts.getState().map(({ message }) => message);
const sentNames = () => sent.map(({ symbol }) => symbol);

const CLIENT = { id: "7", label: "asha" };

function open(variant = SCREEN, client: TradeClient | null = CLIENT) {
  const { result, unmount, rerender } = renderHook(
    (chosen: TradeClient | null) => useManualTrade(variant, chosen ?? undefined),
    { initialProps: client },
  );
  act(() => result.current.edit({ password: "1234" }));
  // Both calls happen before React renders again, so the second sees the same state as the first.
  // They are not awaited, because a run sleeps on fake timers that move only when the test calls
  // `wait`.
  const doubleClick = () =>
    act(async () => {
      void result.current.submitManualTrade();
      void result.current.submitManualTrade();
    });
  // `trade` is a function because each render returns a new object, and a stored one would go
  // stale.
  return { trade: () => result.current, doubleClick, unmount, choose: rerender };
}

function openWithQueue() {
  const desk = open();
  act(() => void desk.trade().queuePaste("GOLD\t1\nSGX\t2\nJEERA\t3"));
  return { ...desk, queued: () => desk.trade().queue.rows.map(({ name }) => name) };
}

test.each([
  ["the screen converts by the account's lot size", SCREEN, "20"],
  ["the panel sends the number as typed", PANEL, 2],
])("a single trade is sent once and resets the form: %s", async (_, variant, qty_order) => {
  const { trade, doubleClick } = open(variant);
  act(() => trade().chooseSymbol(jeera));
  act(() => trade().setForm(withAmount(trade().form, "2")));
  // Lets the account's lot size arrive. Until then the screen refuses to place the trade.
  await wait(10);
  await doubleClick();
  await wait(10);
  expect(sent).toMatchObject([{ user_id: "7", qty_order, price: 0, password: "1234", type: 0 }]);
  expect(trade().form).toEqual(EMPTY_FORM);
});

test("units that are switched to lots before the account is chosen stay the same units", async () => {
  // The symbol's own lot size is 100 and the account's is 75, so 150 units read as 1.5 lots and
  // then as 2, while the request keeps 150.
  respond = () => ({ error: "False", data: { lot_size: 75 } });
  const { trade, doubleClick, choose } = open(SCREEN, null);
  act(() => trade().chooseSymbol(river));
  act(() => trade().setForm(withAmount(trade().form, "150")));
  act(() => trade().countIn("lot"));
  // By the symbol's own lot size, then by the account's.
  expect(trade().form.quantity.text).toBe("1.5");
  choose(CLIENT);
  await wait(10);
  expect(trade().form.quantity.text).toBe("2");
  await doubleClick();
  await wait(10);
  expect(sent).toMatchObject([{ symbol: "RIVER", qty_order: "150" }]);
});

// The row keeps the typed 2 lots and is counted anew: 200 units by the symbol's lot size of 100,
// 20 by account 7's 10, and 8 by account 8's 4.
test("a queued trade in lots is counted by the lot size of the account that it is sent for", async () => {
  respond = (operation, { user_id }) =>
    operation === "symbol_qty" ? { error: "False", data: { lot_size: user_id === "7" ? 10 : 4 } } : undefined;
  const { trade, doubleClick, choose } = open(SCREEN, null);
  act(() => trade().chooseSymbol(jeera));
  act(() => trade().setForm(withAmount(trade().form, "2")));
  act(() => trade().queueFormTrade());
  await wait(10);
  expect(trade().queue.rows).toMatchObject([{ quantity: 200 }]);
  choose(CLIENT);
  await wait(10);
  expect(trade().queue.rows).toMatchObject([{ quantity: 20 }]);
  choose({ id: "8", label: "meera" });
  // Not before the new account's lot size is known.
  await doubleClick();
  await wait(10);
  expect([trade().queue.rows[0]?.quantity, sent]).toEqual([8, []]);
  await wait(1000);
  await doubleClick();
  await wait(10);
  expect(sent).toMatchObject([{ user_id: "8", qty_order: "8" }]);
});

test("a wrong password is tried once for the whole queue, which stays", async () => {
  responses.GOLD = () => ({ error: "True", message: "Wrong password" });
  const { doubleClick, queued } = openWithQueue();
  await doubleClick();
  // Long enough for the two 500 ms pauses that the other rows would have needed, so their absence
  // shows that the run stopped.
  await wait(2000);
  expect([sentNames(), queued()]).toEqual([["GOLD"], ["GOLD", "SGX", "JEERA"]]);
});

test("rows go 500 ms apart; only the refused one stays and is sent again", async () => {
  responses.SGX = () => ({ error: "True" });
  const { trade, doubleClick, queued } = openWithQueue();
  await doubleClick();
  // GOLD goes at 0 ms, SGX at 500 and JEERA at 1000. The checks at 499 and 1099 ms lie just before
  // the second row and just after the last.
  await wait(499);
  expect(sentNames()).toEqual(["GOLD"]);
  await wait(600);
  expect(queued()).toEqual(["SGX"]);
  expect(trade().queue.results.map(({ message }) => message)).toEqual(["Placed", "Failed", "Placed"]);
  expect(toasts()).toContain("2 trades placed successfully! 1 failed.");

  responses = {};
  await doubleClick();
  await wait(10);
  // The queue is empty but still shown, because its results stay for 2000 ms after a run without
  // failures. Nothing can be submitted, as the form has no symbol.
  expect([queued(), trade().canSubmit, trade().queue.isShown]).toEqual([[], false, true]);
  await wait(2000);
  expect(sentNames()).toEqual(["GOLD", "SGX", "JEERA", "SGX"]);
  expect([trade().queue.results, trade().form.password, trade().queue.isShown]).toEqual([[], "", false]);
});

test("an unknown outcome stops the run, and its row is never sent again", async () => {
  // A gateway timeout doesn't tell whether the trade was made. The row therefore leaves the queue,
  // and its result outlasts the next run.
  responses.SGX = () => new Response("", { status: 504 });
  const { trade, doubleClick, queued } = openWithQueue();
  await doubleClick();
  await wait(2000);
  expect(queued()).toEqual(["JEERA"]);
  await doubleClick();
  await wait(3000);
  expect(sentNames()).toEqual(["GOLD", "SGX", "JEERA"]);
  expect(trade().queue.results).toMatchObject([{ row: { name: "SGX" }, status: "unknown" }]);
});

test("a run goes on when its screen is left, and what was not placed is named until it has been read", async () => {
  responses.SGX = () => ({ error: "True", message: "No margin" });
  const { doubleClick, unmount } = openWithQueue();
  await doubleClick();
  unmount();
  // The message has no time limit, so it is still there after a minute.
  await wait(60_000);
  expect(sentNames()).toEqual(["GOLD", "SGX", "JEERA"]);
  expect(shownToasts.getState()[0]).toMatchObject({
    message: "Not placed for asha: 1 trade",
    detail: "BUY SGX (2): No margin",
    duration: Number.POSITIVE_INFINITY,
  });
});

test("whoever comes back during a run can trade for another account only", async () => {
  const left = openWithQueue();
  await left.doubleClick();
  left.unmount();
  // The second screen has no progress of its own, but it shares the busy state kept under the
  // account's id. Account 8 has another key and is free at once.
  const { trade, choose } = open();
  act(() => trade().chooseSymbol(gold));
  expect([trade().queue.isWaiting, trade().canSubmit]).toEqual([true, false]);
  choose({ id: "8", label: "meera" });
  expect([trade().queue.isWaiting, trade().canSubmit]).toEqual([false, true]);
  choose(CLIENT);
  await wait(2000);
  expect([trade().queue.isWaiting, trade().canSubmit]).toEqual([false, true]);
});

test.each([
  ["SGX", "Not placed for asha: 1 trade", "BUY JEERA (3)\nMay have been placed: BUY SGX (2)"],
  ["JEERA", "Look at the trades of asha", "May have been placed: BUY JEERA (3)"],
])("a logout while %s is being sent names it", async (symbol, message, detail) => {
  // The session changes while the request is on its way, so its answer belongs to a login that is
  // over. That trade is in doubt, and rows after it are not sent.
  responses[symbol] = () => {
    storeSession({ token: "next" });
    return { error: "False" };
  };
  const { doubleClick, unmount } = openWithQueue();
  await doubleClick();
  unmount();
  await wait(2000);
  expect(shownToasts.getState()).toContainEqual(expect.objectContaining({ message, detail }));
});

test.each<Record<string, string>>([{ userType: "4" }, { userType: "1", invester: "1" }])(
  "the login %j sends nothing",
  async (login) => {
    const { doubleClick } = openWithQueue();
    // The login changes after the queue is filled, so it is the sending that must refuse each row.
    act(() => storeSession(login));
    await doubleClick();
    await wait(1100);
    expect(sent).toEqual([]);
    expect(toasts()).toContain("All trades failed to place.");
  },
);
