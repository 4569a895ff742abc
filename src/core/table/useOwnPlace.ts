import { type RefObject, useLayoutEffect, useRef } from "react";
import { markAsMoved } from "../api/press-lock";
import { isOwnDoing } from "./useSteadyRows";

/**
 * For an element that others push about by themselves: a press just after it has moved was meant for what was there
 * before. `place` changes whenever it moves; undefined is for one that nothing pushes.
 */
export function useOwnPlace<Moved extends Element>(place: unknown): RefObject<Moved | null> {
  const moved = useRef<Moved>(null);
  useLayoutEffect(() => {
    if (place !== undefined && moved.current && !isOwnDoing(moved.current)) markAsMoved([moved.current]);
  }, [place]);
  return moved;
}
