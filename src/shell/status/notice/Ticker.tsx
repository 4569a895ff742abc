import { useLayoutEffect, useRef } from "react";

/** Pixels a second: quick enough to notice, slow enough to read. */
const SPEED = 4 / 0.085;

/** A line of text that runs from right to left, and begins again when it has left. */
export function Ticker({ text }: { text: string }) {
  const line = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const span = line.current as HTMLSpanElement;
    const bar = span.parentElement as HTMLElement;
    const pace = () => {
      span.style.animationDuration = `${(bar.offsetWidth + span.offsetWidth) / SPEED}s`;
    };
    const sizes = new ResizeObserver(pace);
    sizes.observe(bar);
    sizes.observe(span);
    return () => sizes.disconnect();
  }, []);
  return (
    <span className="@container min-w-0 flex-1 overflow-hidden text-left">
      <span
        ref={line}
        className="inline-block whitespace-nowrap motion-safe:animate-[ticker_linear_infinite]"
      >
        {text}
      </span>
    </span>
  );
}
