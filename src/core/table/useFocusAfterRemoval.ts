import { type RefObject, useEffect, useLayoutEffect, useRef } from "react";

/** The focus is on no element, or in a modal that is closing and cannot return it. */
function isFocusLost(): boolean {
  const focused = document.activeElement;
  return !focused || focused === document.body || focused.closest("[data-closed]") !== null;
}

/**
 * When the row that last held the focus is removed, the row in its place takes it. The row itself, not its button, so
 * that a repeated Enter cannot act on another record.
 */
export function useFocusAfterRemoval(list: RefObject<HTMLElement | null>, count: number): void {
  const lastRow = useRef<HTMLElement>(undefined);
  useEffect(() => {
    const element = list.current;
    const remember = ({ target }: Event) => {
      lastRow.current = [...(element?.children ?? [])].find((row) =>
        row.contains(target as Node),
      ) as HTMLElement;
    };
    element?.addEventListener("focusin", remember);
    return () => element?.removeEventListener("focusin", remember);
  }, [list]);

  useLayoutEffect(() => {
    const removed = lastRow.current;
    if (!removed || removed.isConnected) return;
    lastRow.current = undefined;
    const index = Math.min(Number(removed.dataset.rowIndex), count - 1);
    const row = list.current?.querySelector<HTMLElement>(`:scope > [data-row-index="${index}"]`);
    if (!row || !isFocusLost()) return;
    if (!row.hasAttribute("tabindex")) row.tabIndex = -1;
    row.focus({ preventScroll: true });
  }, [list, count]);
}
