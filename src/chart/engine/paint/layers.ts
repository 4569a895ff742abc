/*
 * Composes the chart on two canvases, so a moving pointer or a new quote need not repaint the
 * bars. Within each canvas the order of the calls is the stacking order: later painters cover
 * earlier ones. Both layers handle a frame without a price scale: the plot still gets its time
 * grid, panes and borders, and the overlay is left blank.
 */
import { clamp } from "@/core/format/numbers";
import { CROSSHAIR_TAG, textOn } from "../palette";
import { type Point, TIME_AXIS_HEIGHT } from "../scales";
import { crosshairLabel } from "../time-labels";
import type { LineHitBox } from "../trade-lines";
import { inPane } from "../viewport";
import {
  paintBorders,
  paintDaySeparators,
  paintPriceGrid,
  paintPriceTag,
  paintTimeGrid,
  TAG_HEIGHT,
} from "./axes";
import { type Frame, hasPrices, type PricedFrame } from "./frame";
import { paintPane, paintSeries } from "./indicators";
import { paintShape, paintShapePreview } from "./objects";
import { paintMarkers, paintPrices } from "./prices";
import { paintTradeLines } from "./trade-lines";

/** The lower canvas: everything that changes only with the bars or the scales. */
export function paintPlot(frame: Frame): void {
  const { pen, view, scene, plotWidth, mainHeight, paneHeight } = frame;
  // An opaque fill over the whole canvas, which also wipes the previous frame.
  pen.box(0, 0, frame.width, frame.height, scene.palette.panel);
  paintTimeGrid(frame);
  if (hasPrices(frame)) {
    paintPriceGrid(frame);
    paintDaySeparators(frame);
    // The clip keeps bars, indicator lines and drawings out of the price axis and the panes below.
    pen.clipped(0, plotWidth, mainHeight, () => {
      paintPrices(frame);
      for (const series of inPane(view, 0).flatMap((indicator) => indicator.series))
        paintSeries(frame, series, frame.price);
      paintMarkers(frame);
      for (const object of scene.objects) paintShape(frame, object, true);
    });
  }
  for (const [i, indicator] of inPane(view, 1).entries())
    paintPane(frame, indicator, mainHeight + i * paneHeight);
  paintBorders(frame);
}

/** The upper canvas: everything that follows the pointer or the quote. Returns where the trade lines are. */
export function paintOverlay(frame: Frame): LineHitBox[] {
  const { pen, scene, view, plotWidth, mainHeight } = frame;
  // Cleared, not filled, since the plot has to show through. It comes before the early return, so
  // that no old overlay remains.
  pen.ctx.clearRect(0, 0, frame.width + 1, frame.height + 1);
  if (!hasPrices(frame)) return [];
  // A side missing from the quote becomes 0, for which neither a line nor a tag is drawn.
  const { Bid = 0, Ask = 0 } = view.quote;
  if (scene.firstAnchor) pen.clipped(0, plotWidth, mainHeight, () => paintShapePreview(frame));
  paintQuoteLine(frame, Ask, scene.palette.sub);
  paintQuoteLine(frame, Bid, scene.palette.down);
  const crosshair = crosshairOf(frame);
  // Under the trade lines, or it would strike their labels through.
  if (crosshair) paintCrosshairLines(frame, crosshair);
  const boxes = paintTradeLines(frame);
  // With a narrow spread the two tags move apart, or the ask would hide the bid.
  const overlap =
    Bid > 0 && Ask > 0 ? clamp(TAG_HEIGHT - frame.price.y(Bid) + frame.price.y(Ask), 0, TAG_HEIGHT) : 0;
  // With the bid at y 100 and the ask at 94, the overlap is 18 - 100 + 94 = 12. Each tag moves by
  // 6, and their centres end up 18 apart, one tag height.
  paintPriceTag(frame, Bid, scene.palette.down, overlap / 2);
  paintPriceTag(frame, Ask, scene.palette.sub, -overlap / 2);
  // Last, so the crosshair's price covers the quote tags when they meet.
  if (crosshair) paintCrosshairTags(frame, crosshair);
  return boxes;
}

function paintQuoteLine(
  { pen, price, plotWidth, mainHeight }: PricedFrame,
  value: number,
  color: string,
): void {
  const y = price.y(value);
  if (value > 0 && y >= 0 && y <= mainHeight) pen.horizontal(y, 0, plotWidth, color, { dash: [2, 3] });
}

function crosshairOf({ scene, view, plotWidth, plotHeight }: PricedFrame): Point | undefined {
  const { pointer, drag } = view;
  // A chosen tool shows the crosshair even if it is switched off, as the next press needs aiming.
  // A pan hides it.
  if (!pointer || !(scene.crosshair || scene.tool) || drag?.kind === "pan") return undefined;
  // `plotHeight` takes in the indicator panes, so the crosshair works there too.
  return pointer.x < plotWidth && pointer.y < plotHeight ? pointer : undefined;
}

function paintCrosshairLines({ pen, scene, plotWidth, plotHeight }: PricedFrame, { x, y }: Point): void {
  pen.horizontal(y, 0, plotWidth, scene.palette.sub, { dash: [3, 3] });
  pen.vertical(x, 0, plotHeight, scene.palette.sub, [3, 3]);
}

function paintCrosshairTags(frame: PricedFrame, { x, y }: Point): void {
  const { pen, scene, view, plotHeight } = frame;
  // A dragged line has its price snapped to the tick: that is what will be sent.
  const price = view.drag?.kind === "line" ? view.drag.price : frame.price.valueAt(y);
  // With the pointer in an indicator pane, its price lies below the main plot and `paintPriceTag`
  // draws nothing; the time tag still appears.
  paintPriceTag(frame, price, CROSSHAIR_TAG);
  const time = frame.time.timeAt(x);
  if (time === undefined) return;
  const label = crosshairLabel(time, scene.seconds);
  const width = pen.measure(label) + 12;
  // Keeps the whole box on the canvas: a label 80 wide at x 10 is centred at 40.
  const centre = clamp(x, width / 2, frame.width - width / 2);
  pen.box(centre - width / 2, plotHeight + 1, width, 22, CROSSHAIR_TAG);
  pen.text(label, centre, plotHeight + TIME_AXIS_HEIGHT / 2, textOn(CROSSHAIR_TAG), { align: "center" });
}
