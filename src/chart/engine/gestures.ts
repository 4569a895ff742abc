/*
 * Turns presses, moves and releases into changes of the shared viewport, and reports orders, menus
 * and drawings as events. A press chooses one kind of drag from where it lands and stores it in
 * `view.drag`; moves feed that drag, and the release ends it. Touch comes first in each step: a
 * second finger replaces the drag with a pinch, and a finger held still opens the menu. Pans and
 * scale changes repaint the plot, while the crosshair, hover and line drags need only the overlay.
 */
import { clamp, roundTo } from "@/core/format/numbers";
import type { Anchor } from "./objects";
import { clampBarWidth, clampOffset, isInMainPlot, type Point, stretched } from "./scales";
import { findLine, type TradeLine } from "./trade-lines";
import { type ChartViewport, type Drag, geometryOf, type Pointer, type Scene } from "./viewport";

const LONG_PRESS_MS = 550;
/**
 * In pixels from the point of the press; only a greater distance cancels the long press.
 */
const LONG_PRESS_SLOP = 8;

/** Gestures that the engine reports without acting on them itself. */
export interface ChartEvents {
  /**
   * The price is rounded to the scene's digits, not to the tick.
   */
  onPlace: (anchor: Anchor) => void;
  /** `price` is snapped to the tick. */
  onMenu: (point: Point, price: number) => void;
  /**
   * Fires on the press, not on the release.
   */
  onCloseLine: (line: TradeLine) => void;
  /**
   * Fires on the release, and only if the snapped price changed during the drag.
   */
  onDropLine: (line: TradeLine, price: number) => void;
}

export interface GestureTarget {
  readonly view: ChartViewport;
  readonly scene: Scene;
  readonly events: ChartEvents;
  invalidate(layer: "plot" | "overlay"): void;
}

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

/** Turns pointer input into viewport changes and chart events. Knows nothing of the DOM. */
export class Gestures {
  private readonly chart: GestureTarget;
  /**
   * Fingers by pointer id, in the order they came down. Setting a known id again keeps its place,
   * so `spread` goes on measuring the same two.
   */
  private readonly touches = new Map<number, Point>();
  /**
   * Values from the start of the pinch. Each move scales from these, so rounding and limits do not
   * add up.
   */
  private pinch: { spread: number; barW: number } | undefined;
  private longPress: { point: Point; timer: ReturnType<typeof setTimeout> } | undefined;
  /** The gesture opened a menu or dialog, which may now lie under the finger. */
  hasOpenedPopup = false;

  constructor(chart: GestureTarget) {
    this.chart = chart;
  }

  /**
   * Worked out afresh on each access, so it reflects a zoom or scroll made a moment before.
   */
  private get geometry() {
    return geometryOf(this.chart.view, this.chart.scene.seconds);
  }

  press(pointer: Pointer): void {
    const { view, scene, events } = this.chart;
    // Cleared only here: the flag has to last until the `mousedown` or `touchend` that follows the
    // gesture.
    this.hasOpenedPopup = false;
    if (pointer.isTouch) {
      this.touchDown(pointer);
      if (this.pinch) return;
    }
    const geometry = this.geometry;
    if (pointer.x >= geometry.plotWidth) {
      // Without a range there is nothing to stretch, and no drag starts.
      view.drag = view.range && { kind: "scale", y: pointer.y, range: view.range };
    } else if (scene.tool && isInMainPlot(geometry, pointer)) {
      const t = geometry.time.timeAt(pointer.x);
      if (t !== undefined && geometry.price)
        events.onPlace({ t, p: roundTo(geometry.price.valueAt(pointer.y), scene.digits) });
    } else {
      const hit = this.lineAt(pointer);
      // Also reached with a tool chosen when the press is outside the main plot: it pans there.
      if (!hit) view.drag = { kind: "pan", x: pointer.x, offset: view.offset };
      else if (!hit.isOnClose)
        view.drag = { kind: "line", line: hit.line, price: hit.line.price, moved: false };
      else {
        // Otherwise the menu would open over the dialog if the finger stayed down.
        this.cancelLongPress();
        this.hasOpenedPopup = true;
        events.onCloseLine(hit.line);
      }
    }
  }

  move(pointer: Pointer): void {
    const { view } = this.chart;
    if (pointer.isTouch) {
      this.touchMove(pointer);
      // A pinching finger has no drag and stops here, so it sets neither crosshair nor hover.
      if (!view.drag) return;
    }
    view.pointer = pointer.isTouch && view.drag?.kind === "pan" ? undefined : pointer;
    if (view.drag) this.dragTo(view.drag, pointer);
    else view.hover = this.lineAt(pointer)?.line;
    this.chart.invalidate("overlay");
  }

