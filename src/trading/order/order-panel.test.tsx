/*
 * Drives the mounted order panel against a stubbed backend and checks the requests, toasts and
 * fields that result. Each `buy_sell` request is recorded in `orders` and stays unanswered until
 * the test calls `answerOrder`; other operations are answered at once from `answers`. These
 * variables and the load cache are shared by all tests, so they are reset around each one.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { MemoryRouter } from "react-router";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loads, reloadOperations } from "@/core/api/cache";
import type { SymbolFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import { openOrderPanel } from "@/core/entry-points";
import { readPlacedOrder } from "@/core/placed-order";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { readInstrument } from "@/core/symbols/instruments";
import { setSymbol } from "@/core/symbols/symbols";
import { shownToasts } from "@/core/toast";
import type { Side } from "@/core/valuation/positions";
import { OrderPanelHost } from "./OrderPanelHost";

const GOLD = { symbol_id: 5, symbol: "GOLD", type: "mcx", lot_size: 100 };
/**
 * At 100 units a lot, the minimum is 1 lot and the maximum per order 10 lots.
 */
const LIMITS = { lot_size: 100, min_qty: 100, qty_per_order: 1000, total_quantity: 5000 };

const orders: Fields[] = [];
let answers: Fields;
/**
 * Set anew by each `buy_sell` request, so a test has to wait until its order has arrived before it
 * calls this.
 */
let answerOrder: (answer: Fields) => void;

beforeEach(() => {
  answers = {
    symbol_qty: { data: LIMITS },
    load_symbol_position: { position: null },
  };
  // `answers` is read at the time of the request, so a test can change an entry while the panel is
  // open. An entry's own `error` replaces the default one, and an operation without an entry gets
  // just that default.
  stubBackend((operation, data) => {
    if (operation !== "buy_sell") return { error: "False", ...(answers[operation] as Fields) };
    orders.push(data);
    return new Promise<Fields>((resolve) => {
      answerOrder = resolve;
    });
  });
});
afterEach(() => {
  cleanup();
  // A cached answer would otherwise be served to the next test in place of its own.
  loads.clear();
  orders.length = 0;
  vi.unstubAllGlobals();
});

/**
 * The session and the width are set before the render, and the panel is opened only once its host
 * is mounted. The width picks the layout: at 1440 the lots field is labelled "Lot", at 390 "Lots".
 */
async function show(width: number, symbol: SymbolFields, side?: Side, login: Record<string, string> = {}) {
  emptyDevice();
  storeSession({ appSound: "0", ...login });
  Reflect.get(window, "happyDOM").setViewport({ width });
  render(<OrderPanelHost />, { wrapper: MemoryRouter });
  await act(async () => openOrderPanel(readInstrument(symbol), side));
}

const press = (name: string | RegExp) => fireEvent.click(screen.getByRole("button", { name }));
const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const lastToast = () => shownToasts.getState()[0]?.message;

test("two presses send one order, and its outcome is shown when the panel has closed", async () => {
  await show(1440, GOLD, "buy");
  type("Lot", "2");
  const submit = screen.getByRole("button", { name: "Submit Order" });
  // A guard that relies on a rendered disabled button would let the second click and the Enter key
  // through.
  await act(async () => {
    // No render happens between these.
    submit.click();
    submit.click();
    document.body.dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", bubbles: true }));
  });
  await waitFor(() => expect(orders).toHaveLength(1));
  // `mcx` orders carry lots, so the 2 goes out as typed and is not multiplied by 100.
  expect(orders[0]).toMatchObject({ qty_order: "2", type: "0", buy_sell: 0 });
  fireEvent.keyDown(document.body, { key: "Escape" });
  await waitFor(() => expect(screen.queryByRole("dialog")).toBeNull());

  // Opened again, the panel waits for that order.
  await act(async () => openOrderPanel(readInstrument(GOLD), "buy"));
  screen.getByText("Processing Order...");
  await act(async () => answerOrder({ error: false, message: "Bought." }));
  await waitFor(() => expect(lastToast()).toBe("Bought."));
  expect(orders).toHaveLength(1);
});

test("the keys + and − choose the side and start the order anew", async () => {
  await show(1440, GOLD, "buy");
  type("Lot", "2");
  // The key is pressed inside the quantity field, so it must work as a shortcut there too. The 2
  // typed for the buy must not carry over to the sell.
  fireEvent.keyDown(screen.getByLabelText("Lot"), { key: "-" });
  screen.getByText("SELL");
  expect(screen.getByLabelText<HTMLInputElement>("Lot").value).toBe("");
  expect(lastToast()).toBe("Switched to SELL mode");
});

test("a phone refuses what the limits do not allow before it asks the backend", async () => {
  await show(390, GOLD);
  // Half a lot is 50 units, below the minimum of 100.
  type("Lots", "0.5");
  // The warning depends on the loaded limits, so waiting for it makes sure that they are in place
  // before the press.
  await screen.findByText("Min lot: 1.00");
  press(/BUY BY MARKET/);
  expect(lastToast()).toBe("Minimum quantity required is 100 (1 Lots)");

  press("QTY");
  // 150.5 lies within the limits, so the refusal can only come from its fraction.
  type("Quantity", "150.5");
  press(/BUY BY MARKET/);
  screen.getByText("Decimal quantity is not allowed in Qty mode");
  expect(lastToast()).toBe("Decimal quantity is not allowed in Qty mode. Whole numbers only.");
  expect(orders).toHaveLength(0);
});

