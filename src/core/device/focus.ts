/** There a focused field opens the keyboard. */
export const isTouchScreen = (): boolean => window.matchMedia?.("(pointer: coarse)").matches ?? false;

type FormField = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

const wordsOf = (text: string): string => ` ${text.toLowerCase().match(/\w+/g)?.join(" ") ?? ""} `;
const nameOf = (field: FormField): string => wordsOf(field.labels?.[0]?.textContent || field.ariaLabel || "");

/** The field beside `control` whose name a refusal says: "The price must lie above the market." */
function fieldNamedIn(refusal: string, control: Element): FormField | undefined {
  const form = control.closest("form, [role=dialog]");
  const fields = [...(form?.querySelectorAll<FormField>("input, select, textarea") ?? [])];
  const words = wordsOf(refusal);
  // "To" and "of" are no names.
  const isNamed = (field: FormField) =>
    !field.disabled && nameOf(field).length > 4 && words.includes(nameOf(field));
  // "Wrong password" is about the first, the present one.
  return (
    fields.find(isNamed) ?? fields.find(({ type }) => type === "password" && words.includes(" password "))
  );
}

/** Gives the focus to the field that a refusal names, by default to `control`, with its text selected. */
export function focusRefused(refusal: string, control: HTMLElement): void {
  const field = fieldNamedIn(refusal, control) ?? control;
  field.focus({ preventScroll: true });
  if (field instanceof HTMLInputElement) field.select();
}

/** Gives a disabled control the focus once it is enabled again, unless something else has it by then. */
export function focusOnceEnabled(control: HTMLElement): void {
  const { activeElement, body } = document;
  if (activeElement !== body || !control.isConnected || isTouchScreen()) return;
  if (!control.matches(":disabled")) {
    control.focus({ preventScroll: true });
    return;
  }
  const observer = new MutationObserver(() => {
    observer.disconnect();
    focusOnceEnabled(control);
  });
  observer.observe(control, { attributeFilter: ["disabled"] });
}

/**
 * Remembers the focused control. The returned function gives the focus to what must be corrected after a refusal. It does
 * nothing when the user has moved on, further than to `next`, or has typed something else.
 */
export function rememberFocus(next?: Element | null): (refusal: string) => void {
  const { activeElement: control, body } = document;
  const typed = control instanceof HTMLInputElement ? control.value : undefined;
  return (refusal) => {
    const { activeElement: now } = document;
    if ((now !== body && now !== control && now !== next) || !(control instanceof HTMLElement)) return;
    if (isTouchScreen()) return;
    if (control instanceof HTMLInputElement && control.value !== typed)
      control.focus({ preventScroll: true });
    else focusRefused(refusal, control);
  };
}
