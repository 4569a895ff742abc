import type { CandleFields } from "@/core/channel/events";
import type { QuoteTick } from "@/core/channel/quotes";
import { EXCHANGE_ZONE, readTime } from "@/core/format/dates";
import { type List, type Nested, num, record, records } from "@/core/read";

/** Bars are kept in rising time, one per time. */
export interface Candle {
  /** Start of the bar in epoch seconds. */
  time: number;
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
}

/** A candle needs a time and a close; missing prices fall back to the close. */
export function readCandle(value: Nested<CandleFields> | undefined): Candle | undefined {
  const raw = record(value);
  const time = num(raw.time, Number.NaN);
  const close = num(raw.close);
  if (Number.isNaN(time) || close <= 0) return undefined;
  return {
    time,
    open: num(raw.open) || close,
    high: Math.max(num(raw.high), close),
    low: Math.min(num(raw.low) || close, close),
    close,
    volume: Math.max(0, num(raw.volume ?? raw.vol)),
  };
}

/** Sorted; of two candles with one time, the later in the list counts. */
export function readHistory(list: List<CandleFields> | undefined): Candle[] {
  const candles = records(list).flatMap((raw) => readCandle(raw) ?? []);
  const byTime = new Map(candles.map((candle) => [candle.time, candle]));
  return [...byTime.values()].sort((a, b) => a.time - b.time);
}

const FIGURES = ["open", "high", "low", "close", "volume"] as const;

/** Replaces the last bar or appends, in place; an older bar is dropped. True when the list changed. */
export function applyBar(candles: Candle[], bar: Candle): boolean {
  const last = candles.at(-1);
  if (!last || bar.time > last.time) candles.push(bar);
  else if (bar.time < last.time || FIGURES.every((figure) => bar[figure] === last[figure])) return false;
  else candles[candles.length - 1] = bar;
  return true;
}

/**
 * The last bar after a trade at `price`. Only the backend opens further bars, so nothing comes of a tick long after the
 * last one. `now` is in epoch seconds.
 */
export function barAfterTick(
  last: Candle | undefined,
  price: number,
  seconds: number,
  now: number,
): Candle | undefined {
  const time = Math.floor(now / seconds) * seconds;
  if (!last) return { time, open: price, high: price, low: price, close: price, volume: 0 };
  if (time - last.time > 2 * seconds) return undefined;
  return { ...last, high: Math.max(last.high, price), low: Math.min(last.low, price), close: price };
}

/** The day's bar as the quote reports it; nothing unless its time stamp begins with day-month-year. */
export function dailyBar(last: Candle | undefined, quote: QuoteTick): Candle | undefined {
  const [date] = /^\d{2}-\d{2}-\d{4}/.exec(quote.Timestamp ?? "") ?? [];
  const start = readTime(date, EXCHANGE_ZONE);
  const close = quote.LTP;
  if (start === undefined || !close) return undefined;
  const time = start / 1000;
  const sameDay = last?.time === time ? last : undefined;
  const open = quote.Open || sameDay?.open || close;
  return {
    time,
    open,
    high: Math.max(quote.High || close, close, open),
    low: Math.min(quote.Low || close, close, open),
    close,
    volume: quote.TotalVolume || sameDay?.volume || 0,
  };
}

/** The index of the first bar at or after `time`; the list's length when there is none. */
export function firstIndexFrom(candles: readonly Candle[], time: number): number {
  let [from, to] = [0, candles.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if ((candles[middle] as Candle).time < time) from = middle + 1;
    else to = middle;
  }
  return from;
}
