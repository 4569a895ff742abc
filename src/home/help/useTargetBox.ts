import { useLayoutEffect, useState } from "react";
import type { GuideStep } from "./catalogue/steps";
import type { Box } from "./placement";
import { findTourTarget, isScreenLocked, isTourTargetVisible } from "./targets";

const MEASURE_MS = 300;
/** A target this close to the window's top or bottom may lie under a bar. */
const EDGE = 60;
const SIDES = ["top", "left", "width", "height"] as const;

const isSameBox = (a: Box, b: Box) => SIDES.every((side) => Math.abs(a[side] - b[side]) < 1);

function reveal(element: Element): void {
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

/** Follows the step's target and scrolls it into view once. Also notices the lock screen. */
export function useTargetBox(step: GuideStep | undefined): { box?: Box; isLocked: boolean } {
  const [box, setBox] = useState<Box>();
  const [isLocked, setLocked] = useState(false);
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
        reveal(element);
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
  }, [step]);
  return { box, isLocked };
}
