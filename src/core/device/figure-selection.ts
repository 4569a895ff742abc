import { isTouchScreen } from "./focus";

/** The attribute is for those that take other texts too: a margin of "10%", a password that is shown. */
const FIGURES = "input:is([inputmode=decimal], [inputmode=numeric], [type=password], [data-selects])";

const isFigure = (target: unknown): target is HTMLInputElement =>
  target instanceof HTMLInputElement && target.matches(FIGURES);

/** Fields of the type "number" do not tell. */
const isWholeSelected = ({ selectionStart, selectionEnd, value }: HTMLInputElement): boolean =>
  selectionStart === null || (selectionStart === 0 && selectionEnd === value.length);

declare global {
  interface Window {
    /** Set once the rule is installed. */
    __figureSelection?: boolean;
  }
}

/**
 * In every field for a figure or a password, typing replaces what is there when the field gets the focus, however it
 * does, and after Enter: a correction is never added to what was refused.
 */
export function installFigureSelection(): void {
  if (window.__figureSelection) return;
  window.__figureSelection = true;
  let isPressed = false;
  /** The field whose text was selected without a press. The first press into it leaves it selected. */
  let offered: HTMLInputElement | undefined;
  const offer = (field: HTMLInputElement) => {
    offered = field;
    field.select();
  };
  /** The field that the press in progress has focused: its release would put the cursor into the text. */
  let pressed: HTMLInputElement | undefined;
  const listen = <Type extends keyof DocumentEventMap>(
    type: Type,
    listener: (event: DocumentEventMap[Type]) => void,
  ) => document.addEventListener(type, listener, { capture: true, passive: true });
  const onMouseDown = (event: MouseEvent) => {
    isPressed = true;
    pressed = undefined;
    // A phone would not bring up its keyboard.
    if (offered && event.target === offered && isWholeSelected(offered) && !isTouchScreen())
      event.preventDefault();
    offered = undefined;
  };
  document.addEventListener("mousedown", onMouseDown, { capture: true });
  listen("beforeinput", ({ inputType }) => {
    // Enter, which submits a form, is announced as a line break.
    if (inputType !== "insertLineBreak") offered = undefined;
  });
  listen("mouseup", () => {
    isPressed = false;
  });
  listen("focusin", ({ target }) => {
    if (!isFigure(target)) return;
    if (isPressed) pressed = target;
    else offer(target);
  });
  listen("click", ({ target }) => {
    // Whoever has dragged over a part of the text wants that part.
    if (isFigure(target) && target === pressed && target.selectionStart === target.selectionEnd)
      target.select();
    pressed = undefined;
  });
  listen("keydown", ({ key, target }) => {
    if (key === "Enter" && isFigure(target)) offer(target);
  });
}
