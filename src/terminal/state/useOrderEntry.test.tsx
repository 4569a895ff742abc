/*
 * Tests the order ticket on a waiting order, from reading its record to the fields sent to a
 * stubbed backend. The modify helper renders useTicket inside TestLayout, waits until the lots are
 * shown and returns the means to send, to inspect what was sent and to leave the order. The tests
 * cover the side, the volume and the refusal to send.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test } from "vitest";
import { loads } from "@/core/api/cache";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { sleep } from "@/core/sleep";
import { instrumentOf } from "../model/instruments";
import { ordersOf } from "../model/testing";
import { useTerminal } from "./terminal";
import { TestLayout } from "./testing";
import { useTicket } from "./useOrderEntry";

// The load cache outlives the rendered hook, so without clearing it a test could start from the
// data of the one before.
afterEach(() => {
  cleanup();
  loads.clear();
  emptyDevice();
});

/** Opens the ticket on an order of 150 units in lots of 75, for an account whose own lots are of 25. */
async function modify(buy_sell: unknown) {
  storeSession({ userType: "4" });
  // Collects only the fields of buy_sell requests; the loads that the layout makes are answered
  // but not recorded.
  const sent: Fields[] = [];
  const row = { id: 3, status: 0, symbol_id: 5, type: "mcx", qty: 150, lot_size: 75, price: 90, buy_sell };
  stubBackend((operation, fields) => {
    if (operation === "buy_sell") sent.push(fields);
    return { error: "False", data: operation === "symbol_qty" ? { lot_size: 25 } : {}, pending: [row] };
  });
  const [order] = ordersOf(row);
  if (!order) throw new Error("No order was read");
  const instrument = instrumentOf(order, []);
  const rules = { startPrice: () => undefined, keepsType: false };
  const { result, rerender } = renderHook(
    (pending?: typeof order) => ({
      ...useTicket(instrument, pending, rules),
      notice: useTerminal().notice,
    }),
    { wrapper: TestLayout, initialProps: order },
  );
  // Waits for the account's own lot size: 150 units in lots of 25 are 6.00 lots, while the
  // record's lots of 75 would give 2.00.
  await waitFor(() => expect(result.current.lots).toBe("6.00"));
  const send = () => act(() => result.current.send(result.current.type?.side));
  return { result, send, sent, leave: () => rerender(undefined) };
}

// The side may arrive as a number or as a string, and is sent as type. The first send leaves the
// lots untouched and so passes on the exact 150 units, sent as 6; the second passes on the typed
// 7.
test.each([
  [0, "0"],
  ["1", "1"],
])("a modified order of side %j keeps it, and its lots are the account's own", async (buy_sell, type) => {
  const { result, send, sent } = await modify(buy_sell);
  await send();
  act(() => result.current.setLots("7.00"));
  await act(() => sleep(500));
  await send();
  const order = { type, buy_sell: 1, price: "90", pending_edit: "1" };
  expect(sent).toMatchObject([
    { ...order, qty_order: "6" },
    { ...order, qty_order: "7" },
  ]);
});

test("a new order does not start with the volume of one that was only looked at", async () => {
  const { result, leave } = await modify(0);
  // Rendering without the order turns the ticket into a new one, which must show the last used
  // lots and not the 6.00 of the order.
  leave();
  expect(result.current.lots).toBe("1.00");
});

// An empty buy_sell gives an undefined side. The order still opens with its kind, but sending ends
// in a notice and no request goes out.
test("an order whose record names neither side cannot be modified", async () => {
  const { result, send, sent } = await modify("");
  expect(result.current.type).toMatchObject({ side: undefined, kind: "limit" });
  await send();
  expect(result.current.notice).toMatchObject({
    ok: false,
    message: "It is not known whether this order buys or sells.",
  });
  expect(sent).toEqual([]);
});
