import { lastPressed } from "./press-lock";
import { isTextField, selectText } from "./text-selection";

/** There a focused field opens the keyboard. */
export const isTouchScreen = (): boolean => window.matchMedia?.("(pointer: coarse)").matches ?? false;

const FORM = "form, [role=dialog]";

/** The last input of each form, and its field. */
const lastInputs = new WeakMap<Element, { field: HTMLElement }>();
/** How often the user has typed, ticked, chosen or attached something within an element. */
const inputCounts = new WeakMap<Element, number>();

/** The form in which the user has pressed last. */
export const pressedForm = (): Element | undefined => lastPressed()?.closest(FORM) ?? undefined;

/** Returns whether the form is still there, with nothing entered since now. Without a form, the page counts. */
export function watchForm(form: Element = document.documentElement): () => boolean {
  const count = inputCounts.get(form);
  return () => form.isConnected && inputCounts.get(form) === count;
}

if (typeof window !== "undefined")
  window.addEventListener(
    "input",
    ({ target }) => {
      for (let around = target; around instanceof Element; around = around.parentElement)
        inputCounts.set(around, (inputCounts.get(around) ?? 0) + 1);
      if (!isTextField(target) && !(target instanceof HTMLTextAreaElement)) return;
      for (let form = target.closest(FORM); form; form = form.parentElement?.closest(FORM) ?? null)
        lastInputs.set(form, { field: target });
    },
    { capture: true, passive: true },
  );

const wordsOf = (text: string): string => ` ${text.toLowerCase().match(/\w+/g)?.join(" ") ?? ""} `;

const WRONG_PASSWORD = /(wrong|incorrect|invalid).*password|password.*(wrong|incorrect|invalid)/i;

const nameOf = (field: HTMLInputElement) => wordsOf(field.labels?.[0]?.textContent || field.ariaLabel || "");

/** The field whose whole name a refusal says, or the present password when that is wrong. */
function fieldSaidIn(refusal: string, fields: readonly HTMLInputElement[]): HTMLInputElement | undefined {
  const said = fields.filter((field) => nameOf(field).trim() && wordsOf(refusal).includes(nameOf(field)));
  // "Min Qty / Order" also says "Min Qty".
  const [longest] = said.sort((a, b) => nameOf(b).length - nameOf(a).length);
  if (longest || !WRONG_PASSWORD.test(refusal)) return longest;
  const passwords = fields.filter((field) => field.matches("[type=password], [autocomplete$=password]"));
  const present = passwords.find(({ autocomplete }) => autocomplete === "current-password");
  return present ?? (passwords.length === 1 ? passwords[0] : undefined);
}

/** The field that is marked as wrong, until the user goes on. */
let marked: Element | undefined;
if (typeof window !== "undefined")
  for (const type of ["input", "click"])
    window.addEventListener(
      type,
      () => {
        marked?.removeAttribute("aria-invalid");
        marked = undefined;
      },
      { capture: true, passive: true },
    );

function markAsWrong(field: Element): void {
  if (field.matches("[aria-invalid=true]")) return;
  marked = field;
  field.setAttribute("aria-invalid", "true");
}

/**
 * Call it when a change is sent. After a refusal, the returned function gives the focus to the field that is known to be
 * at fault: the one of this `name`, or the one that the backend says. Otherwise to the one named `mainField`, or without
 * it to the one that the user has typed into last. It does nothing when he has moved on from `sentFrom` or has typed
 * something else since.
 */
export function rememberFields(
  mainField?: string,
): (refusal: string, sentFrom: Element | null, name?: string) => void {
  const form = pressedForm();
  const lastInput = form && lastInputs.get(form);
  const fieldNamed = (name?: string) => name && form?.querySelector(`[name="${name}"]`);
  return (refusal, sentFrom, name) => {
    const known = fieldNamed(name);
    if (known) markAsWrong(known);
    const { activeElement: now, body } = document;
    const hasTypedOn = form && lastInputs.get(form) !== lastInput;
    if ((now !== body && now !== sentFrom) || hasTypedOn || isTouchScreen()) return;
    const fields = [...(form?.querySelectorAll("input") ?? [])].filter(isTextField);
    const field = known || fieldSaidIn(refusal, fields) || fieldNamed(mainField) || lastInput?.field;
    if (field instanceof HTMLElement && field.isConnected) field.focus({ preventScroll: true });
    if (isTextField(field)) selectText(field);
  };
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
