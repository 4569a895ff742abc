/** There a focused field opens the keyboard. */
export const isTouchScreen = (): boolean => window.matchMedia?.("(pointer: coarse)").matches ?? false;

type FormField = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

const wordsOf = (text: string): string => ` ${text.toLowerCase().match(/\w+/g)?.join(" ") ?? ""} `;
const nameOf = (field: FormField): string => wordsOf(field.labels?.[0]?.textContent || field.ariaLabel || "");

const TEXT_FIELD = "input:not([type=checkbox], [type=radio], [type=file], [type=hidden]), textarea";

/**
 * The field beside `control` that a refusal is about: the one whose name it says ("The price must lie above the market"),
 * one that is marked as wrong, or one of that kind ("Check the amount" for the "Settlement Amount"). Otherwise the first
 * one of the form that a button has sent.
 */
function fieldRefusedBy(refusal: string, control: Element): FormField | undefined {
  const form = control.closest("form, [role=dialog]");
  const all = [...(form?.querySelectorAll<FormField>("input, select, textarea") ?? [])];
  const fields = all.filter((field) => !field.disabled && !field.ariaHidden);
  const words = wordsOf(refusal);
  // "To" and "of" are no names.
  const isSaid = (name: string) => name.length > 4 && words.includes(name);
  const isSent = control instanceof HTMLButtonElement && control.type === "submit";
  return (
    fields.find((field) => isSaid(nameOf(field))) ??
    fields.find((field) => field.matches("[aria-invalid=true]")) ??
    // "Wrong password" is about the first, the present one.
    fields.find((field) => isSaid(` ${nameOf(field).trim().split(" ").at(-1)} `)) ??
    (isSent ? fields.find((field) => field.matches(TEXT_FIELD)) : undefined)
  );
}

/** Gives the focus to the field that a refusal is about, by default to `control`, with its text selected. */
export function focusRefused(refusal: string, control: HTMLElement): void {
  const field = fieldRefusedBy(refusal, control) ?? control;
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
export function rememberFocus(next?: HTMLElement | null): (refusal: string) => void {
  const { activeElement: control, body } = document;
  const typed = control instanceof HTMLInputElement ? control.value : undefined;
  return (refusal) => {
    const { activeElement: now } = document;
    if ((now !== body && now !== control && now !== next) || !(control instanceof HTMLElement)) return;
    if (isTouchScreen()) return;
    if (control instanceof HTMLInputElement && control.value !== typed)
      control.focus({ preventScroll: true });
    // A button corrects nothing, and sends the same again with Enter.
    else focusRefused(refusal, (control instanceof HTMLButtonElement && next) || control);
  };
}
