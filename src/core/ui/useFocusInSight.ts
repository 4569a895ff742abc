import { type RefObject, useEffect } from "react";

/** Scrolls the focused field back into sight when its container has become lower, as it does above a phone's keyboard. */
export function useFocusInSight(container: RefObject<HTMLElement | null>, height: number): void {
  useEffect(() => {
    const focused = document.activeElement;
    if (height && container.current?.contains(focused)) focused?.scrollIntoView({ block: "nearest" });
  }, [container, height]);
}
