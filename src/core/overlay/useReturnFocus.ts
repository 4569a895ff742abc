import { useLayoutEffect } from "react";

/**
 * Gives the focus back to a container that had it when the overlay opened, such as the page after a click on it. Base UI
 * gives it back to controls only: it would take the first one in the container, and the next key would go there.
 */
export function useReturnFocus(open: boolean): void {
  useLayoutEffect(() => {
    const { activeElement: from, body } = document;
    if (!open || !(from instanceof HTMLElement) || from === body || from.tabIndex >= 0) return;
    // The page is reachable again only after this commit.
    return () => queueMicrotask(() => from.focus({ preventScroll: true }));
  }, [open]);
}
