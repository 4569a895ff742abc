import { fixed } from "@/core/format/numbers";
import { type Anchor, isOnePoint, type Shape } from "../objects";
import type { Point } from "../scales";
import type { PricedFrame } from "./frame";

const FIB_LEVELS = [0, 0.236, 0.382, 0.5, 0.618, 0.786, 1];
const STROKE = { width: 1.3 };

function pointOf({ time, price }: PricedFrame, { t, p }: Anchor): Point | undefined {
  const x = time.xOfTime(t);
  return x === undefined ? undefined : { x: x + 0.5, y: price.y(p) };
}

function paintSegment({ pen, scene }: PricedFrame, from: Point, to: Point): void {
  pen.segment(from.x, from.y, to.x, to.y, scene.palette.brand, STROKE);
}

/** A text on the line at `y`. */
function paintLabel({ pen, scene: { palette } }: PricedFrame, text: string, x: number, y: number): void {
  pen.text(text, x, y - 7, palette.brand, { halo: palette.panel });
}

/** Draws a shape; one that is still being placed has no anchor squares. */
export function paintShape(frame: PricedFrame, { type, a, b }: Shape, withAnchors: boolean): void {
  const from = pointOf(frame, a);
  const to = b && pointOf(frame, b);
  if (from && isOnePoint(type)) paintStraightLines(frame, type, from, a.p);
  else if (from && to && type === "fib") paintFibonacci(frame, from, to, a.p, b.p);
  else if (from && to) paintSlopedLine(frame, type, from, to, withAnchors);
}

function paintStraightLines(frame: PricedFrame, type: string, { x, y }: Point, price: number): void {
  const { scene, plotWidth, mainHeight } = frame;
  if (type !== "vline") paintSegment(frame, { x: type === "hray" ? x : 0, y }, { x: plotWidth, y });
  if (type === "vline" || type === "cross") paintSegment(frame, { x, y: 0 }, { x, y: mainHeight });
  if (type === "hline") paintLabel(frame, fixed(price, scene.digits), 6, y);
}

function paintSlopedLine(
  frame: PricedFrame,
  type: string,
  from: Point,
  to: Point,
  withAnchors: boolean,
): void {
  const { pen, scene, plotWidth } = frame;
  const start = type === "extended" ? toEdge(to, from, plotWidth) : from;
  const end = type === "extended" || type === "ray" ? toEdge(from, to, plotWidth) : to;
  paintSegment(frame, start, end);
  if (type === "arrow") paintArrowHead(frame, from, to);
  if (withAnchors) for (const { x, y } of [from, to]) pen.box(x - 2.5, y - 2.5, 5, 5, scene.palette.brand);
}

/** Where the line from one point through another leaves the plot. A vertical line is not extended. */
function toEdge(from: Point, through: Point, plotWidth: number): Point {
  if (from.x === through.x) return through;
  // Never short of the point itself, or a ray that starts outside the plot would be drawn backwards.
  const x = through.x > from.x ? Math.max(plotWidth, through.x) : Math.min(0, through.x);
  return { x, y: from.y + ((through.y - from.y) / (through.x - from.x)) * (x - from.x) };
}

function paintArrowHead(frame: PricedFrame, from: Point, tip: Point): void {
  const direction = Math.atan2(tip.y - from.y, tip.x - from.x);
  for (const angle of [direction - 0.4, direction + 0.4])
    paintSegment(frame, tip, { x: tip.x - 9 * Math.cos(angle), y: tip.y - 9 * Math.sin(angle) });
}

/** Level 0 lies at the end of the move, level 100 at its start. */
function paintFibonacci(frame: PricedFrame, from: Point, to: Point, start: number, end: number): void {
  const { pen, price, scene, plotWidth } = frame;
  const left = Math.min(from.x, to.x);
  pen.segment(from.x, from.y, to.x, to.y, scene.palette.brand, { ...STROKE, dash: [3, 3] });
  const levels = FIB_LEVELS.map((level) => ({ level, value: end - (end - start) * level }));
  pen.ctx.globalAlpha = 0.8;
  for (const { value } of levels)
    paintSegment(frame, { x: left, y: price.y(value) }, { x: plotWidth, y: price.y(value) });
  pen.ctx.globalAlpha = 1;
  for (const { level, value } of levels)
    paintLabel(frame, `${fixed(level * 100, 1)}  ${fixed(value, scene.digits)}`, left + 4, price.y(value));
}

/** The two-point object as it would be if the next press came at the pointer. */
export function paintShapePreview(frame: PricedFrame): void {
  const { tool, firstAnchor } = frame.scene;
  const { pointer } = frame.view;
  if (!tool || !firstAnchor || !pointer) return;
  const t = frame.time.timeAt(pointer.x);
  if (t !== undefined)
    paintShape(frame, { type: tool, a: firstAnchor, b: { t, p: frame.price.valueAt(pointer.y) } }, false);
}
