/** Pixels a second: quick enough to notice, slow enough to read. */
const SPEED = 4 / 0.085;
/** A hidden line has no distance to scroll: measure again after a second. */
const SHORTEST_PASS = 1000;

/** The line's padding is as wide as the bar, so the text enters at the right edge even after a resize. */
function startPassing(line: HTMLElement | null) {
  if (!line || window.matchMedia("(prefers-reduced-motion: reduce)").matches) return;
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

/** A line of text that runs from right to left, and begins again when it has left. */
export const Ticker = ({ text }: { text: string }) => (
  <span className="no-scrollbar min-w-0 flex-1 overflow-hidden text-left motion-reduce:overflow-x-auto">
    <span key={text} ref={startPassing} className="inline-block whitespace-nowrap motion-safe:pl-[100%]">
      {text}
    </span>
  </span>
);
