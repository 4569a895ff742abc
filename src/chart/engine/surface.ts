/*
 * Keeps two canvases at the size and sharpness of their box and can merge them into a picture.
 * Size changes and pixel ratio changes both lead to the same fitting step, which resizes the pens
 * and then tells the owner. The owner must call the removal, which ends both subscriptions and
 * takes the canvases out of the page.
 */
import { Pen } from "./paint/pen";

function addCanvas(box: HTMLElement, alpha: boolean): Pen {
  const canvas = document.createElement("canvas");
  canvas.style.cssText = "position: absolute; inset: 0; width: 100%; height: 100%";
  box.append(canvas);
  return new Pen(canvas.getContext("2d", { alpha }) as CanvasRenderingContext2D);
}

/** Two stacked canvases that fill a box and follow its size and the display's pixel ratio. */
export class Surface {
  readonly plot: Pen;
  readonly overlay: Pen;
  private readonly observer: ResizeObserver;
  private ratioQuery: MediaQueryList | undefined;
  private readonly box: HTMLElement;
  private readonly onResize: (width: number, height: number) => void;

  constructor(box: HTMLElement, onResize: (width: number, height: number) => void) {
    this.box = box;
    this.onResize = onResize;
    // The plot is added first, so the overlay lies above it; being opaque, it would hide the
    // overlay the other way round.
    this.plot = addCanvas(box, false);
    this.overlay = addCanvas(box, true);
    this.observer = new ResizeObserver(this.fit);
    // Observing also reports the initial size, so the first fit needs no call of its own.
    this.observer.observe(box);
  }

  private readonly fit = (): void => {
    const { clientWidth, clientHeight } = this.box;
    const ratio = window.devicePixelRatio || 1;
    // Moving the window to another display changes the ratio but not the size.
    this.ratioQuery?.removeEventListener("change", this.fit);
    // The query matches one ratio only. After a move from 1 to 2 it has to be replaced, or a later
    // move from 2 to 3 would go unnoticed.
    this.ratioQuery = window.matchMedia(`(resolution: ${ratio}dppx)`);
    this.ratioQuery.addEventListener("change", this.fit);
    this.plot.resize(clientWidth, clientHeight, ratio);
    this.overlay.resize(clientWidth, clientHeight, ratio);
    // Comes last, because resizing has cleared both canvases and whatever is painted now has to
    // last.
    this.onResize(clientWidth, clientHeight);
  };

  /** Both canvases as one PNG. */
  picture(): Promise<Blob> {
    const { width, height } = this.plot.ctx.canvas;
    const merged = new OffscreenCanvas(width, height);
    const ctx = merged.getContext("2d");
    // Same order as on the page: the overlay goes over the plot.
    for (const pen of [this.plot, this.overlay]) ctx?.drawImage(pen.ctx.canvas, 0, 0);
    return merged.convertToBlob({ type: "image/png" });
  }

  remove(): void {
    this.observer.disconnect();
    this.ratioQuery?.removeEventListener("change", this.fit);
    this.plot.ctx.canvas.remove();
    this.overlay.ctx.canvas.remove();
  }
}
