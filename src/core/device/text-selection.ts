const TEXT_FIELD = "input:not([type=checkbox], [type=radio], [type=file], [aria-hidden=true], :disabled)";

export const isTextField = (target: unknown): target is HTMLInputElement =>
  target instanceof HTMLInputElement && target.matches(TEXT_FIELD);

/** The field that somebody works in: he has typed or clicked there since it got the focus, was saved or was refused. */
let workedIn: EventTarget | null = null;

/** The text that was selected last, to be replaced. */
let selected: { field: HTMLInputElement; text: string } | undefined;
const select = (field: HTMLInputElement) => {
  // A date is typed part by part; selecting it again would begin the part anew.
  if (field.type === "date") return;
  field.select();
  selected = { field, text: field.value };
};

/** What is typed next takes the place of the field's text. */
export function selectText(field: HTMLInputElement): void {
  workedIn = null;
  select(field);
}

/** The field that keeps the focus while another window is in front, or gets it back from a panel. */
let left: Element | null = null;

export const fieldInWork = (): EventTarget | null => workedIn;

/** Gives the focus back to a field in which somebody was working: he types on where the cursor stands. */
export function returnToWork(field: HTMLElement): void {
  const { activeElement: now } = document;
  // Its own loss of the focus would forget the field.
  if (now instanceof HTMLElement && now !== field) now.blur();
  left = field;
  field.focus({ preventScroll: true });
  workedIn = field;
}

/**
 * A text is replaced until somebody works in its field: the first click selects it, the next one sets the cursor. So a
 * correction is never added to an old figure. It holds for every field of one line.
 */
export function installTextSelection(): void {
  let isPressed = false;
  const listen = <Type extends keyof DocumentEventMap>(
    type: Type,
    listener: (event: DocumentEventMap[Type]) => void,
  ) => document.addEventListener(type, listener, { capture: true, passive: true });
  listen("mousedown", ({ target, button, shiftKey, detail }) => {
    // The right button's menu copies what is selected, and Shift extends it.
    if (button !== 0 || shiftKey) return;
    isPressed = true;
    // A click on selected text sets the cursor after its event, which would undo the selection. The second click of two
    // selects a word only where nothing is selected.
    if (isTextField(target) && (target !== workedIn || detail === 2)) getSelection()?.removeAllRanges();
  });
  listen("mouseup", () => {
    isPressed = false;
  });
  listen("focusout", ({ target }) => {
    left = document.activeElement === target ? document.activeElement : null;
  });
  listen("focusin", ({ target }) => {
    // Whoever comes back types on.
    if (target === left) return;
    workedIn = null;
    if (isTextField(target) && !isPressed) select(target);
  });
  listen("click", ({ target }) => {
    const isFirst = isTextField(target) && target !== workedIn;
    // In Safari a button leaves the focus in the field.
    workedIn = isTextField(target) ? target : null;
    const { activeElement } = document;
    // A text that is chosen from a list under its field, which keeps the focus, is replaced too.
    selected =
      target !== activeElement && isTextField(activeElement)
        ? { field: activeElement, text: activeElement.value }
        : undefined;
    // Whoever has dragged over a part of the text wants that part.
    if (isFirst && target.selectionStart === target.selectionEnd) select(target);
  });
  listen("beforeinput", ({ target, inputType }) => {
    // Enter, which submits a form, is announced as a line break.
    if (inputType === "insertLineBreak") return;
    selected = undefined;
    workedIn = target;
  });
  listen("selectionchange", () => {
    if (!selected || document.activeElement !== selected.field) return;
    // A text that has changed by itself has lost its selection.
    if (selected.text !== selected.field.value) select(selected.field);
  });
  listen("keydown", ({ key, isComposing, keyCode, target }) => {
    if (/^(Arrow|Home|End)/.test(key)) selected = undefined;
    // The Enter that ends a composition has the code 229 in Safari. A list that is being searched is narrowed further.
    if (key !== "Enter" || isComposing || keyCode === 229) return;
    if (isTextField(target) && target.type !== "search") selectText(target);
  });
}
