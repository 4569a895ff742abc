/*
 * Checks the catalogue, the quotes and the candles against each other on a clock that the tests
 * move by hand. Each market test builds its own market, so cached quotes and day figures do not
 * leak between tests.
 */
import { expect, test } from "vitest";
import { DAY, HOUR, MINUTE, startOf } from "./calendar.ts";
import { candles } from "./candles.ts";
import { buildCatalogue, type Instrument } from "./catalogue.ts";
import { Market } from "./market.ts";

const noon = startOf(2026, 2, 18) + 12 * HOUR;

function marketAt(start: number) {
  let now = start;
  const market = new Market({ clock: () => now });
  const find = (symbol: string) =>
    market.instruments.find(({ record }) => record.symbol === symbol) as Instrument;
  // The market reads `now` through its clock on every call, so a wait takes effect at once.
  return { market, find, wait: (time: number) => (now += time) };
}

test("every segment has symbols, each with an id of its own that still means the same a week later", () => {
  const today = buildCatalogue(noon);
  const later = new Map(buildCatalogue(noon + 7 * DAY).map(({ record }) => [record.id, record.symbol]));
  expect(new Set(today.map(({ record }) => record.type)).size).toBe(13);
  expect(new Set(today.map(({ record }) => record.id)).size).toBe(today.length);
  // Contracts that expire within the week are left out; only ids present on both days can be
  // compared.
  const kept = today.filter(({ record }) => later.has(record.id));
  // Keeps the next check from passing on a nearly empty list.
  expect(kept.length).toBeGreaterThan(4000);
  expect(kept.filter(({ record }) => later.get(record.id) !== record.symbol)).toEqual([]);
});

test("expired contracts leave the list at midnight", () => {
  const { market, find, wait } = marketAt(startOf(2026, 2, 19) + 23 * HOUR);
  const option = find("INDIA5019MAR24300CE");
  expect(market.find(option.record.symbol_id)).toBe(option);
  // 23:00 plus one hour is midnight exactly, when the list is rebuilt.
  wait(HOUR);
  expect(market.find(option.record.symbol_id)).toBeUndefined();
});

test("quotes are in order: bids fall, asks rise, the last price lies in the day's range", () => {
  const { market, wait } = marketAt(noon);
  // Starts every day record at noon, so the later quotes must catch up on two hours of highs and
  // lows.
  for (const instrument of market.instruments) market.quote(instrument);
  wait(2 * HOUR);
  const wrong: Instrument[] = [];
  for (const instrument of market.instruments) {
    const { Bid, Ask, Bid4, Ask4, LTP, High, Low, Open } = market.quote(instrument);
    // Bids may be equal because they stop at one tick, while asks have no such limit.
    const inOrder =
      Bid4 <= Bid && Bid < Ask && Ask < Ask4 && Low <= Math.min(LTP, Open) && High >= Math.max(LTP, Open);
    if (!inOrder) wrong.push(instrument);
  }
  expect(wrong.map(({ record }) => record.symbol)).toEqual([]);
});

test.each(["5s", "5m", "1h", "1D", "1W"])("the bars of %s join up and end at the live price", (timeframe) => {
  const { market, find } = marketAt(noon + 7 * MINUTE);
  const gold = find("GOLD26MARFUT");
  const bars = candles(market, gold, timeframe, 100);
  const { LTP, Open, High, Low } = market.quote(gold);
  expect(bars).toHaveLength(100);
  expect(bars.at(-1)?.close).toBe(LTP);
  expect(bars.filter((bar) => bar.high < Math.max(bar.open, bar.close) || bar.low > bar.open)).toEqual([]);
  if (timeframe === "1D") expect(bars.at(-1)).toMatchObject({ open: Open, high: High, low: Low });
  if (timeframe === "5m") {
    // The slice shifts the index: place 0 is the second bar, and bars[0] is the one before it.
    bars.slice(1).forEach((bar, place) => {
      expect(bar.open).toBe(bars[place]?.close);
    });
  }
});
