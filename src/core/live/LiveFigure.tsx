import { useContext, useEffectEvent, useLayoutEffect, useRef } from "react";
import { readsZero } from "../format/numbers";
import { LayerContext } from "../overlay/layers";
import { cx } from "../ui/cx";
import { subscribeOnScreen } from "./covered";
import { moveMarker } from "./move-marker";

/**
 * How a change is highlighted: `text` colours the figure and `box` fills its box. `long` also flashes on the first value,
 * and keeps the colour for as long as ticks repeat the value. `trend` does the same by the moves of `readTrend`.
 */
type Flash = "text" | "trend" | "box" | "long";

/** Only the end of a flash is animated: in a busy market every figure would otherwise be in transition all the time. */
const COLOUR =
  "transition-[color] data-moved:transition-none data-[moved=down]:text-sell data-[moved=up]:text-buy";

const FLASHES: Record<Flash, string> = {
  text: COLOUR,
  trend: COLOUR,
  long: COLOUR,
  box: cx(
    "inline-block rounded border border-line px-2 py-0.5 data-[moved=down]:text-sell data-[moved=up]:text-buy",
    "motion-safe:data-[moved=down]:border-transparent motion-safe:data-[moved=down]:bg-sell motion-safe:data-[moved=down]:text-white",
    "motion-safe:data-[moved=up]:border-transparent motion-safe:data-[moved=up]:bg-buy motion-safe:data-[moved=up]:text-white",
  ),
};
const FLASH_TIMES: Record<Flash, number> = { text: 1000, trend: 1000, box: 1000, long: 3000 };

export interface LiveStyle {
  /** Shown until the first value. */
  before?: string;
  flash?: Flash;
  className?: string;
}

export interface LiveFigureProps extends LiveStyle {
  /** Must be stable: a new function resubscribes. */
  subscribe: (listener: () => void) => () => void;
  read: () => number | undefined;
  /** The value whose moves the `trend` flash shows. */
  readTrend?: () => number | undefined;
  format: (value: number) => string;
  /**
   * In the buy colour from 0 upwards, in the sell colour below; `reversed` is for what the viewer loses by it.
   * A function says which values are a gain.
   */
  signed?: boolean | "reversed" | ((value: number) => boolean);
}

/**
 * A figure that changes many times a second. It updates its text node directly, so a tick causes no React render.
 * For values that change rarely, `useQuote` is simpler.
 */
export function LiveFigure({
  subscribe,
  read,
  readTrend,
  format,
  before = "--",
  signed,
  flash,
  className,
}: LiveFigureProps) {
  const element = useRef<HTMLSpanElement>(null);

  const isInOverlay = useContext(LayerContext) !== undefined;

  /** Shows the current figure and returns the value that the flash follows. */
  const write = useEffectEvent((span: HTMLSpanElement) => {
    const value = read();
    const shown = value === undefined ? before : format(value);
    const text = (span.firstChild ?? span.appendChild(new Text())) as Text;
    if (text.data !== shown) text.data = shown;
    if (signed && value !== undefined) {
      const isGain = typeof signed === "function" ? signed(value) : value < 0 === (signed === "reversed");
      const sign = isGain ? "plus" : readsZero(shown) ? "zero" : "minus";
      if (span.dataset.sign !== sign) span.dataset.sign = sign;
    } else if (signed) delete span.dataset.sign;
    return flash === "trend" ? readTrend?.() : value;
  });

  useLayoutEffect(() => {
    const span = element.current as HTMLSpanElement;
    const listen = (update: () => void) =>
      isInOverlay ? subscribe(update) : subscribeOnScreen(subscribe, update);
    if (!flash) return listen(() => void write(span));
    let last = write(span);
    const mark = moveMarker(span);
    const time = FLASH_TIMES[flash];
    const isLasting = flash === "trend" || flash === "long";
    const stop = listen(() => {
      const value = write(span);
      if (value && value !== last && (last || isLasting))
        mark.show(value > (last ?? 0) ? "up" : "down", time);
      else if (flash === "box") mark.clear();
      else if (isLasting && span.dataset.moved) mark.show(span.dataset.moved, time);
      last = value;
    });
    return () => {
      stop();
      mark.stop();
    };
  }, [subscribe, flash, isInOverlay]);

  // `read` or `format` may have changed with this render.
  useLayoutEffect(() => {
    write(element.current as HTMLSpanElement);
  });

  return (
    <span
      ref={element}
      data-figures=""
      className={cx(
        signed && "data-[sign=minus]:text-sell data-[sign=plus]:text-buy data-[sign=zero]:text-sell",
        flash && FLASHES[flash],
        className,
      )}
    />
  );
}