// 150 units are 5 lots of 30 and 2 lots of 75. Multiplying the shown 5 by the new lot size would
// order 375 units.
test("units that are shown in lots stay the same units when the account's lot size changes", async () => {
  answers.symbol_qty = { data: { lot_size: 30 } };
  await show(390, { ...GOLD, type: "nse" });
  type("Quantity", "150");
  press("LOT");
  expect(screen.getByLabelText<HTMLInputElement>("Lots").value).toBe("5");
  answers.symbol_qty = { data: { lot_size: 75 } };
  // Loads the terms again while the panel stays open, which now brings the lot size of 75.
  await act(async () => reloadOperations(["symbol_qty"]));
  await waitFor(() => expect(screen.getByLabelText<HTMLInputElement>("Lots").value).toBe("2"));
  press(/BUY BY MARKET/);
  await waitFor(() => expect(orders).toMatchObject([{ qty_order: "150" }]));
});

test("a changed order keeps its own units, and only its own side can be pressed", async () => {
  const placed = { id: 9, status: 0, qty: 100, price: 95, buy_sell: 1, limit_sl: 1 };
  // 100 units are no whole number of lots of 30, so a round trip through rounded lots could change
  // them.
  const order = { ...GOLD, type: "nse", lot_size: 30, ...placed };
  answers.load_pending = { pending: [order] };
  await show(390, GOLD);
  await act(async () => openOrderPanel(readInstrument(order), undefined, readPlacedOrder(order)));
  expect(window.symboldata).toEqual({ ...order, pending_edit: "1" });
  type("STOP LOSS", "94.5");
  expect(screen.queryByRole("button", { name: /BUY BY/ })).toBeNull();
  press("SELL BY STOP");
  await waitFor(() => expect(orders).toHaveLength(1));
  // A sell is 1 in the record of the order but 2 in the request that changes it, so the two must
  // not be mixed up.
  expect(orders[0]).toMatchObject({ qty_order: "100", price: "94.5", type: "1", buy_sell: 2, pending_id: 9 });
  // The text "False" counts as success, and an answer without a message still leads to the panel's
  // own confirmation.
  await act(async () => answerOrder({ error: "False" }));
  await screen.findByText("ORDER PLACED!");
});

test("a view-only login opens nothing", async () => {
  await show(1440, GOLD, "buy", { invester: "1" });
  expect(screen.queryByRole("dialog")).toBeNull();
});

test("a reopened panel does not offer to close the position of its last opening", async () => {
  answers.load_symbol_position = { position: { id: 1, symbol_id: 5, qty: 100, buy_sell: 0, rate: 90 } };
  await show(1440, GOLD, "buy");
  await screen.findByText("CLOSE POSITION");
  // Swapped before the second opening, so a position that still shows can only be left over from
  // the first.
  answers.load_symbol_position = { error: "True" };
  await act(async () => openOrderPanel(readInstrument(GOLD), "buy"));
  expect(screen.queryByText("CLOSE POSITION")).toBeNull();
  // The check runs twice: right after the opening, when old data could still show, and again when
  // all loads have ended.
  await waitFor(() => expect(loads.isFetching()).toBe(0));
  expect(screen.queryByText("CLOSE POSITION")).toBeNull();
});

test("a host page can read the open panel's symbol and side, until it closes", async () => {
  await show(1440, GOLD, "sell");
  expect([window.symboldata, window.symboldata_buy_sell]).toEqual([GOLD, 1]);
  press("Cancel");
  expect([window.symboldata, window.symboldata_buy_sell]).toEqual([undefined, undefined]);
});

/** What the account's terms lack comes from the symbol's record, and what that lacks from the symbol lists. */
test.each<[string, SymbolFields, string, Fields | undefined]>([
  [
    "a position's record",
    { symbol_id: "5", symbol: "GOLD", type: "", expiry_date: "", lot_size: undefined, digit: undefined },
    "150",
    { qty_order: "2", symbol_id: "5", symbol: "GOLD FUT", symbol_type: "mcx" },
  ],
  ["a lot size as text", { ...GOLD, lot_size: "75" }, "150", { qty_order: "2", symbol_id: "5" }],
  ["a lot size of 0", { ...GOLD, lot_size: 0 }, "150", { qty_order: "2" }],
  ["a lot size under its other name", { ...GOLD, lot_size: "", lotSize: "50" }, "150", { qty_order: "3" }],
  [
    "an unlisted symbol without a lot size",
    { symbol_id: 6, symbol: "TIN", type: "mcx" },
    "150",
    { qty_order: "150" },
  ],
  ["no type", { symbol_id: 6, symbol: "TIN", symbol_type: "mcx" }, "150", undefined],
  ["only another id", { id: 5, symbol: "TIN", type: "nse" }, "150", { symbol_id: "" }],
])("an order for %s", async (_, symbol, units, request) => {
  // With no terms from the account, the lot size has to come from the symbol's record or from the
  // lists.
  answers.symbol_qty = {};
  await show(1440, GOLD);
  // The list says 75 where the panel was first opened with 100, so the request shows which of them
  // was used.
  setSymbol({ live_symbol_mcx: [{ ...GOLD, symbol_display: "GOLD FUT", lot_size: "75" }] });
  await act(async () => openOrderPanel(readInstrument(symbol), "buy"));
  press("Qty");
  // Entering units on a segment that sends lots exposes the lot size: 150 becomes 2 at 75, 3 at
  // 50, and stays 150 for the symbol that has none.
  type("Quantity", units);
  press("Submit Order");
  // Gives pending promises time to run. Otherwise the row that expects no order would pass before
  // one could be sent.
  await act(async () => {});
  expect(orders).toMatchObject(request ? [request] : []);
});
