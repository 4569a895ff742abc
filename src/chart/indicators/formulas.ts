/*
 * Computes the indicators that take more than a single moving average, from price columns that
 * share the candles' index. Results keep that index, and a window that is not yet full yields NaN,
 * which later arithmetic carries along. Ratios whose divisor is zero on flat prices return a fixed
 * neutral or limit value in place of a gap. The running state of parabolicSar and onBalanceVolume
 * lives inside one call, so each call recalculates from the first candle.
 */
import { at, highest, lowest, mean, rolling, sma, smma, subtract, type Values } from "./averages";

/** The candles as columns. */
export type Prices = Record<"high" | "low" | "close" | "median" | "volume", Values>;

/** The change against the previous candle; 0 for the first. */
export const changes = (values: Values): Values =>
  values.map((value, i) => (i === 0 ? 0 : value - at(values, i - 1)));

/**
 * With falls, splits a change into two amounts that are never negative: a change of -3 is a rise
 * of 0 and a fall of 3.
 */
const rises = (values: Values): Values => changes(values).map((change) => Math.max(change, 0));
const falls = (values: Values): Values => changes(values).map((change) => Math.max(-change, 0));

const SAR_STEP = 0.02;
const SAR_LIMIT = 0.2;

/**
 * Walks the candles in order, carrying direction, acceleration, extreme and stop from one to the
 * next. The first two closes set the direction, a tie counting as rising. With a first low of 99
 * and high of 101 in a rise, the stop moves to 99.04 and is then held at 99 by the first low.
 */
export function parabolicSar({ high, low, close }: Prices): Values {
  let isRising = at(close, 1) >= at(close, 0);
  let acceleration = SAR_STEP;
  let extreme = at(isRising ? high : low, 0);
  let stop = at(isRising ? low : high, 0);
  return close.map((_, i) => {
    if (i === 0) return Number.NaN;
    // The stop trails the lows of a rising trend and the highs of a falling one.
    const [trailed, leading, sign] = isRising ? [low, high, 1] : [high, low, -1];
    stop += acceleration * (extreme - stop);
    // Keeps the stop from passing the trailed prices of the two previous candles. At index 1 there
    // is only one, so it is used twice.
    stop = (isRising ? Math.min : Math.max)(stop, at(trailed, i - 1), at(trailed, Math.max(0, i - 2)));
    // The sign lets one comparison serve both directions: a low under the stop ends a rise, a high
    // over it ends a fall.
    if (sign * (at(trailed, i) - stop) < 0) {
      isRising = !isRising;
      // The old extreme becomes the new stop, so it must be read before the next line overwrites
      // it.
      stop = extreme;
      extreme = at(trailed, i);
      acceleration = SAR_STEP;
    } else if (sign * (at(leading, i) - extreme) > 0) {
      extreme = at(leading, i);
      acceleration = Math.min(SAR_LIMIT, acceleration + SAR_STEP);
    }
    return stop;
  });
}

export function relativeStrength({ close }: Prices, period: number): Values {
  // The first candle has no change, so the averages start at the second.
  const gains = smma(rises(close).slice(1), period);
  const losses = smma(falls(close).slice(1), period);
  // The leading NaN restores the index lost by the slice. No losses gives 100, even when there
  // were no gains either. Gains of 2 against losses of 1 give 66.67.
  return [Number.NaN, ...losses.map((loss, i) => (loss === 0 ? 100 : 100 - 100 / (1 + at(gains, i) / loss)))];
}

/** Where the close lies in the period's range, from 0 to 100; 50 when the range is flat. */
export function placeInRange({ high, low, close }: Prices, period: number): Values {
  // With a range of 90 to 110, a close of 105 gives 75.
  const bottom = lowest(low, period);
  return subtract(highest(high, period), bottom).map((range, i) =>
    range === 0 ? 50 : ((at(close, i) - at(bottom, i)) / range) * 100,
  );
}

export const trueRange = ({ high, low, close }: Prices): Values =>
  high.map((top, i) => {
    const bottom = at(low, i);
    // The first candle has no previous close, so its own low stands in and the result is high
    // minus low. After a close of 9, a candle from 11 to 12 gives 3, as the gap counts.
    const previous = close[i - 1] ?? bottom;
    return Math.max(top - bottom, Math.abs(top - previous), Math.abs(bottom - previous));
  });

export function commodityChannel({ high, low, close }: Prices, period: number): Values {
  const typical = close.map((value, i) => (at(high, i) + at(low, i) + value) / 3);
  return rolling(typical, period, (window) => {
    const middle = mean(window);
    const spread = mean(window.map((value) => Math.abs(value - middle)));
    // The last element of the window is the current candle. A spread of zero means all typical
    // prices are equal, hence 0.
    return spread === 0 ? 0 : (at(window, period - 1) - middle) / (0.015 * spread);
  });
}

export function deMarker({ high, low }: Prices, period: number): Values {
  const down = sma(falls(low), period);
  // Average rises of 3 and falls of 1 give 0.75. Without movement on either side the result is the
  // midpoint, 0.5.
  return sma(rises(high), period).map((up, i) => (up + at(down, i) === 0 ? 0.5 : up / (up + at(down, i))));
}

export function onBalanceVolume({ close, volume }: Prices): Values {
  let total = 0;
  return changes(close).map((change, i) => {
    // Volume is added on a higher close, subtracted on a lower one and ignored on an equal one.
    // The first change is 0, so the total starts at 0.
    total += Math.sign(change) * at(volume, i);
    return total;
  });
}

export const awesome = ({ median }: Prices): Values => subtract(sma(median, 5), sma(median, 34));

/**
 * The awesome values begin at index 33 and their five-value mean at 37; this bound starts the
 * series one candle after that.
 */
const FIRST_ACCELERATOR_INDEX = 38;

export function accelerator(prices: Prices): Values {
  const values = awesome(prices);
  return subtract(values, sma(values, 5)).map((value, i) =>
    i < FIRST_ACCELERATOR_INDEX ? Number.NaN : value,
  );
}
