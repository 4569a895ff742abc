import { FALLING, RISING } from "../engine/palette";
import { at, type Values } from "./averages";

export interface IndicatorSeries {
  kind: "line" | "dots" | "hist";
  color: string;
  /** By candle index; finite, or NaN where the series has no point. */
  values: Values;
  /** A histogram's colour by candle index, where it is not the series colour throughout. */
  colors?: readonly string[];
}

export interface IndicatorResult {
  /** 0 is drawn over the candles, 1 in a pane of its own. */
  pane: 0 | 1;
  series: IndicatorSeries[];
  /** Values of dashed guide lines. */
  levels?: number[];
  /** Shown in place of values when there is nothing to draw. */
  empty?: string;
}

export const BLUE = "#435abd";
export const RED = "#e0413a";
export const TEAL = "#26a69a";
export const GREY = "#94a3b8";
export const VIOLET = "#8b5cf6";

export const series = (kind: IndicatorSeries["kind"], values: Values, color: string): IndicatorSeries => ({
  kind,
  color,
  // A division by zero leaves a gap.
  values: values.map((value) => (Number.isFinite(value) ? value : Number.NaN)),
});

export const line = (values: Values, color = BLUE): IndicatorSeries => series("line", values, color);

/** A histogram whose bars show whether the value rose or fell. */
export const trendHistogram = (values: Values): IndicatorSeries => ({
  ...series("hist", values, GREY),
  colors: values.map((value, i) => (value < at(values, i - 1) ? FALLING : RISING)),
});

export const overPrices = (...all: IndicatorSeries[]): IndicatorResult => ({ pane: 0, series: all });

export const inOwnPane = (all: IndicatorSeries[], levels?: number[]): IndicatorResult => ({
  pane: 1,
  series: all,
  levels,
});
