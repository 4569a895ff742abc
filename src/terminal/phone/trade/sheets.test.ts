import { expect, test } from "vitest";
import { ordersOf, positionsOf } from "../../model/testing";
import { isOutdated } from "./TradeSheets";

const ROW = { symbol: "GOLD", buy_sell: 0, qty: 100 };

test.each([
  ["a reload without changes", [ROW], false],
  ["a partial close", [{ ...ROW, qty: 50 }], true],
  ["a close", [], true],
])("after %s, the question about a position is outdated: %j", (_, rows, expected) => {
  const [position] = positionsOf(ROW);
  if (!position) throw new Error("No position was read");
  expect(isOutdated({ name: "position", position }, positionsOf(...rows), ordersOf(ROW))).toBe(expected);
});

test("a bulk sheet that no row opened stays", () => {
  expect(isOutdated({ name: "orders" }, [], [])).toBe(false);
});
