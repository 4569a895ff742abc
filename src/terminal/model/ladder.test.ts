/*
 * Checks the rows of the price ladder, the kind of order that a row stages and the short form of
 * volumes.
 */
import { expect, test } from "vitest";
import type { QuoteTick } from "@/core/channel/quotes";
import { ladderRows, shortVolume, stageOrder } from "./ladder";

const rowsOf = (quote: QuoteTick) => ladderRows(quote, 2).map(({ price, volume }) => [price, volume]);

// Without a second level the step is 0.05, so the asks run from 100.05 up to 100.50 and the bids
// from 100 down to 99.55.
test("one level a side gives ten rows each, five ticks apart", () => {
  const rows = rowsOf({ Bid: 100, BidQty: 7, Ask: 100.05, AskQty: 9 });
  expect(rows).toHaveLength(20);
  expect([rows[0], rows[9], rows[10], rows[19]]).toEqual([
    [100.5, 0],
    [100.05, 9],
    [100, 7],
    [99.55, 0],
  ]);
});

// Sorted, the best asks are 100.05 and 100.10, which makes the step 0.05 and leaves 100.15 without
// volume.
test("the first two levels set the step, and a gap in the book stays empty", () => {
  const rows = rowsOf({ Ask: 100.05, AskQty: 1, Ask1: 100.2, AskQty1: 3, Ask2: 100.1, AskQty2: 2 });
  expect(rows.slice(-4)).toEqual([
    [100.2, 3],
    [100.15, 0],
    [100.1, 2],
    [100.05, 1],
  ]);
});

// A bid of 0.15 gives rows at 0.15, 0.10 and 0.05; the next would be 0.
test.each<[string, QuoteTick, number]>([
  ["no quote", {}, 0],
  ["a side that has emptied", { Bid: 0, Bid1: 99, BidQty1: 5, LTP: 100 }, 0],
  ["prices that would reach zero", { Bid: 0.15 }, 3],
])("%s offers no price", (_, quote, count) => expect(rowsOf(quote)).toHaveLength(count));

// A row exactly in the middle counts as not above it, as the third case shows.
test.each([
  ["Ask", 101, { Bid: 100, Ask: 101 }, "stop", "limit"],
  ["Bid", 100, { Bid: 100, Ask: 101 }, "limit", "stop"],
  ["Ask", 100, { Bid: 100, Ask: 100 }, "limit", "stop"],
  ["Ask", 105, { Bid: 0, Ask: 101 }, "stop", "limit"],
] as const)("an %s row at %d in %o stages a buy %s or a sell %s", (side, price, quote, buy, sell) => {
  expect(stageOrder("buy", { side, price }, quote)).toEqual({ side: "buy", kind: buy, price });
  expect(stageOrder("sell", { side, price }, quote).kind).toBe(sell);
});

test("volumes are shortened from a thousand", () => {
  expect([999, 1500, 2_500_000].map((volume) => shortVolume(volume, 1))).toEqual([
    undefined,
    "1.5K",
    "2.50M",
  ]);
});
