/*
 * Joins candles, quotes, scene and gestures into one mutable view and paints it on two canvas
 * layers. Setters change the view and mark what is stale; a single requested frame then paints,
 * and publishes the bar under the pointer to the readout that React subscribes to. Indicators are
 * recomputed at once for a new history or selection, but on a timer for live bars. Painting needs
 * a mounted surface, while the setters also work before that.
 */
import { createStore } from "zustand/vanilla";
import type { QuoteTick } from "@/core/channel/quotes";
import { clamp } from "@/core/format/numbers";
import { computeIndicator, emptyIndicator, type Indicator } from "../indicators/compute";
import type { Candle } from "./candles";
import type { FeedChange } from "./feed";
import { type ChartEvents, Gestures, type GestureTarget } from "./gestures";
import { listenToInput } from "./input";
import { paintOverlay, paintPlot } from "./paint/layers";
import { clampBarWidth, clampOffset, fitPrices } from "./scales";
import { Surface } from "./surface";
import { createViewport, geometryOf, inPane, type Scene } from "./viewport";

/** Live bars reach the indicators at most this late. */
const INDICATOR_DELAY_MS = 1500;

/** What the React overlays show of the engine's state. */
export interface Readout {
  isLoading: boolean;
  /** The bar under the pointer, else the last one. */
  bar: Candle | undefined;
  /** A mouse or pen is over the chart. */
  isPointing: boolean;
  /** The indicators drawn over the candles. */
  indicators: readonly Indicator[];
}

/** Owns the viewport and the canvases, and paints at most once per display frame, only what has changed. */
export class ChartEngine implements GestureTarget {
  readonly view = createViewport();
  readonly readout = createStore<Readout>(() => ({
    isLoading: true,
    bar: undefined,
    isPointing: false,
    indicators: [],
  }));
  scene: Scene;
  events: ChartEvents;
  private surface: Surface | undefined;
  private indicatorIds: readonly string[] = [];
  private indicatorTimer: ReturnType<typeof setTimeout> | undefined;
  /**
   * Zero means that no frame is requested; `invalidate` relies on that to request just one.
   */
  private frameRequest = 0;
  private isPlotStale = true;

  constructor(scene: Scene, events: ChartEvents) {
    this.events = events;
    this.scene = scene;
  }

  /** Fills `box` with the chart. Returns a clean-up function. */
  mount(box: HTMLElement): () => void {
    // The size goes into the view before painting, since the geometry is worked out from it.
    const surface = new Surface(box, (width, height) => {
      Object.assign(this.view, { width, height });
      // Resizing has cleared the canvases; waiting for the next frame would flicker.
      this.isPlotStale = true;
      this.paint();
    });
    this.surface = surface;
    const stopInput = listenToInput(box, new Gestures(this), this);
    // A frame may still be pending here. It does no harm, because `paint` returns at once when
    // there is no surface.
    return () => {
      stopInput();
      surface.remove();
      this.surface = undefined;
      clearTimeout(this.indicatorTimer);
      this.indicatorTimer = undefined;
    };
  }

  setScene(scene: Scene): void {
    this.scene = scene;
    this.invalidate("plot");
  }

  setQuote(quote: QuoteTick): void {
    const { Bid, Ask, LTP } = this.view.quote;
    // Stored even if only other fields differ, so the view holds the full latest quote; a repaint
    // is requested only for a new bid, ask or last price.
    this.view.quote = quote;
    if (quote.Bid !== Bid || quote.Ask !== Ask || quote.LTP !== LTP) this.invalidate("overlay");
  }

  setCandles(candles: readonly Candle[], change: FeedChange): void {
    const { view } = this;
    view.candles = candles;
    if (change === "live") {
      // A running timer is kept and not restarted. Otherwise steady ticks would keep pushing the
      // computation back and it might never run.
      this.indicatorTimer ??= setTimeout(() => this.computeIndicators(), INDICATOR_DELAY_MS);
      this.invalidate("plot");
      return;
    }
    if (change === "reset") Object.assign(view, { offset: 0, auto: true });
    view.offset = clampOffset(view.offset, candles.length);
    // Must come before `computeIndicators`, which reads `isLoading` to choose between empty
    // indicators and computed ones.
    this.readout.setState({ isLoading: change === "reset" });
    this.computeIndicators();
  }

  setIndicators(ids: readonly string[]): void {
    this.indicatorIds = ids;
    this.computeIndicators();
  }

  zoom(factor: number): void {
    this.view.barW = clampBarWidth(this.view.barW * factor);
    this.invalidate("plot");
  }

  scroll(pixels: number): void {
    const { view } = this;
    // Dividing by the bar width turns pixels into bars: 30 pixels at a width of 6 lower the offset
    // by 5, before clamping.
    view.offset = clampOffset(view.offset - pixels / view.barW, view.candles.length);
    this.invalidate("plot");
  }

  scrollToNow(): void {
    this.view.offset = 0;
    this.invalidate("plot");
  }

  autoScale(): void {
    this.view.auto = true;
    this.invalidate("plot");
  }

  async picture(): Promise<Blob> {
    if (!this.surface) throw new Error("The chart is not mounted");
    // Paints at once, so that changes still waiting for a frame are in the picture.
    this.paint();
    return this.surface.picture();
  }

  /** The overlay is repainted with every frame, the plot only when it is named. */
  invalidate(layer: "plot" | "overlay"): void {
    // Once set, the flag stays until a paint, so a later overlay request cannot cancel a plot
    // repaint.
    this.isPlotStale ||= layer === "plot";
    this.frameRequest ||= requestAnimationFrame(() => this.paint());
  }

  private computeIndicators(): void {
    const { view } = this;
    clearTimeout(this.indicatorTimer);
    this.indicatorTimer = undefined;
    const hadAny = view.indicators.length > 0;
    const { isLoading } = this.readout.getState();
    view.indicators = this.indicatorIds.flatMap(
      (id) => (isLoading ? emptyIndicator(id) : computeIndicator(id, view.candles)) ?? [],
    );
    // Skipped when there were no indicators and still are none, as a new empty array would make
    // the legend render for nothing.
    if (hadAny || view.indicators.length > 0) this.readout.setState({ indicators: inPane(view, 0) });
    this.invalidate("plot");
  }

  private paint(): void {
    const { view, scene, surface } = this;
    // A resize or a picture paints directly; cancelling the pending frame avoids painting the same
    // state twice.
    cancelAnimationFrame(this.frameRequest);
    this.frameRequest = 0;
    // Returns before the stale flag is cleared, so the plot is still due once there is a surface
    // with a width.
    if (!surface || view.width === 0) return;
    const withPlot = this.isPlotStale;
    this.isPlotStale = false;
    if (withPlot && view.auto)
      view.range = fitPrices(view.candles, geometryOf(view, scene.seconds).time, scene.tick) ?? view.range;

    // The geometry is computed again because the price range may just have changed.
    const frame = { ...geometryOf(view, scene.seconds), view, scene };
    if (withPlot) paintPlot({ ...frame, pen: surface.plot });
    view.boxes = paintOverlay({ ...frame, pen: surface.overlay });

    // With no candles this is -1, and the lookup below gives undefined, which the readout allows.
    const end = view.candles.length - 1;
    const index = view.pointer ? clamp(Math.round(frame.time.indexAt(view.pointer.x)), 0, end) : end;
    this.readout.setState({ bar: view.candles[index], isPointing: view.pointer?.isTouch === false });
  }
}
