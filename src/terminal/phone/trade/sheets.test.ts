/*
 * Checks when a sheet over the Trade tab counts as outdated after the lists were reloaded. Each
 * case pairs the position's menu with its closing question, as only the question survives a
 * partial close.
 */
import { expect, test } from "vitest";
import { ordersOf, positionsOf } from "../../model/testing";
import { isOutdated } from "./TradeSheets";

const ROW = { symbol: "GOLD", buy_sell: 0, qty: 100 };

test.each([
  ["a reload without changes", [ROW], [false, false]],
  ["a partial close", [{ ...ROW, qty: 50 }], [true, false]],
  ["a turn", [{ ...ROW, buy_sell: 1 }], [true, true]],
  ["a close", [], [true, true]],
])(
  "after %s, a position's menu and the question before its closing are outdated: %j",
  (_, rows, expected) => {
    // Read separately from the reloaded rows, so the match can't rest on object identity.
    const [position] = positionsOf(ROW);
    if (!position) throw new Error("No position was read");
    const sheets = (["position", "close"] as const).map((name) => ({ name, position }));
    expect(sheets.map((sheet) => isOutdated(sheet, positionsOf(...rows), ordersOf(ROW)))).toEqual(expected);
  },
);

test("a bulk sheet that no row opened stays", () => {
  expect(isOutdated({ name: "orders" }, [], [])).toBe(false);
});
