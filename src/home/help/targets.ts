import { clamp } from "@/core/format/numbers";

/** The id of the full-window element that holds a guide or the help centre. */
export const TOUR_ROOT = "tour-root";

const TEXT_TARGET = /^text(\^?):(.*)/;
const TEXT_ELEMENTS = "button, a, [role=button], [role=tab], h1, h2, h3, h4, th, label, span, div";

/** The selectors of elements with these `data-tour` values. */
export const marked = (...values: string[]): string[] => values.map((value) => `[data-tour="${value}"]`);

export const isScreenLocked = (): boolean => document.querySelector("[data-lock-screen]") !== null;

/** Whether an element can carry a spotlight. One that is scrolled out of the window can. */
export function isTourTargetVisible(element: Element): boolean {
  const tour = document.getElementById(TOUR_ROOT);
  if (tour?.contains(element)) return false;
  const { top, bottom, left, width, height } = element.getBoundingClientRect();
  if (width < 2 || height < 2) return false;
  const { visibility, display, opacity } = getComputedStyle(element);
  if (visibility === "hidden" || display === "none" || opacity === "0") return false;
  // A running guide covers everything, so the topmost element says nothing then.
  if (tour || top < 0 || bottom > window.innerHeight) return true;
  const topmost = document.elementFromPoint(
    clamp(left + width / 2, 0, window.innerWidth - 1),
    top + height / 2,
  );
  return !topmost || element.contains(topmost) || topmost.contains(element);
}

const words = (text: string) => text.trim().replace(/\s+/g, " ").toLowerCase();
const letters = (text: string) => text.replace(/\s/g, "").toLowerCase();

function withText(scope: ParentNode, label: string, isPrefix: boolean): Element[] {
  return [...scope.querySelectorAll<HTMLElement>(TEXT_ELEMENTS)].filter((element) => {
    // `innerText` needs layout, so `textContent` rules out most elements first.
    if (element.childElementCount > 2 || !letters(element.textContent).includes(letters(label))) return false;
    // biome-ignore lint/performance/useDomNodeTextContent: hidden text must not count
    const text = words(element.innerText);
    return isPrefix ? text.startsWith(label) : text === label;
  });
}

function matching(scope: ParentNode, target: string): Element[] {
  const [, prefixMark, label] = TEXT_TARGET.exec(target) ?? [];
  if (label !== undefined) return withText(scope, words(label), prefixMark === "^");
  try {
    return [...scope.querySelectorAll(target)];
  } catch {
    // An older browser may not know the selector.
    return [];
  }
}

/** The first visible match of the first target that has one. A target is a CSS selector, "text:label" or "text^:prefix". */
export function findTourTarget(
  targets: readonly string[],
  scope: ParentNode = document,
): Element | undefined {
  for (const target of targets) {
    const element = matching(scope, target).find(isTourTargetVisible);
    if (element) return element;
  }
}
