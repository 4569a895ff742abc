/**
 * Focuses a control that was disabled while a request ran, unless the user has moved on. Not on touch screens, where the
 * keyboard would come up again.
 */
export function focusAgain(control: Element | null): void {
  if (document.activeElement !== document.body || window.matchMedia?.("(pointer: coarse)").matches) return;
  if (control instanceof HTMLElement) control.focus({ preventScroll: true });
}
