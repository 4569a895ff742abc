import { useEffectEvent, useLayoutEffect, useRef } from "react";
import { cx } from "../ui/cx";

/**
 * How a figure shows that it moved: by its colour, or by filling the box that it stands in. `greeting` is the colour for
 * the first figure too; `long` also stays, for as long as the figure is confirmed, in a list that is glanced at.
 */
type Flash = "text" | "greeting" | "box" | "long";

/** The colour comes at once and fades as it goes: in a busy market all figures would otherwise fade all the time. */
const COLOUR =
  "transition-[color] data-moved:transition-none data-[moved=down]:text-sell data-[moved=up]:text-buy";

const FLASHES: Record<Flash, string> = {
  text: COLOUR,
  greeting: COLOUR,
  long: COLOUR,
  box: cx(
    "inline-block rounded border border-line px-2 py-0.5 data-[moved=down]:text-sell data-[moved=up]:text-buy",
    "motion-safe:data-[moved=down]:border-transparent motion-safe:data-[moved=down]:bg-sell motion-safe:data-[moved=down]:text-white",
    "motion-safe:data-[moved=up]:border-transparent motion-safe:data-[moved=up]:bg-buy motion-safe:data-[moved=up]:text-white",
  ),
};
const FLASH_TIMES: Record<Flash, number> = { text: 1000, greeting: 1000, box: 1000, long: 3000 };

/** Marks which way a figure moved, until `time` has passed since the last call; touches element and timer seldom. */
function marker(span: HTMLElement, time: number) {
  let end = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const mark = (moved: string | undefined) => {
    if (moved === span.dataset.moved) return;
    if (moved) span.dataset.moved = moved;
    else delete span.dataset.moved;
  };
  const look = () => {
    const rest = end - performance.now();
    timer = rest > 0 ? setTimeout(look, rest) : undefined;
    if (!timer) mark(undefined);
  };
  return {
    show(moved: string) {
      mark(moved);
      end = performance.now() + time;
      timer ??= setTimeout(look, time);
    },
    clear: () => mark(undefined),
    stop: () => clearTimeout(timer),
  };
}

export interface LiveLook {
  /** Stands there until the first figure. */
  before?: string;
  flash?: Flash;
  className?: string;
}

export interface LiveFigureProps extends LiveLook {
  /** Keep the function while the source stays the same. */
  subscribe: (hear: () => void) => () => void;
  read: () => number | undefined;
  format: (value: number) => string;
  /** In the buy colour from 0 upwards, in the sell colour below; `reversed` is for what the viewer loses by it. */
  signed?: boolean | "reversed";
}

/**
 * A figure that moves many times a second. It writes itself into its element, so that a tick costs one text and no
 * drawing of the view. What moves calmly is simpler with `useQuote`.
 */
export function LiveFigure({
  subscribe,
  read,
  format,
  before = "--",
  signed,
  flash,
  className,
}: LiveFigureProps) {
  const element = useRef<HTMLSpanElement>(null);

  const write = useEffectEvent((span: HTMLSpanElement) => {
    const value = read();
    const shown = value === undefined ? before : format(value);
    const text = (span.firstChild ?? span.appendChild(new Text())) as Text;
    if (text.data !== shown) text.data = shown;
    if (signed && value !== undefined)
      span.dataset.sign = value < 0 === (signed === "reversed") ? "plus" : "minus";
    return value;
  });

  useLayoutEffect(() => {
    const span = element.current as HTMLSpanElement;
    if (!flash) return subscribe(() => void write(span));
    let last = write(span);
    const mark = marker(span, FLASH_TIMES[flash]);
    const stop = subscribe(() => {
      const value = write(span);
      if (value && value !== last && (last || flash === "greeting" || flash === "long"))
        mark.show(value > (last ?? 0) ? "up" : "down");
      else if (flash === "box") mark.clear();
      else if (flash === "long" && span.dataset.moved) mark.show(span.dataset.moved);
      last = value;
    });
    return () => {
      stop();
      mark.stop();
      mark.clear();
    };
  }, [subscribe, flash]);

  // The format may be another one since the last drawing.
  useLayoutEffect(() => {
    write(element.current as HTMLSpanElement);
  });

  return (
    <span
      ref={element}
      data-figures=""
      className={cx(
        signed && "data-[sign=minus]:text-sell data-[sign=plus]:text-buy",
        flash && FLASHES[flash],
        className,
      )}
    />
  );
}