  release(pointer: Pointer): void {
    const { view, events } = this.chart;
    // Taken before `endDrag` clears it. The viewport is already free of the drag when `onDropLine`
    // runs.
    const { drag } = view;
    this.touches.delete(pointer.id);
    if (this.touches.size < 2) this.pinch = undefined;
    this.endDrag();
    if (drag?.kind !== "line" || !drag.moved) return;
    this.hasOpenedPopup = true;
    events.onDropLine(drag.line, drag.price);
  }

  /**
   * A drag in progress goes on; only the crosshair and the hover go.
   */
  leave(): void {
    this.chart.view.pointer = undefined;
    this.chart.view.hover = undefined;
    this.chart.invalidate("overlay");
  }

  /**
   * Counts only on the price axis, where it undoes the `auto = false` of a scale drag.
   */
  doubleClick({ x }: Point): void {
    if (x < this.geometry.plotWidth) return;
    this.chart.view.auto = true;
    this.chart.invalidate("plot");
  }

  openMenu(point: Point): void {
    const price = isInMainPlot(this.geometry, point) ? this.snappedPriceAt(point.y) : undefined;
    if (price === undefined) return;
    this.hasOpenedPopup = true;
    this.chart.events.onMenu(point, price);
  }

  cursor(pointer: Pointer): string {
    const { view, scene } = this.chart;
    // The drag decides first, so the cursor holds its shape when the pointer strays into another
    // area.
    if (view.drag) return view.drag.kind === "pan" ? "grabbing" : "ns-resize";
    if (pointer.x >= this.geometry.plotWidth) return "ns-resize";
    const hit = !scene.tool && this.lineAt(pointer);
    if (!hit) return "crosshair";
    return hit.isOnClose ? "pointer" : "ns-resize";
  }

  /** Ends the drag in progress without acting on it. */
  endDrag(): void {
    const { view } = this.chart;
    this.cancelLongPress();
    if (!view.drag) return;
    view.drag = undefined;
    // A lifted finger leaves no crosshair behind.
    if (view.pointer?.isTouch) view.pointer = undefined;
    this.chart.invalidate("overlay");
  }

  private dragTo(drag: Drag, { x, y }: Point): void {
    const { view } = this.chart;
    if (drag.kind === "line") {
      // Clamping holds the line inside the main plot, however far the pointer leaves it.
      const price = this.snappedPriceAt(clamp(y, 0, this.geometry.mainHeight)) ?? drag.price;
      // Must precede the assignment below, which would make the two prices equal. Once true, it
      // stays true.
      drag.moved ||= price !== drag.price;
      drag.price = price;
      return;
    }
    if (drag.kind === "pan") {
      // The offset counts bars: 80 pixels at 8 a bar add 10. It is measured from the press, not
      // from the last move.
      view.offset = clampOffset(drag.offset + (x - drag.x) / view.barW, view.candles.length);
    } else {
      view.auto = false;
      view.range = stretched(drag.range, y - drag.y);
    }
    this.chart.invalidate("plot");
  }

  private touchDown(pointer: Pointer): void {
    this.touches.set(pointer.id, pointer);
    // A second finger thereby ends the first one's pan and long press before the pinch begins.
    this.endDrag();
    if (this.touches.size >= 2) {
      this.pinch = { spread: this.spread(), barW: this.chart.view.barW };
      return;
    }
    const timer = setTimeout(() => {
      // The press had started a drag; left in place, it would go on under the open menu.
      this.endDrag();
      this.openMenu(pointer);
    }, LONG_PRESS_MS);
    this.longPress = { point: pointer, timer };
  }

  private touchMove(pointer: Pointer): void {
    // A finger already lifted must not be added again by a late move.
    if (this.touches.has(pointer.id)) this.touches.set(pointer.id, pointer);
    if (this.longPress && distance(pointer, this.longPress.point) > LONG_PRESS_SLOP) this.cancelLongPress();
    if (!this.pinch) return;
    // Bars of 8 pixels become 16 when the spread goes from 100 to 200.
    this.chart.view.barW = clampBarWidth((this.pinch.barW * this.spread()) / this.pinch.spread);
    this.chart.invalidate("plot");
  }

  private spread(): number {
    const [a, b] = this.touches.values();
    // At least 1, because `touchMove` divides by the starting spread.
    return Math.max(1, a && b ? distance(a, b) : 0);
  }

  private cancelLongPress(): void {
    clearTimeout(this.longPress?.timer);
    this.longPress = undefined;
  }

  private lineAt(pointer: Pointer) {
    return isInMainPlot(this.geometry, pointer)
      ? findLine(this.chart.view.boxes, pointer, pointer.isTouch)
      : undefined;
  }

  private snappedPriceAt(y: number): number | undefined {
    const { tick, digits } = this.chart.scene;
    const { price } = this.geometry;
    // With a tick of 0.5, 139.825 is 279.65 ticks, so 280 ticks or 140. `roundTo` then removes the
    // binary remainder that a tick such as 0.1 leaves. Without a price scale the result is
    // undefined.
    return price && roundTo(Math.round(price.valueAt(y) / tick) * tick, digits);
  }
}
