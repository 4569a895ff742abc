/*
 * Checks what the map derives from records and ticks: price, move, weight, order, breadth and
 * band. Raw records pass through `readInstrument` and `mapSymbols`, and `rankByMove` gets a
 * function that returns the wanted tick.
 */
import { expect, test } from "vitest";
import type { QuoteTick } from "@/core/channel/quotes";
import { readInstrument } from "@/core/symbols/instruments";
import { bandOf, breadthOf, mapSymbols, quoteOf, rankByMove } from "./items";

const symbolOf = (record: object) => mapSymbols([readInstrument({ symbol_id: 7, ...record })]);

// The columns are title, record, last tick, price and percent. A tick replaces only the fields it
// has: 97 against the record's close of 100 gives -3.
test.each<[string, object, QuoteTick | undefined, number | undefined, number]>([
  ["nothing known: no price, and no move", {}, undefined, undefined, 0],
  ["only the record", { ltp: "110", close: "100" }, undefined, 110, 10],
  ["a record of zeros", { LTP: 0, Previous_Close: 0 }, undefined, undefined, 0],
  ["a first tick without the close", { LTP: 100, Previous_Close: 100 }, { LTP: 97 }, 97, -3],
  ["a price without any close", {}, { LTP: 97 }, 97, 0],
  ["a tick before the record", { LTP: 1, Previous_Close: 1 }, { LTP: 102, Previous_Close: 100 }, 102, 2],
])("price and move with %s", (_, record, tick, price, percent) => {
  const [item] = rankByMove(symbolOf(record), () => tick);
  expect(item?.percent).toBeCloseTo(percent);
  expect(item && quoteOf(item.symbol, tick).LTP).toBe(price);
});

// The weight is the tier plus a ten-thousandth of the volume, at most 30. FINNIFTY gets 40 + 10,
// GOLDM 50 + 30 instead of 50 + 900, and an unknown volume counts as 1000 and adds 0.1.
test.each([
  ["BANKNIFTY 52000 CE", undefined, 65.1],
  ["NIFTY", undefined, 80.1],
  ["FINNIFTY", 100_000, 50],
  ["GOLDM", 9_000_000, 80],
  ["ZINC", undefined, 20.1],
])("%s with a volume of %s weighs %s", (name, volume, weight) => {
  const [item] = rankByMove(symbolOf({ symbol: name, TotalVolume: volume }), () => undefined);
  expect(item?.weight).toBeCloseTo(weight);
});

test("sorts by the size of the move in either direction, and keeps the order of ties", () => {
  // The index is the id. Id 0 is kept, because ids are checked as text and "0" is not empty.
  const records = [0, -2, 1, 0].map((move, id) => ({ symbol_id: id, LTP: 100 + move, close: 100 }));
  const ranked = rankByMove(mapSymbols(records.map(readInstrument)), () => undefined);
  expect(ranked.map(({ symbol }) => symbol.sid)).toEqual([1, 2, 0, 3]);
  expect(breadthOf(ranked)).toEqual({ gainers: 1, losers: 1, gainerPct: 25, loserPct: 25 });
  expect(breadthOf([])).toEqual({ gainers: 0, losers: 0, gainerPct: 50, loserPct: 50 });
});

// 0.05 itself is still neutral, while 1 and 3 already belong to the stronger band. NaN fails each
// comparison and ends up neutral.
test.each([
  [3, "strong-gain"],
  [1, "gain"],
  [0.06, "slight-gain"],
  [0.05, "neutral"],
  [-0.05, "neutral"],
  [Number.NaN, "neutral"],
  [-0.99, "slight-loss"],
  [-1, "loss"],
  [-3, "strong-loss"],
])("%s percent is a %s", (percent, band) => {
  expect(bandOf(percent)).toBe(band);
});
