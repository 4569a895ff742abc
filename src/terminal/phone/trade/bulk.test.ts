/*
 * Checks which rows each bulk label takes, by running the real predicates over small lists and
 * comparing the ids. Both tests pass a chosen row, so the groups for its symbol are covered too.
 */
import { expect, test } from "vitest";
import type { Deal } from "@/portfolio";
import { ordersOf, positionsOf } from "../../model/testing";
import { type Group, orderGroups, positionGroups } from "./bulk";

const GOLD = { symbol_id: 1, symbol: "GOLD" };
const OIL = { symbol_id: 2, symbol: "OIL" };

/**
 * Maps each label to the ids of its members. The result is an object, so the order of the groups
 * is not tested.
 */
const members = <Row extends Deal>(groups: Group<Row>[], rows: readonly Row[]) =>
  Object.fromEntries(groups.map(([label, isMember]) => [label, rows.filter(isMember).map(({ id }) => id)]));

test("each bulk operation closes the positions that it names", () => {
  const positions = positionsOf(
    { ...GOLD, buy_sell: 0 },
    { ...GOLD, buy_sell: 1 },
    { ...OIL, buy_sell: "0" },
  );
  // Indexed by id minus 1: position 1 gains, 2 loses, and 3 stands at 0 and belongs to neither
  // profit group.
  const profits = [5, -5, 0];
  expect(
    members(
      positionGroups(({ id }) => profits[Number(id) - 1] ?? 0, positions[1]),
      positions,
    ),
  ).toEqual({
    "Close All Positions": [1, 2, 3],
    "Close Profitable Positions": [1],
    "Close Losing Positions": [2],
    "Close Buy Positions": [1, 3],
    "Close Sell Positions": [2],
    "Close GOLD Positions": [1, 2],
    "Close GOLD Sell Positions": [2],
  });
});

test("each bulk operation deletes the orders that it names", () => {
  // In these rows a `limit_sl` of 0 is read as a limit order and 1 as a stop order.
  const buy = (limit_sl: number) => ({ buy_sell: 0, limit_sl });
  const orders = ordersOf({ ...GOLD, ...buy(0) }, { ...GOLD, ...buy(1) }, { ...OIL, ...buy(0) });
  expect(members(orderGroups(orders[0]), orders)).toEqual({
    "Delete All Orders": [1, 2, 3],
    "Delete Limit Orders": [1, 3],
    "Delete Stop Orders": [2],
    "Delete GOLD Orders": [1, 2],
    "Delete GOLD Buy Limit Orders": [1],
  });
});
