import { today } from "../format/periods";

const GUARDED = 'input[type="date"], input[type="datetime-local"]';

const isGuarded = (target: unknown): target is HTMLInputElement =>
  target instanceof HTMLInputElement && target.matches(GUARDED) && !target.hasAttribute("data-allow-future");

/** Read at every check, because the application may stay open past midnight. */
const limitOf = (input: HTMLInputElement): string => (input.type === "date" ? today() : `${today()}T23:59`);

/** Resets a future date to the limit with real input events, so that React sees the change. */
function setBack(input: HTMLInputElement): void {
  const limit = limitOf(input);
  if (input.value <= limit) return;
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")?.set?.call(input, limit);
  for (const type of ["input", "change"]) input.dispatchEvent(new Event(type, { bubbles: true }));
}

/**
 * The field that somebody types in. The year comes last, so until then its date may lie after today. The active element
 * does not tell: between a date's day and its year that is the page.
 */
let focused: EventTarget | null = null;

function cap(input: HTMLInputElement): void {
  const limit = limitOf(input);
  if (!input.max || input.max > limit) input.max = limit;
  if (input.value > limit && input !== focused) setTimeout(() => input.isConnected && setBack(input));
}

function capWithin(element: Element): void {
  for (const input of [element, ...element.querySelectorAll(GUARDED)]) if (isGuarded(input)) cap(input);
}

declare global {
  interface Window {
    /** Set once the guard is installed. */
    __dateGuard?: boolean;
  }
}

/** Keeps every date input of every screen from going past today. */
export function installDateGuard(): void {
  if (window.__dateGuard) return;
  window.__dateGuard = true;
  capWithin(document.documentElement);
  new MutationObserver((changes) => {
    for (const { type, target, addedNodes } of changes) {
      if (type === "attributes" && isGuarded(target)) cap(target);
      for (const node of addedNodes) if (node instanceof Element) capWithin(node);
    }
  }).observe(document, {
    subtree: true,
    childList: true,
    attributes: true,
    attributeFilter: ["type", "max"],
  });
  document.addEventListener("focusin", ({ target }) => {
    if (isGuarded(target)) cap(target);
    focused = target;
  });
  document.addEventListener("focusout", ({ target }) => {
    focused = null;
    if (isGuarded(target)) setBack(target);
  });
  document.addEventListener("change", ({ target }) => {
    if (isGuarded(target) && target !== focused) setBack(target);
  });
  // Enter submits the form without leaving the field.
  document.addEventListener("keydown", ({ key, target }) => {
    if (key === "Enter" && isGuarded(target)) setBack(target);
  });
}
