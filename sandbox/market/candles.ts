import { DAY, dayStart, HOUR, LAST_HALF_HOUR, MINUTE, SECOND } from "./calendar.ts";
import type { Instrument } from "./catalogue.ts";
import type { Market } from "./market.ts";

interface Candle {
  /** Start of the bar in epoch seconds. */
  time: number;
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
}

interface Timeframe {
  /** Length of a bar. */
  length: number;
  /** Its high and low are found among prices so far apart. */
  look: number;
  /** So many bars there are at most. */
  most: number;
}

const timeframes = new Map<string, Timeframe>([
  ["5s", { length: 5 * SECOND, look: SECOND, most: 1000 }],
  ["1m", { length: MINUTE, look: 5 * SECOND, most: 1000 }],
  ["3m", { length: 3 * MINUTE, look: 15 * SECOND, most: 1000 }],
  ["5m", { length: 5 * MINUTE, look: 20 * SECOND, most: 1000 }],
  ["15m", { length: 15 * MINUTE, look: MINUTE, most: 1000 }],
  ["30m", { length: 30 * MINUTE, look: MINUTE, most: 1000 }],
  ["1h", { length: HOUR, look: MINUTE, most: 1000 }],
  ["4h", { length: 4 * HOUR, look: MINUTE, most: 1000 }],
  ["1D", { length: DAY, look: 10 * MINUTE, most: 750 }],
  ["1W", { length: 7 * DAY, look: 10 * MINUTE, most: 150 }],
  ["1M", { length: 30 * DAY, look: 10 * MINUTE, most: 36 }],
]);

export const isTimeframe = (name: unknown): name is string =>
  typeof name === "string" && timeframes.has(name);

/** The bar in which a moment lies; days and longer bars begin at the exchanges' midnight. */
function barStart(time: number, length: number): number {
  if (length < DAY) return Math.floor(time / length) * length;
  const midnight = dayStart(time);
  return midnight - ((Math.floor(midnight / DAY) * DAY) % length);
}

/** A day closes a little before midnight, so the next one can open elsewhere. */
const closeOf = (start: number, length: number) => start + length - (length < DAY ? 0 : LAST_HALF_HOUR);

function candleAt(market: Market, instrument: Instrument, start: number, end: number, look: number): Candle {
  const open = market.priceAt(instrument, start);
  const close = market.priceAt(instrument, end);
  let high = Math.max(open, close);
  let low = Math.min(open, close);
  for (let time = start + look; time < end; time += look) {
    const price = market.priceAt(instrument, time);
    if (price > high) high = price;
    if (price < low) low = price;
  }
  return { time: start / SECOND, open, high, low, close, volume: market.volume(instrument, start, end) };
}

/** The bar that is still growing agrees with the quote. */
function liveCandle(market: Market, instrument: Instrument, start: number, frame: Timeframe): Candle {
  const { LTP, Open, High, Low } = market.quote(instrument);
  const candle = candleAt(market, instrument, start, market.clock(), frame.look);
  if (frame.length === DAY) return { ...candle, open: Open, high: High, low: Low, close: LTP };
  return { ...candle, high: Math.max(candle.high, LTP), low: Math.min(candle.low, LTP), close: LTP };
}

/** The last bars of an instrument, oldest first; the last one is still growing. */
export function candles(market: Market, instrument: Instrument, timeframe: string, count: number): Candle[] {
  const frame = timeframes.get(timeframe);
  if (!frame) return [];
  const { length, look, most } = frame;
  const last = barStart(market.clock(), length);
  const finished = Math.min(count, most) - 1;
  return [
    ...Array.from({ length: finished }, (_, place) => {
      const start = last - (finished - place) * length;
      return candleAt(market, instrument, start, closeOf(start, length), look);
    }),
    liveCandle(market, instrument, last, frame),
  ];
}
