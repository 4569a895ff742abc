/** One number per candle. NaN marks a candle without a value, and propagates through arithmetic. */
export type Values = readonly number[];

export const at = (values: Values, index: number): number => values[index] ?? Number.NaN;

export const subtract = (a: Values, b: Values): Values => a.map((value, i) => value - at(b, i));

/** Applies `reduce` to the last `period` values at every index that has so many. */
export const rolling = (values: Values, period: number, reduce: (window: Values) => number): Values =>
  values.map((_, i) => (i < period - 1 ? Number.NaN : reduce(values.slice(i - period + 1, i + 1))));

/** Sums distances from the first value, so a flat window gives exactly that value and no rounding noise. */
export function mean(window: Values): number {
  const base = at(window, 0);
  return base + window.reduce((sum, value) => sum + (value - base), 0) / window.length;
}

export const sma = (values: Values, period: number): Values => rolling(values, period, mean);

export const highest = (values: Values, period: number): Values =>
  rolling(values, period, (window) => Math.max(...window));

export const lowest = (values: Values, period: number): Values =>
  rolling(values, period, (window) => Math.min(...window));

/** Population standard deviation, as Bollinger Bands are defined. */
export const deviation = (values: Values, period: number): Values =>
  rolling(values, period, (window) => {
    const middle = mean(window);
    return Math.sqrt(mean(window.map((value) => (value - middle) ** 2)));
  });

/** Exponential average, seeded with the first value. Gaps are skipped and do not count towards the period. */
export function ema(values: Values, period: number): Values {
  const weight = 2 / (period + 1);
  let average = 0;
  let count = 0;
  return values.map((value) => {
    if (Number.isNaN(value)) return Number.NaN;
    average = count === 0 ? value : average + (value - average) * weight;
    return ++count < period ? Number.NaN : average;
  });
}

/** Wilder's smoothed average, seeded with the plain mean of the first period. */
export function smma(values: Values, period: number): Values {
  let average = mean(values.slice(0, period));
  return values.map((value, i) => {
    if (i < period - 1) return Number.NaN;
    if (i >= period) average += (value - average) / period;
    return average;
  });
}
