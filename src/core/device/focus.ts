/** There a focused field opens the keyboard. */
export const isTouchScreen = (): boolean => window.matchMedia?.("(pointer: coarse)").matches ?? false;

/**
 * Remembers the focused control. The returned function gives it the focus again after a refusal, with its text selected,
 * so that the correction takes its place. It does nothing when the user has moved on or has typed something else.
 */
export function rememberFocus(): () => void {
  const { activeElement: control, body } = document;
  const typed = control instanceof HTMLInputElement ? control.value : undefined;
  return () => {
    const { activeElement: now } = document;
    if ((now !== body && now !== control) || !(control instanceof HTMLElement) || isTouchScreen()) return;
    control.focus({ preventScroll: true });
    if (control instanceof HTMLInputElement && control.value === typed) control.select();
  };
}
