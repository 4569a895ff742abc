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
  /** Interval at which prices are sampled for the high and low. */
  sampleStep: number;
  maxBars: number;
}

const timeframes = new Map<string, Timeframe>([
  ["5s", { length: 5 * SECOND, sampleStep: SECOND, maxBars: 1000 }],
  ["1m", { length: MINUTE, sampleStep: 5 * SECOND, maxBars: 1000 }],
  ["3m", { length: 3 * MINUTE, sampleStep: 15 * SECOND, maxBars: 1000 }],
  ["5m", { length: 5 * MINUTE, sampleStep: 20 * SECOND, maxBars: 1000 }],
  ["15m", { length: 15 * MINUTE, sampleStep: MINUTE, maxBars: 1000 }],
  ["30m", { length: 30 * MINUTE, sampleStep: MINUTE, maxBars: 1000 }],
  ["1h", { length: HOUR, sampleStep: MINUTE, maxBars: 1000 }],
  ["4h", { length: 4 * HOUR, sampleStep: MINUTE, maxBars: 1000 }],
  ["1D", { length: DAY, sampleStep: 10 * MINUTE, maxBars: 750 }],
  ["1W", { length: 7 * DAY, sampleStep: 10 * MINUTE, maxBars: 150 }],
  ["1M", { length: 30 * DAY, sampleStep: 10 * MINUTE, maxBars: 36 }],
]);

export const isTimeframe = (name: unknown): name is string =>
  typeof name === "string" && timeframes.has(name);

/** The start of the bar that contains `time`. Daily and longer bars start at exchange midnight. */
function barStart(time: number, length: number): number {
  if (length < DAY) return Math.floor(time / length) * length;
  const midnight = dayStart(time);
  return midnight - ((Math.floor(midnight / DAY) * DAY) % length);
}

/** A day closes shortly before midnight, so the next one can open with a gap. */
const closeOf = (start: number, length: number) => start + length - (length < DAY ? 0 : LAST_HALF_HOUR);

function candleAt(
  market: Market,
  instrument: Instrument,
  start: number,
  end: number,
  sampleStep: number,
): Candle {
  const open = market.priceAt(instrument, start);
  const close = market.priceAt(instrument, end);
  let high = Math.max(open, close);
  let low = Math.min(open, close);
  for (let time = start + sampleStep; time < end; time += sampleStep) {
    const price = market.priceAt(instrument, time);
    if (price > high) high = price;
    if (price < low) low = price;
  }
  return { time: start / SECOND, open, high, low, close, volume: market.volume(instrument, start, end) };
}

/** The current bar, kept consistent with the live quote. */
function liveCandle(market: Market, instrument: Instrument, start: number, frame: Timeframe): Candle {
  const { LTP, Open, High, Low } = market.quote(instrument);
  const candle = candleAt(market, instrument, start, market.clock(), frame.sampleStep);
  if (frame.length === DAY) return { ...candle, open: Open, high: High, low: Low, close: LTP };
  return { ...candle, high: Math.max(candle.high, LTP), low: Math.min(candle.low, LTP), close: LTP };
}

/** An instrument's latest bars, oldest first; the last one is still open. */
export function candles(market: Market, instrument: Instrument, timeframe: string, count: number): Candle[] {
  const frame = timeframes.get(timeframe);
  if (!frame) return [];
  const { length, sampleStep, maxBars } = frame;
  const last = barStart(market.clock(), length);
  const finished = Math.min(count, maxBars) - 1;
  return [
    ...Array.from({ length: finished }, (_, place) => {
      const start = last - (finished - place) * length;
      return candleAt(market, instrument, start, closeOf(start, length), sampleStep);
    }),
    liveCandle(market, instrument, last, frame),
  ];
}
