import { type RefObject, useLayoutEffect, useMemo, useRef } from "react";
import { focusOnceEnabled, isTouchScreen } from "../device/focus";
import { nextPaint } from "../device/press-lock";
import { fieldInWork, returnToWork } from "../device/text-selection";

const FOCUSABLE = ":is(a[href], button, input, select, textarea, [tabindex]):not([tabindex='-1'], :disabled)";

type First = RefObject<HTMLElement | null> | "panel" | undefined;

const focus = (element: HTMLElement): boolean => {
  element.focus({ preventScroll: true });
  return document.activeElement === element;
};

function focusWithin(panel: HTMLElement, first: First): void {
  const wanted = first === "panel" ? panel : first?.current;
  if (wanted && focus(wanted)) return;
  // A hidden control does not take the focus.
  if (![...panel.querySelectorAll<HTMLElement>(FOCUSABLE)].some(focus)) focus(panel);
}

interface Opener {
  element: Element | null;
  /** A panel that opens by itself, as a guide or an alert does, must not make the next key replace what was typed. */
  isInWork: boolean;
}

const openerNow = (): Opener => {
  const { activeElement: element } = document;
  return { element, isInWork: element === fieldInWork() };
};

/** What had the focus before each panel opened. */
const openers = new WeakMap<Element, Opener>();

/** A menu that has opened a dialog is gone when the dialog closes: then the focus goes to what had opened the menu. */
function focusOpener(from: Opener | undefined): boolean {
  const opener = from?.element;
  if (!(opener instanceof HTMLElement) || opener === document.body) return false;
  if (opener.isConnected && from?.isInWork) returnToWork(opener);
  if (opener.isConnected && focus(opener)) return true;
  if (opener.isConnected && opener.matches(":disabled")) {
    void nextPaint().then(() => focusOnceEnabled(opener));
    return false;
  }
  let panel: Element | null = opener;
  while (panel && !openers.has(panel)) panel = panel.parentElement;
  return panel !== null && focusOpener(openers.get(panel));
}

/** Moves the focus out of a panel, unless it has been given to something else already. */
function leave(panel: Element): void {
  const { activeElement: now, body } = document;
  if ((now === body || panel.contains(now)) && !focusOpener(openers.get(panel)) && now instanceof HTMLElement)
    now.blur();
}

/** For the panel: the library would move the focus a frame later, when the first keys are lost already. */
export const NO_FINAL_FOCUS = { finalFocus: false } as const;

interface PanelFocusProps {
  open: boolean;
  /** What to focus, by default the first control; false leaves that to the library. */
  first?: First | false;
}

/**
 * Rendered in an overlay's panel, moves the focus into it in the very commit that opens it, and back in the one that
 * closes it, so that no key typed meanwhile is lost or lands elsewhere.
 */
export function PanelFocus({ open, first }: PanelFocusProps) {
  const place = useRef<HTMLSpanElement>(null);
  // A field with `autoFocus` has the focus already when the effect runs.
  const before = useMemo(() => (open ? openerNow() : undefined), [open]);
  const isOpen = useRef(open);
  useLayoutEffect(() => {
    isOpen.current = open;
    const panel = place.current?.parentElement;
    if (!panel) return;
    if (!open) return leave(panel);
    const isInside = panel.contains(document.activeElement);
    openers.set(panel, (isInside && before) || openerNow());
    if (first !== false && !isInside && !isTouchScreen()) focusWithin(panel, first);
  }, [open, first, before]);
  // An overlay that is unmounted at once. React would undo this in a panel that stays.
  useLayoutEffect(() => {
    const panel = place.current?.parentElement;
    return () => {
      if (panel && isOpen.current) leave(panel);
    };
  }, []);
  return <span ref={place} hidden />;
}
