import { type RefObject, useEffect, useRef } from "react";

const CHECK_EVERY = 100;

/** A modal hides the page behind it from screen readers until it has closed. */
const isBehindModal = (element: Element): boolean => element.closest("[aria-hidden=true], [inert]") !== null;

function focusRow(list: Element, index: number): void {
  const row = list.querySelector<HTMLElement>(`:scope > [data-row-index="${index}"]`);
  if (row && !row.hasAttribute("tabindex")) row.tabIndex = -1;
  row?.focus({ preventScroll: true });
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

  useEffect(() => {
    const element = list.current;
    const removed = lastRow.current;
    if (!element || !removed || removed.isConnected) return;
    lastRow.current = undefined;
    const index = Math.min(Number(removed.dataset.rowIndex), count - 1);
    if (!isBehindModal(element)) {
      if (document.activeElement === document.body) focusRow(element, index);
      return;
    }
    // The modal that the row opened has nothing to return the focus to.
    const timer = setInterval(() => {
      if (isBehindModal(element)) return;
      clearInterval(timer);
      focusRow(element, index);
    }, CHECK_EVERY);
    return () => clearInterval(timer);
  }, [list, count]);
}
