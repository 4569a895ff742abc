import { cx } from "@/core/ui/cx";

/** Pixels a second: quick enough to notice, slow enough to read. */
const SPEED = 4 / 0.085;
/** A hidden line has no distance to scroll: measure again after a second. */
const SHORTEST_PASS = 1000;

const prefersStill = (): boolean => window.matchMedia("(prefers-reduced-motion: reduce)").matches;

/** The line's padding is as wide as the bar, so the text enters at the right edge even after a resize. */
function startPassing(line: HTMLElement | null) {
  if (!line || prefersStill()) return;
  let pass: Animation;
  const run = () => {
    pass = line.animate(
      { transform: ["translateX(0)", "translateX(-100%)"] },
      Math.max(SHORTEST_PASS, (line.offsetWidth / SPEED) * 1000),
    );
    pass.onfinish = run;
  };
  run();
  return () => {
    pass.onfinish = null;
  };
}

interface TickerProps {
  text: string;
  /** A button cannot hold a second tab stop; the editor that it opens shows the whole text. */
  isInButton?: boolean;
}

/** A line of text that runs from right to left in a loop. With reduced motion the reader scrolls it instead. */
export function Ticker({ text, isInButton }: TickerProps) {
  const scrolls = !isInButton && prefersStill();
  return (
    <span
      tabIndex={scrolls ? 0 : undefined}
      className={cx(
        "no-scrollbar min-w-0 flex-1 text-left -outline-offset-2",
        scrolls ? "overflow-x-auto" : "overflow-hidden",
      )}
    >
      <span key={text} ref={startPassing} className="inline-block whitespace-nowrap motion-safe:pl-[100%]">
        {text}
      </span>
    </span>
  );
}
