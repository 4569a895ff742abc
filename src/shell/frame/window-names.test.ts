import { expect, onTestFinished, test, vi } from "vitest";
import { openOrderPanel } from "@/core/entry-points";
import "./window-names";

const ORDER = { id: 8, symbol_id: 5, quantity: "200", rate: "95.5", price: 90, buy_sell: "1", limit_sl: 1 };

test.each([
  ["a plain record starts a new order", ORDER, undefined],
  [
    "`pending_edit` modifies the order",
    { ...ORDER, pending_edit: "1" },
    expect.objectContaining({ id: 8, side: "sell", kind: "stop", qty: 200, price: 95.5 }),
  ],
  [
    "an order that names no side is not taken for a sell",
    { ...ORDER, pending_edit: "1", buy_sell: 2 },
    expect.objectContaining({ side: undefined }),
  ],
])("EditBuySellOpen: %s", (_, symboldata, pending) => {
  const open = vi.fn();
  onTestFinished(openOrderPanel.provide(open));
  Object.assign(window, { symboldata, symboldata_buy_sell: 0 });
  window.EditBuySellOpen?.();
  expect(open).toHaveBeenCalledWith(expect.objectContaining({ record: symboldata }), "buy", pending);
});
