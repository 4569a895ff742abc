/**
 * A price is a pure function of time: a sum of waves of different lengths. So candles, daily figures and live
 * quotes agree, and a restart changes none of them.
 */
import { DAY, HOUR, MINUTE } from "./calendar.ts";

/** A deterministic pseudo-random number between -1 and 1. */
export function noise(seed: number, place: number): number {
  let mixed = Math.imul(seed ^ 0x9e3779b9, 0x85ebca6b) ^ Math.imul(place | 0, 0xc2b2ae35);
  mixed = Math.imul(mixed ^ (mixed >>> 16), 0x7feb352d);
  mixed = Math.imul(mixed ^ (mixed >>> 15), 0x846ca68b);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 0x7fffffff - 1;
}

/** A smooth curve between -1 and 1 through a random value at every multiple of `length`. */
function wave(seed: number, length: number, time: number): number {
  const position = time / length;
  const crest = Math.floor(position);
  const along = position - crest;
  const from = noise(seed, crest);
  return from + (noise(seed, crest + 1) - from) * along * along * (3 - 2 * along);
}

/**
 * Wave lengths from about a second to four months, with their amplitudes. Compared with a random walk the short
 * waves are stronger, so that quiet symbols move too, and the long ones weaker, so that prices stay inside their
 * option chains.
 */
const priceWaves = [
  1200,
  5000,
  20_000,
  75_000,
  5 * MINUTE,
  20 * MINUTE,
  80 * MINUTE,
  6 * HOUR,
  DAY,
  4 * DAY,
  20 * DAY,
  120 * DAY,
].map((length, place) => ({ length, place, height: (length / DAY) ** (length > DAY ? 0.3 : 0.42) }));

/** The price as a multiple of its base. A swing of 0.01 gives daily moves of about one percent. */
export function drift(seed: number, swing: number, time: number): number {
  let sum = 0;
  for (const { length, place, height } of priceWaves) sum += height * wave(seed + place, length, time);
  return Math.exp(swing * sum);
}

const volumeWaves = [2 * MINUTE, 15 * MINUTE, 2 * HOUR];

/** A clock that speeds up and slows down but never runs backwards. Traded volume grows with it. */
export function tradingTime(seed: number, time: number): number {
  let warped = time;
  for (const length of volumeWaves) warped += 0.1 * length * wave(seed + length, length, time);
  return warped;
}

const NORMAL_PEAK = 1 / Math.sqrt(2 * Math.PI);

/** The standard normal distribution function, accurate to four decimals. */
function normalCdf(x: number): number {
  const t = 1 / (1 + 0.33267 * Math.abs(x));
  const tail = NORMAL_PEAK * Math.exp((-x * x) / 2) * t * (0.4361836 + t * (-0.1201676 + t * 0.937298));
  return x > 0 ? 1 - tail : tail;
}

/** An option's value, given the underlying's price and its daily `swing`. */
export function optionPrice(
  price: number,
  { strike, call }: { strike: number; call: boolean },
  swing: number,
  timeLeft: number,
): number {
  const deviation = price * swing * Math.sqrt(Math.max(timeLeft / DAY, 0.001));
  const distance = (price - strike) / deviation;
  const worth =
    (price - strike) * normalCdf(distance) + deviation * NORMAL_PEAK * Math.exp((-distance * distance) / 2);
  return Math.max(0, call ? worth : worth - price + strike);
}
