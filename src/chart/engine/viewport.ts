import type { QuoteTick } from "@/core/channel/quotes";
import type { Side } from "@/core/valuation/positions";
import type { Indicator } from "../indicators/compute";
import type { Candle } from "./candles";
import type { Anchor, ChartObject, DrawingTool } from "./objects";
import type { ChartPalette } from "./palette";
import {
  type Layout,
  layoutOf,
  type Point,
  priceScale,
  type Range,
  type TimeScale,
  timeScale,
  type ValueScale,
} from "./scales";
import type { LineHitBox, TradeLine } from "./trade-lines";

export type ChartType = "candles" | "bars" | "line";

export interface TradeMarker {
  /** Epoch seconds. */
  time: number;
  price: number;
  side: Side;
}

/** What the chart shows besides its bars. React builds it; the engine only reads it. */
export interface Scene {
  palette: ChartPalette;
  type: ChartType;
  /** Length of a bar. */
  seconds: number;
  digits: number;
  tick: number;
  crosshair: boolean;
  separators: boolean;
  tool: DrawingTool | undefined;
  /** The first anchor of a two-point object that is being placed. */
  firstAnchor: Anchor | undefined;
  objects: readonly ChartObject[];
  markers: readonly TradeMarker[];
  tradeLines: (quote: QuoteTick) => TradeLine[];
  /** The stop loss or take profit that a position's line would set if dropped at `price`. */
  dropPreview: (price: number, quote: QuoteTick) => TradeLine | undefined;
}

export interface Pointer extends Point {
  id: number;
  isTouch: boolean;
}

export type Drag =
  | { kind: "pan"; x: number; offset: number }
  | { kind: "scale"; y: number; range: Range }
  | { kind: "line"; line: TradeLine; price: number; moved: boolean };

/** State that changes with every tick and pointer move. It is mutated in place, outside React. */
export interface ChartViewport {
  width: number;
  height: number;
  candles: readonly Candle[];
  indicators: readonly Indicator[];
  quote: QuoteTick;
  /** Width of one bar slot. */
  barW: number;
  /** Scroll position in bars; positive values show older bars. */
  offset: number;
  /** The price range follows the visible bars. */
  auto: boolean;
  /** Unknown until the first bars arrive. */
  range: Range | undefined;
  pointer: Pointer | undefined;
  drag: Drag | undefined;
  hover: TradeLine | undefined;
  /** Where the last frame drew the trade lines. */
  boxes: readonly LineHitBox[];
}

export const createViewport = (): ChartViewport => ({
  width: 0,
  height: 0,
  candles: [],
  indicators: [],
  quote: {},
  barW: 8,
  offset: 0,
  auto: true,
  range: undefined,
  pointer: undefined,
  drag: undefined,
  hover: undefined,
  boxes: [],
});

export const inPane = ({ indicators }: ChartViewport, pane: Indicator["pane"]): Indicator[] =>
  indicators.filter((indicator) => indicator.pane === pane);

export interface Geometry extends Layout {
  time: TimeScale;
  /** Missing while the price range is unknown: nothing can be drawn or picked at a price then. */
  price: ValueScale | undefined;
}

export function geometryOf(view: ChartViewport, seconds: number): Geometry {
  const layout = layoutOf(view.width, view.height, inPane(view, 1).length);
  return {
    ...layout,
    time: timeScale(view, layout.plotWidth, seconds),
    price: view.range && priceScale(view.range, layout.mainHeight),
  };
}
