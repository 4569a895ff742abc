import { useEffect, useLayoutEffect, useState } from "react";
import type { GuideStep } from "./catalogue/steps";
import type { Box } from "./placement";
import { findTourTarget, isScreenLocked, isTourTargetVisible } from "./targets";

const MEASURE_MS = 300;
/** A target this close to the window's top or bottom may lie under a bar. */
const EDGE = 60;
const SIDES = ["top", "left", "width", "height"] as const;

const isSameBox = (a: Box, b: Box) => SIDES.every((side) => Math.abs(a[side] - b[side]) < 1);

type Offset = readonly [left: number, top: number];

/** Scrolls a target into view, and notes in `before` how far its scrollers were scrolled. */
function reveal(element: Element, before: Map<Element, Offset>): void {
  for (let scroller = element.parentElement; scroller; scroller = scroller.parentElement)
    if (!before.has(scroller)) before.set(scroller, [scroller.scrollLeft, scroller.scrollTop]);
  const { top, bottom } = element.getBoundingClientRect();
  const isAtEdge = top < EDGE || bottom > window.innerHeight - EDGE;
  const isMotionReduced = window.matchMedia("(prefers-reduced-motion: reduce)").matches;
  element.scrollIntoView({
    behavior: isMotionReduced ? "instant" : "smooth",
    block: isAtEdge ? "center" : "nearest",
    // Pinned columns cover the sides of a table, and a menu row fades out at its ends.
    inline: element.closest("td, nav") ? "center" : "nearest",
  });
}

/**
 * Follows the step's target and scrolls it into view once. Afterwards the page is scrolled as it was before.
 * Also notices the lock screen.
 */
export function useTargetBox(step: GuideStep | undefined): { box?: Box; isLocked: boolean } {
  const [box, setBox] = useState<Box>();
  const [isLocked, setLocked] = useState(false);
  const [before] = useState(() => new Map<Element, Offset>());
  useLayoutEffect(() => {
    let element: Element | undefined;
    let isRevealed = false;
    const measure = () => {
      setLocked(isScreenLocked());
      if (!element || !isTourTargetVisible(element)) {
        const scope = document.querySelector(step?.within ?? "body");
        element = scope ? findTourTarget(step?.target ?? [], scope) : undefined;
      }
      if (element && !isRevealed) {
        isRevealed = true;
        reveal(element, before);
      }
      const next = element?.getBoundingClientRect();
      setBox((last) => (last && next && isSameBox(last, next) ? last : next));
    };
    measure();
    const timer = setInterval(measure, MEASURE_MS);
    window.addEventListener("resize", measure);
    // Scroll events do not bubble.
    window.addEventListener("scroll", measure, true);
    return () => {
      clearInterval(timer);
      window.removeEventListener("resize", measure);
      window.removeEventListener("scroll", measure, true);
    };
  }, [step, before]);
  useEffect(
    () => () => {
      for (const [scroller, [left, top]] of before) scroller.scrollTo({ left, top, behavior: "instant" });
    },
    [before],
  );
  return { box, isLocked };
}
