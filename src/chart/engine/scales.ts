import { clamp } from "@/core/format/numbers";
import type { IndicatorResult } from "../indicators/series";
import { type Candle, firstIndexFrom } from "./candles";

export const PRICE_AXIS_WIDTH = 78;
export const TIME_AXIS_HEIGHT = 24;
/** Empty bar slots between the last bar and the price axis. */
const RIGHT_BARS = 10;
const MIN_MAIN_HEIGHT = 80;
const PRICE_PADDING = 6;

export interface Point {
  x: number;
  y: number;
}

export interface Range {
  min: number;
  max: number;
}

export const clampBarWidth = (barW: number): number => clamp(barW, 2, 48);

export const clampOffset = (offset: number, barCount: number): number =>
  clamp(offset, 3 - RIGHT_BARS, Math.max(0, barCount - 10));

export interface Layout {
  width: number;
  height: number;
  plotWidth: number;
  /** Where the time axis begins. */
  plotHeight: number;
  mainHeight: number;
  paneHeight: number;
}

export function layoutOf(width: number, height: number, paneCount: number): Layout {
  const plotHeight = height - TIME_AXIS_HEIGHT;
  // With more panes than fit they share what is left, so none runs off the chart.
  const room = Math.max(0, plotHeight - MIN_MAIN_HEIGHT) / Math.max(1, paneCount);
  const paneHeight = Math.min(clamp(0.2 * plotHeight, 64, 140), room);
  const mainHeight = Math.max(MIN_MAIN_HEIGHT, plotHeight - paneCount * paneHeight);
  return { width, height, plotWidth: width - PRICE_AXIS_WIDTH, plotHeight, mainHeight, paneHeight };
}

export const isInMainPlot = ({ plotWidth, mainHeight }: Layout, { x, y }: Point): boolean =>
  x < plotWidth && y < mainHeight;

/** Maps bars and times to x. Indices may be fractional and may lie outside the list. */
export interface TimeScale {
  barW: number;
  /** The visible bars, with one more on each side. */
  first: number;
  last: number;
  x: (index: number) => number;
  indexAt: (x: number) => number;
  /** Both give nothing without bars, and extrapolate beyond them. */
  timeAt: (x: number) => number | undefined;
  xOfTime: (time: number) => number | undefined;
}

export function timeScale(
  { candles, barW, offset }: { candles: readonly Candle[]; barW: number; offset: number },
  plotWidth: number,
  seconds: number,
): TimeScale {
  const end = candles.length - 1;
  const origin = plotWidth - (end + RIGHT_BARS - offset + 0.5) * barW;
  const x = (index: number) => origin + index * barW;
  const indexAt = (position: number) => (position - origin) / barW;
  return {
    barW,
    first: Math.max(0, Math.floor(indexAt(0)) - 1),
    last: Math.min(end, Math.ceil(indexAt(plotWidth)) + 1),
    x,
    indexAt,
    timeAt(position) {
      const index = Math.round(indexAt(position));
      const nearest = clamp(index, 0, end);
      const bar = candles[nearest];
      return bar && bar.time + (index - nearest) * seconds;
    },
    xOfTime(time) {
      const index = Math.min(firstIndexFrom(candles, time), end);
      const bar = candles[index];
      if (!bar) return undefined;
      const isOutside = index === 0 || time > bar.time;
      return x(isOutside ? index + (time - bar.time) / seconds : index);
    },
  };
}

/** Maps values to y between two heights. */
export interface ValueScale extends Range {
  y: (value: number) => number;
  valueAt: (y: number) => number;
}

export function valueScale({ min, max }: Range, top: number, bottom: number): ValueScale {
  const pixelsPerUnit = (bottom - top) / (max - min || 1);
  return {
    min,
    max,
    y: (value) => top + (max - value) * pixelsPerUnit,
    valueAt: (y) => max - (y - top) / pixelsPerUnit,
  };
}

export const priceScale = (range: Range, mainHeight: number): ValueScale =>
  valueScale(range, PRICE_PADDING, mainHeight - PRICE_PADDING);

export const widened = ({ min, max }: Range, margin: number): Range => ({
  min: min - margin,
  max: max + margin,
});

/** The price range that shows the visible bars, or the last bar when none is visible. */
export function fitPrices(
  candles: readonly Candle[],
  { first, last }: TimeScale,
  tick: number,
): Range | undefined {
  const shown = first <= last ? candles.slice(first, last + 1) : candles.slice(-1);
  if (shown.length === 0) return undefined;
  const range = { min: Number.POSITIVE_INFINITY, max: Number.NEGATIVE_INFINITY };
  for (const { low, high } of shown) {
    range.min = Math.min(range.min, low);
    range.max = Math.max(range.max, high);
  }
  return widened(range, 0.08 * (range.max - range.min) || Math.max(10 * tick, range.max / 1000));
}

/** The range of an indicator's visible values, taking in its levels and, for a histogram, zero. */
export function fitIndicator({ series, levels = [] }: IndicatorResult, { first, last }: TimeScale): Range {
  const shown = series.flatMap(({ kind, values }) => [
    ...values.slice(first, Math.max(0, last + 1)).filter(Number.isFinite),
    ...(kind === "hist" ? [0] : []),
  ]);
  if (shown.length + levels.length === 0) return { min: 0, max: 1 };
  const range = { min: Math.min(...shown, ...levels), max: Math.max(...shown, ...levels) };
  return range.min === range.max ? widened(range, 1) : range;
}

/** The range after its axis was dragged down by so many pixels. */
export function stretched({ min, max }: Range, pixels: number): Range {
  const centre = (min + max) / 2;
  // Without a floor, repeated drags would shrink the range below what a number can resolve.
  const half = Math.max(((max - min) / 2) * Math.exp(pixels / 180), Math.abs(centre) * 1e-9);
  return widened({ min: centre, max: centre }, half);
}

/** Round prices for the grid, about one per 55 pixels. */
export function gridPrices({ min, max }: Range, mainHeight: number): number[] {
  const rawStep = (max - min) / Math.max(3, mainHeight / 55);
  const power = 10 ** Math.floor(Math.log10(rawStep || 1));
  const step = power * ([1, 2, 2.5, 5].find((factor) => factor * power >= rawStep) ?? 10);
  const from = Math.ceil(min / step);
  return Array.from({ length: Math.ceil(max / step) - from }, (_, i) => (from + i) * step);
}

/** Every so many bars carry a label on the time axis. */
export const labelInterval = (barW: number): number => Math.ceil(95 / barW);
