/*
 * Paints indicators, both over the prices and in panes of their own. `paintSeries` draws against
 * whatever scale it is given, so one routine serves the main plot's price scale and the scale that
 * `paintPane` fits to a pane. Missing values are NaN throughout and leave gaps. Only bars from
 * `time.first` to `time.last` are visited.
 */
import { at } from "../../indicators/averages";
import { indicatorTitle } from "../../indicators/catalogue";
import { type Indicator, indicatorLastValues } from "../../indicators/compute";
import type { IndicatorSeries } from "../../indicators/series";
import { fitIndicator, type ValueScale, valueScale, widened } from "../scales";
import { paintAxisValue } from "./axes";
import type { Frame } from "./frame";

/** A line over the visible bars, broken wherever `yOf` gives NaN. */
export function strokeValues(
  { pen, time }: Frame,
  yOf: (index: number) => number,
  color: string,
  width: number,
): void {
  const { ctx } = pen;
  // True at the start, so the first value moves the pen instead of drawing to it. For 5, NaN, 7, 8
  // only the stretch from 7 to 8 is drawn.
  let isBroken = true;
  ctx.beginPath();
  for (let i = time.first; i <= time.last; i++) {
    const y = yOf(i);
    const isGap = Number.isNaN(y);
    if (!isGap && isBroken) ctx.moveTo(time.x(i) + 0.5, y);
    else if (!isGap) ctx.lineTo(time.x(i) + 0.5, y);
    isBroken = isGap;
  }
  pen.stroke(color, { width });
}

export function paintSeries(
  frame: Frame,
  { kind, values, color, colors }: IndicatorSeries,
  scale: ValueScale,
): void {
  const yOf = (index: number) => scale.y(at(values, index));
  if (kind === "line") {
    strokeValues(frame, yOf, color, 1.3);
    return;
  }
  const { pen, time } = frame;
  const width = Math.max(1, Math.floor(0.6 * time.barW));
  // Bars grow from here, up or down. It is snapped like the values, so both ends fall on the same
  // pixel grid.
  const zero = pen.snap(scale.y(0));
  let fill = "";
  for (let i = time.first; i <= time.last; i++) {
    const y = pen.snap(yOf(i));
    if (Number.isNaN(y)) continue;
    const wanted = colors?.[i] ?? color;
    // The canvas style is set only when the colour differs from the previous bar's.
    if (wanted !== fill) pen.ctx.fillStyle = wanted;
    fill = wanted;
    if (kind === "dots") pen.rect(time.x(i) - 1, y - 1, 3, 3);
    else
      pen.rect(time.x(i) - Math.floor(width / 2), Math.min(y, zero), width, Math.max(1, Math.abs(y - zero)));
  }
}

/** Below this height the two axis values of a pane would overlap. */
const MIN_LABELLED_HEIGHT = 34;

export function paintPane(frame: Frame, indicator: Indicator, top: number): void {
  const { pen, scene, width, plotWidth, paneHeight } = frame;
  const { sub, line, panel } = scene.palette;
  const bottom = top + paneHeight;
  const range = fitIndicator(indicator, frame.time);
  // The margin is a tenth of the range, 10 for values from 0 to 100, so that extremes stay off the
  // pane's edges.
  const scale = valueScale(widened(range, 0.1 * (range.max - range.min)), top + 4, bottom - 4);
  pen.horizontal(top, 0, width, line);
  pen.clipped(top + 1, plotWidth, paneHeight - 1, () => {
    for (const level of indicator.levels ?? [])
      pen.horizontal(scale.y(level), 0, plotWidth, sub, { dash: [3, 3] });
    for (const series of indicator.series) paintSeries(frame, series, scale);
    // An indicator's `empty` text, if present, takes the place of its last values.
    const values = indicator.empty ?? indicatorLastValues(indicator, scene.digits);
    const title = `${indicatorTitle(indicator.info)}  ${values}`;
    // Guide lines and high bars reach the title and would strike it through.
    pen.box(4, top + 4, pen.measure(title) + 8, 14, panel);
    pen.text(title, 8, top + 11, sub);
  });
  // The two values stand 10 pixels inside the edges: at a height of 34 they are 14 apart.
  if (paneHeight < MIN_LABELLED_HEIGHT) return;
  // The fitted range is shown, without the margin added for the scale.
  paintAxisValue(frame, range.max, top + 10, sub);
  paintAxisValue(frame, range.min, bottom - 10, sub);
}
