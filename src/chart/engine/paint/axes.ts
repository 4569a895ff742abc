/*
 * Draws what belongs to the two axes: grid lines with their labels, day separators, borders and
 * price tags. Every number on the price axis goes through `paintAxisValue`, so grid, tags and
 * indicator panes share one column and one number of digits. The time painters take a plain
 * `Frame` and work without a price scale.
 */
import { fixed } from "@/core/format/numbers";
import type { Candle } from "../candles";
import { textOn } from "../palette";
import { gridPrices, labelInterval, PRICE_AXIS_WIDTH, TIME_AXIS_HEIGHT } from "../scales";
import { axisLabel, isNewDay } from "../time-labels";
import { DAY } from "../timeframes";
import type { Frame, PricedFrame } from "./frame";

export function paintAxisValue(
  { pen, plotWidth, scene }: Frame,
  value: number,
  y: number,
  color: string,
): void {
  pen.text(fixed(value, scene.digits), plotWidth + 6, y, color);
}

export function paintPriceGrid(frame: PricedFrame): void {
  const { pen, price, plotWidth, mainHeight, scene } = frame;
  for (const value of gridPrices(price, mainHeight)) {
    const y = Math.round(price.y(value));
    // A value within 4 pixels of an edge loses its line and its label, which would be cut off.
    if (y < 4 || y >= mainHeight - 4) continue;
    pen.horizontal(y, 0, plotWidth, scene.palette.grid);
    paintAxisValue(frame, value, y + 0.5, scene.palette.sub);
  }
}

export function paintTimeGrid({ pen, time, view, scene, plotWidth, plotHeight }: Frame): void {
  const { palette, seconds } = scene;
  const interval = labelInterval(time.barW);
  // Starts at a multiple of the interval, so scrolling keeps the labels on the same bars: from bar
  // 13 with interval 10, the first is 20.
  for (let i = Math.ceil(time.first / interval) * interval; i <= time.last; i += interval) {
    const x = time.x(i);
    if (x >= plotWidth) break;
    // Compared with the bar labelled before it, not with its neighbour; the first label has none.
    const label = axisLabel((view.candles[i] as Candle).time, view.candles[i - interval]?.time, seconds);
    pen.vertical(x, 0, plotHeight, palette.grid);
    pen.text(label, Math.round(x), plotHeight + TIME_AXIS_HEIGHT / 2, palette.sub, { align: "center" });
  }
}

export function paintDaySeparators({ pen, time, view, scene, plotHeight }: Frame): void {
  // From daily bars upwards, a separator would stand at every bar.
  if (!scene.separators || scene.seconds >= DAY) return;
  for (let i = time.first; i <= time.last; i++) {
    if (isNewDay((view.candles[i] as Candle).time, view.candles[i - 1]?.time))
      pen.vertical(time.x(i - 0.5), 0, plotHeight, scene.palette.sub, [4, 4]);
  }
}

export function paintBorders({ pen, width, height, plotWidth, plotHeight, scene }: Frame): void {
  pen.vertical(plotWidth, 0, height, scene.palette.line);
  pen.horizontal(plotHeight, 0, width, scene.palette.line);
}

export const TAG_HEIGHT = 18;

/** A price on a coloured box on the price axis, `shift` pixels below its place. */
export function paintPriceTag(frame: PricedFrame, value: number, color: string, shift = 0): void {
  const y = frame.price.y(value);
  // Zero stands for a missing quote. The range check uses the true place, before `shift`.
  if (value <= 0 || y < 0 || y > frame.mainHeight) return;
  frame.pen.box(frame.plotWidth + 1, y + shift - TAG_HEIGHT / 2, PRICE_AXIS_WIDTH - 1, TAG_HEIGHT, color);
  paintAxisValue(frame, value, y + shift, textOn(color));
}
