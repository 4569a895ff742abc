import { wheelMove } from "@/core/ui/wheel";
import type { Gestures } from "./gestures";
import type { Pointer } from "./viewport";

interface WheelTarget {
  zoom(factor: number): void;
  /** Scrolls to later bars, by pixels. */
  scroll(pixels: number): void;
}

/** Feeds an element's pointer events to the gestures and its wheel events to the chart. Returns a clean-up function. */
export function listenToInput(box: HTMLElement, gestures: Gestures, chart: WheelTarget): () => void {
  const listening = new AbortController();
  const options = { signal: listening.signal, passive: false };
  let isTouch = false;

  const pointOf = ({ clientX, clientY }: MouseEvent) => {
    const { left, top } = box.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  };
  const handle = (event: PointerEvent, gesture: "press" | "move" | "release") => {
    isTouch = event.pointerType === "touch";
    const pointer: Pointer = { ...pointOf(event), id: event.pointerId, isTouch };
    gestures[gesture](pointer);
    box.style.cursor = gestures.cursor(pointer);
  };
  const on = <K extends keyof HTMLElementEventMap>(
    type: K,
    listener: (event: HTMLElementEventMap[K]) => void,
  ) => box.addEventListener(type, listener, options);

  on("pointerdown", (event) => {
    isTouch = event.pointerType === "touch";
    if (event.button !== 0) return;
    try {
      box.setPointerCapture(event.pointerId);
    } catch {
      // The pointer is already gone; its release still reaches the window.
    }
    handle(event, "press");
  });
  on("pointermove", (event) => handle(event, "move"));
  on("pointerleave", (event) => event.pointerType !== "touch" && gestures.leave());
  for (const type of ["pointerup", "pointercancel"] as const)
    window.addEventListener(type, (event) => handle(event, "release"), options);
  // The click that follows a touch must not hit a trading button that has just appeared under the finger.
  on("touchend", (event) => gestures.hasOpenedPopup && event.cancelable && event.preventDefault());
  // Keeps the focus in a dialog that the press has opened.
  on("mousedown", (event) => gestures.hasOpenedPopup && event.preventDefault());
  on("dblclick", (event) => gestures.doubleClick(pointOf(event)));
  on("contextmenu", (event) => {
    if (isTouch) return;
    gestures.endDrag();
    gestures.openMenu(pointOf(event));
  });
  on("wheel", (event) => {
    event.preventDefault();
    const { turn, sideways } = wheelMove(event);
    if (turn !== 0) chart.zoom((turn < 0 ? 1.12 : 0.89) ** Math.abs(turn));
    if (sideways !== 0) chart.scroll(sideways);
  });
  return () => {
    listening.abort();
    gestures.endDrag();
  };
}
