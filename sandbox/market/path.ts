/**
 * The price of everything is a function of the time: waves of many lengths on top of each other. Candles of
 * every length, the figures of the day and the live quotes therefore agree, and a restart changes none of them.
 */
import { DAY, HOUR, MINUTE } from "./calendar.ts";

/** A number between -1 and 1 that depends on nothing but its inputs. */
export function scatter(seed: number, place: number): number {
  let mixed = Math.imul(seed ^ 0x9e3779b9, 0x85ebca6b) ^ Math.imul(place | 0, 0xc2b2ae35);
  mixed = Math.imul(mixed ^ (mixed >>> 16), 0x7feb352d);
  mixed = Math.imul(mixed ^ (mixed >>> 15), 0x846ca68b);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 0x7fffffff - 1;
}

/** A smooth line between -1 and 1 with a random value at every multiple of the length. */
function wave(seed: number, length: number, time: number): number {
  const position = time / length;
  const crest = Math.floor(position);
  const along = position - crest;
  const from = scatter(seed, crest);
  return from + (scatter(seed, crest + 1) - from) * along * along * (3 - 2 * along);
}

/**
 * Lengths of a price's waves, from a blink to a third of a year, with their heights. The short ones are higher than
 * a random walk would have them, so that calm symbols move too; the long ones lower, so that prices stay near their
 * base and inside their option chains.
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

/** How far a price is from its base at a time, as a factor. A swing of 0.01 makes days of about one percent. */
export function drift(seed: number, swing: number, time: number): number {
  let sum = 0;
  for (const { length, place, height } of priceWaves) sum += height * wave(seed + place, length, time);
  return Math.exp(swing * sum);
}

const volumeWaves = [2 * MINUTE, 15 * MINUTE, 2 * HOUR];

/** Time bent so that it passes now faster, now slower, but never backwards: what is traded grows with it. */
export function tradingTime(seed: number, time: number): number {
  let bent = time;
  for (const length of volumeWaves) bent += 0.1 * length * wave(seed + length, length, time);
  return bent;
}

const spread = 1 / Math.sqrt(2 * Math.PI);

/** Share of a normal distribution below x, good to four decimals. */
function below(x: number): number {
  const t = 1 / (1 + 0.33267 * Math.abs(x));
  const tail = spread * Math.exp((-x * x) / 2) * t * (0.4361836 + t * (-0.1201676 + t * 0.937298));
  return x > 0 ? 1 - tail : tail;
}

/** What a call or a put is worth when its underlying stands at a price and swings by `swing` a day. */
export function optionPrice(
  price: number,
  { strike, call }: { strike: number; call: boolean },
  swing: number,
  timeLeft: number,
): number {
  const deviation = price * swing * Math.sqrt(Math.max(timeLeft / DAY, 0.001));
  const distance = (price - strike) / deviation;
  const worth =
    (price - strike) * below(distance) + deviation * spread * Math.exp((-distance * distance) / 2);
  return Math.max(0, call ? worth : worth - price + strike);
}
