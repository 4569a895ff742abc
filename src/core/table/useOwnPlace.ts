import { type RefObject, useLayoutEffect, useRef } from "react";
import { lastPressed, markAsMoved } from "../device/press-lock";

/** The elements whose content has been on screen: what moves or appears in them from now on does so under a hand. */
const seen = new WeakSet<Element>();

/**
 * For an element that others push about by themselves: a press just after it has moved, or has appeared among its
 * neighbours, was meant for what was there before. `place` changes whenever it moves, or when a switch turns, unless the
 * user has pressed that himself; undefined is for one that nothing pushes, or not yet.
 */
export function useOwnPlace<Moved extends Element>(place: unknown): RefObject<Moved | null> {
  const moved = useRef<Moved>(null);
  useLayoutEffect(() => {
    const element = moved.current;
    const around = element?.parentElement;
    if (place === undefined || !around) return;
    if (seen.has(around) && lastPressed() !== element) markAsMoved([element]);
    // After its neighbours, and after what is measured and arranged again before the first frame.
    queueMicrotask(() => seen.add(around));
  }, [place]);
  return moved;
}
