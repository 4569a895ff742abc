/*
 * Follows positions from their raw response fields to a live profit and on to the sums of a
 * `Tally`. The table values single positions directly; the later tests send quotes through one
 * shared channel and let `valuePositions` or `valueAccounts` fill a tally of their own. Quotes
 * outlast a test, so the order of the tests and their symbol ids matter.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { openTestChannel } from "../channel/testing";
import { computeLivePnl, readSidedPositions, toValuedPosition } from "./positions";
import { Tally } from "./tally";
import { valueAccounts, valuePositions } from "./useLiveValuation";

const buy = { id: 1, symbol_id: 5, buy_sell: 0, qty: "10", rate: "100" };
const sell = { id: 2, symbol_id: 5, buy_sell: 1, qty: 5, rate: 200 };
const dollars = { ...buy, type: "us_stock", rupee_dollar: 0, dollar_rate: 83 };

// A dollar position multiplies its gain by the rate: (102 - 100) * 10 * 83 = 1660.
test.each([
  ["a buy at the bid", buy, { Bid: 102, LTP: 103 }, 20],
  ["a buy at the last price without a bid", buy, { Bid: 0, LTP: 103 }, 30],
  ["a sell at the ask", sell, { Ask: 198 }, 10],
  ["a sell at the last price without an ask", sell, { Ask: 0, LTP: 205 }, -25],
  ["nothing without a price", buy, { Bid: 0, Ask: 101 }, undefined],
  ["dollars in the account's money", dollars, { Bid: 102 }, 1660],
  ["dollars as they are when the position says so", { ...dollars, rupee_dollar: 1 }, { Bid: 102 }, 20],
  ["dollars as they are when it says nothing", { ...dollars, rupee_dollar: undefined }, { Bid: 102 }, 20],
  ["dollars without a rate as they are", { ...dollars, dollar_rate: 0 }, { Bid: 102 }, 20],
  ["other goods never by the dollar's rate", { ...dollars, type: "nse" }, { Bid: 102 }, 20],
])("values %s", (_, position, tick, expected) => {
  expect(computeLivePnl(toValuedPosition(position), tick)).toBe(expected);
});

const channel = await openTestChannel();
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.runAllTimers();
});

/**
 * The frame delivers the quote to the valuations. The await then lets the queued microtask of
 * `Tally.set` publish the sums; without it `getSums` would still return the old ones.
 */
const tick = async (symbol: number, quote: object) => {
  channel.say(`trade${symbol}`, quote);
  vi.advanceTimersToNextFrame();
  await Promise.resolve();
};

test("keeps the sums equal to the entries, whatever is reloaded", async () => {
  const tally = new Tally();
  const positions = Array.from({ length: 40 }, (_, index) =>
    toValuedPosition({
      id: index,
      symbol_id: index % 4,
      buy_sell: index % 3,
      qty: 0.1 * (index + 1),
      rate: 99.95 + index / 7,
      admin_sharing: index * 2.5,
    }),
  );
  const entries = () => positions.flatMap(({ id }) => tally.entry(id) ?? []);
  const sumsOfEntries = () => {
    const cents = (read: "pf" | "sharing_pf") =>
      entries().reduce((sum, entry) => sum + Math.round(entry[read] * 100), 0) / 100;
    return { total: cents("pf"), sharing_pf: cents("sharing_pf") };
  };

  const stop = valuePositions(tally, positions);
  for (const symbol of [0, 1, 2]) await tick(symbol, { Bid: 100.35 + symbol, Ask: 100.4 + symbol });
  // The ten positions of symbol 3 have neither a quote nor a loaded price, so they get no entry.
  expect(entries()).toHaveLength(30);
  expect(tally.getSums()).toEqual(sumsOfEntries());

  const before = tally.entry(5);
  // A tick without a usable price yields no result, and the entry keeps its last one.
  await tick(1, { Bid: 0, Ask: 0, LTP: 0 });
  expect(tally.entry(5)).toEqual(before);

  // A reload: the rest keeps its results while it waits for the next tick.
  stop();
  const stopRest = valuePositions(tally, positions.slice(0, 10));
  expect(tally.entry(5)).toEqual(before);
  // Of the first ten positions, 3 and 7 belong to the unquoted symbol 3; the reset dropped those
  // from 10 on.
  expect(entries()).toHaveLength(8);
  vi.advanceTimersByTime(1000);
  expect(tally.getSums()).toEqual(sumsOfEntries());
  stopRest();
});

test("a position has a value as long as any price is known", async () => {
  const tally = new Tally();
  // Reads the entry before any new tick, so it shows the first value that the valuation chose.
  const value = (position: object) => {
    const stop = valuePositions(tally, [toValuedPosition({ ...buy, ...position })]);
    const total = tally.entry(1)?.pf;
    stop();
    vi.runAllTimers();
    return total;
  };
  // Holds only while no earlier test has quoted symbol 5.
  expect(value({})).toBeUndefined();
  expect(value({ ltp: "104" })).toBe(40);

  const leave = valuePositions(tally, [toValuedPosition(buy)]);
  await tick(5, { Bid: 101, Ask: 101.5 });
  // While another valuation watches the symbol, its live bid of 101 wins over the loaded 104.
  expect(value({ ltp: "104" })).toBe(10);
  leave();
  vi.runAllTimers();

  // Nobody has watched the symbol since: the price of the response is newer, and the position may have changed.
  expect(value({ ltp: "104" })).toBe(40);
  // Without a loaded price the last known ask counts: (100 - 101.5) * 500 = -750.
  expect(value({ buy_sell: 1, qty: 500 })).toBe(-750);
});

test("sums whole results per account, and counts an unknown side as 0", async () => {
  const tally = new Tally();
  const small = { ...buy, qty: 1 };
  const stop = valueAccounts(tally, [
    { id: "a", positions: readSidedPositions([small, { ...small, symbol_id: 6 }, { ...buy, buy_sell: 2 }]) },
    { id: "b", positions: readSidedPositions([{ ...small, buy_sell: 1 }]) },
  ]);
  await tick(5, { LTP: 100.5 });
  await tick(6, { LTP: 100.5 });
  // Each 0.5 is rounded before summing, so "a" has 1 + 1 = 2, not 1; its position with side 2 was
  // filtered out.
  expect([tally.entry("a")?.pf, tally.entry("b")?.pf, tally.getSums().total]).toEqual([2, -1, 1]);
  await tick(6, { LTP: 90.2 });
  // Symbol 6 now gives -9.8, rounded to -10, beside the unchanged 1 of symbol 5.
  expect([tally.entry("a")?.pf, tally.getSums().total]).toEqual([-9, -10]);
  stop();
});
