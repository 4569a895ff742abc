/*
 * Turns candles into an indicator ready to draw. computeIndicator finds the catalogue entry,
 * splits the candles into columns and passes them to the entry's formula, which combines the
 * averages and formulas modules and wraps the outcome as coloured series with a pane and optional
 * guide levels. Values keep the index of their candle throughout, with NaN where there is none. A
 * formula's pane must not depend on the prices, because emptyIndicator reads it from a run without
 * any.
 */
import { fixed } from "@/core/format/numbers";
import type { Candle } from "../engine/candles";
import { at, deviation, ema, sma, smma, subtract } from "./averages";
import { findIndicator, type IndicatorInfo } from "./catalogue";
import {
  accelerator,
  awesome,
  changes,
  commodityChannel,
  deMarker,
  onBalanceVolume,
  type Prices,
  parabolicSar,
  placeInRange,
  relativeStrength,
  trueRange,
} from "./formulas";
import {
  BLUE,
  GREY,
  type IndicatorResult,
  type IndicatorSeries,
  inOwnPane,
  line,
  overPrices,
  RED,
  series,
  TEAL,
  trendHistogram,
  VIOLET,
} from "./series";

/**
 * Not every series has begun by then: "ao" needs 34 candles and "ac" 39, so between 30 and those
 * counts they return a series of NaN and an empty legend.
 */
const MIN_CANDLES = 30;

/**
 * Must cope with empty columns as well, since emptyIndicator passes them.
 */
type Formula = (prices: Prices) => IndicatorResult;

/**
 * Builds the series only if at least one candle has volume. Both outcomes use pane 1, so the pane
 * is the same with and without data.
 */
const needingVolume =
  (seriesOf: (prices: Prices) => IndicatorSeries): Formula =>
  (prices) =>
    prices.volume.some((volume) => volume > 0)
      ? inOwnPane([seriesOf(prices)])
      : { ...inOwnPane([]), empty: "No volume data for this symbol" };

/**
 * Keyed by the catalogue's id union, so a missing or misspelt formula is a type error.
 */
const FORMULAS: Record<IndicatorInfo["id"], Formula> = {
  ma: ({ close }) => overPrices(line(sma(close, 10))),
  ema: ({ close }) => overPrices(line(ema(close, 20), VIOLET)),
  bb: ({ close }) => {
    const middle = sma(close, 20);
    const spread = deviation(close, 20);
    // A middle of 112.85 with a deviation of 8.2555 gives 129.361 for width 2 and 96.339 for width
    // -2. Width 0 is the middle line itself.
    const band = (width: number) =>
      line(
        middle.map((value, i) => value + width * at(spread, i)),
        TEAL,
      );
    return overPrices(band(0), band(2), band(-2));
  },
  env: ({ close }) => {
    const middle = sma(close, 14);
    // The factors 1.001 and 0.999 lie 0.1% either side: an average of 110.75 gives 110.861 and
    // 110.639.
    const band = (factor: number) => middle.map((value) => value * factor);
    return overPrices(line(band(1.001)), line(band(0.999), RED));
  },
  sar: (prices) => overPrices(series("dots", parabolicSar(prices), BLUE)),
  std: ({ close }) => inOwnPane([line(deviation(close, 20))]),
  macd: ({ close }) => {
    // The slower average sets the start, index 25. The signal's ema skips the NaN before it and
    // counts nine real values, so it starts at 33.
    const macd = subtract(ema(close, 12), ema(close, 26));
    return inOwnPane([series("hist", macd, GREY), line(ema(macd, 9), RED)]);
  },
  rsi: (prices) => inOwnPane([line(relativeStrength(prices, 14))], [30, 70]),
  stoch: (prices) => {
    // Each stage delays the start: the range is full at index 4, its three-value mean at 6 and the
    // second mean at 8.
    const percentK = sma(placeInRange(prices, 5), 3);
    return inOwnPane([line(percentK), line(sma(percentK, 3), RED)], [20, 80]);
  },
  atr: (prices) => inOwnPane([line(sma(trueRange(prices), 14))]),
  cci: (prices) => inOwnPane([line(commodityChannel(prices, 14))], [-100, 100]),
  // The first 14 candles look up a negative index, which reads as NaN. 100 means an unchanged
  // close.
  mom: ({ close }) => inOwnPane([line(close.map((value, i) => (value / at(close, i - 14)) * 100))], [100]),
  // Shifts the 0 to 100 scale to -100 to 0, so a close at the top of the range reads 0.
  wpr: (prices) => inOwnPane([line(placeInRange(prices, 14).map((place) => place - 100))], [-80, -20]),
  dem: (prices) => inOwnPane([line(deMarker(prices, 14))], [0.3, 0.7]),
  bears: ({ low, close }) => inOwnPane([trendHistogram(subtract(low, ema(close, 13)))]),
  bulls: ({ high, close }) => inOwnPane([trendHistogram(subtract(high, ema(close, 13)))]),
  vol: needingVolume(({ volume, close }) => ({
    ...series("hist", volume, TEAL),
    colors: changes(close).map((change) => (change < 0 ? RED : TEAL)),
  })),
  obv: needingVolume((prices) => line(onBalanceVolume(prices))),
  ao: (prices) => inOwnPane([trendHistogram(awesome(prices))]),
  ac: (prices) => inOwnPane([trendHistogram(accelerator(prices))]),
  alligator: ({ median }) =>
    overPrices(line(smma(median, 13)), line(smma(median, 8), RED), line(smma(median, 5), TEAL)),
};

export interface Indicator extends IndicatorResult {
  info: IndicatorInfo;
}

/** Nothing for an unknown id or too few candles. */
export function computeIndicator(id: string, candles: readonly Candle[]): Indicator | undefined {
  // The catalogue lookup comes before FORMULAS is indexed, so an inherited property name never
  // reaches that object.
  const info = findIndicator(id);
  if (!info || candles.length < MIN_CANDLES) return undefined;
  const result = FORMULAS[info.id]({
    high: candles.map(({ high }) => high),
    low: candles.map(({ low }) => low),
    close: candles.map(({ close }) => close),
    median: candles.map(({ high, low }) => (high + low) / 2),
    volume: candles.map(({ volume }) => volume),
  });
  return { ...result, info };
}

const NO_PRICES: Prices = { high: [], low: [], close: [], median: [], volume: [] };

/** An indicator while its candles load: it keeps its room, so that nothing beside it moves when they come. */
export function emptyIndicator(id: string): Indicator | undefined {
  const info = findIndicator(id);
  // Runs the formula on empty columns for its pane alone and discards the series it builds.
  return info && { pane: FORMULAS[info.id](NO_PRICES).pane, series: [], info };
}

/** The legend's text: the last value of each series. */
export const indicatorLastValues = (result: IndicatorResult, digits: number): string =>
  result.series
    .flatMap(({ values }) => values.findLast(Number.isFinite) ?? [])
    .map((value) => fixed(value, digits))
    .join("  ");
