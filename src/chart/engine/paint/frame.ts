/*
 * Bundles what one repaint needs, and lets `hasPrices` narrow a frame to one whose price scale is
 * certain to exist.
 */
import type { ValueScale } from "../scales";
import type { ChartViewport, Geometry, Scene } from "../viewport";
import type { Pen } from "./pen";

/** Everything a painter needs for one frame. */
export interface Frame extends Geometry {
  pen: Pen;
  view: Readonly<ChartViewport>;
  scene: Scene;
}

export interface PricedFrame extends Frame {
  price: ValueScale;
}

export const hasPrices = (frame: Frame): frame is PricedFrame => frame.price !== undefined;
