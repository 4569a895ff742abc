/*
 * Checks which second clicks are dropped as the other half of a double click, and which act. The
 * click history lives in the module and not in a lock, so the tests share it and have to clear it.
 * Positions and times are chosen around the limits of 20 pixels and 500 milliseconds.
 */
import { afterEach, expect, test, vi } from "vitest";
import { clickAt } from "../api/testing";
import { markAsMoved, PressLock } from "./press-lock";

afterEach(() => {
  document.body.replaceChildren();
  // The first click of the next test is no second one.
  window.dispatchEvent(new Event("beforeinput"));
});

function button(text: string, act: () => void = () => {}): HTMLButtonElement {
  const element = document.createElement("button");
  element.textContent = text;
  element.addEventListener("click", act);
  document.body.append(element);
  return element;
}

interface Second {
  /**
   * The first click is at 100. The default of 105 counts as the same place, while 150 is 50 pixels
   * away and does not.
   */
  x?: number;
  /**
   * Milliseconds before now, so -600 makes the click later than the pause of 500.
   */
  ago?: number;
  /** What the first click has turned the button into. */
  text?: string;
  isOther?: boolean;
  typed?: boolean;
}

// Only the letters of a button are compared: both prices leave "Buy", whereas "Confirm" makes it
// another button.
test.each<[string, Second, boolean]>([
  ["on the same control", {}, true],
  ["on the same control, whose price has moved", { text: "Buy 2,351.5" }, true],
  ["on the same control, which now says something else", { text: "Confirm" }, false],
  ["on a control that the first has brought up", { isOther: true }, false],
  ["elsewhere", { isOther: true, x: 150 }, true],
  ["half a second later", { isOther: true, ago: -600 }, true],
  ["after typing", { isOther: true, typed: true }, true],
])("a second click %s", (_, { x = 105, ago = 0, text, isOther, typed }, acts) => {
  const act = vi.fn();
  const trace = vi.spyOn(console, "info").mockClear();
  const first = button("Buy 2,349.0", isOther ? undefined : act);
  clickAt(first, 100);
  // Forgets the first click, so that the count below is that of the second alone.
  act.mockClear();
  if (text) first.textContent = text;
  if (typed) window.dispatchEvent(new Event("beforeinput"));
  clickAt(isOther ? button("Sell", act) : first, x, ago);
  expect(act).toHaveBeenCalledTimes(acts ? 1 : 0);
  expect(trace).toHaveBeenCalledTimes(acts ? 0 : 1);
});

test("a second click on a form that the first has sent does not try to send it empty", () => {
  const act = vi.fn();
  const lock = new PressLock();
  const send = button("Add", () => {
    act();
    // Taking the lock marks the first click as having started an action. That holds off the second
    // one before it reaches this handler.
    lock.take();
  });
  clickAt(send, 200);
  clickAt(send, 200);
  expect(act).toHaveBeenCalledOnce();
});

test("a press on a row that has just taken another's place does nothing", () => {
  const act = vi.fn();
  const row = document.createElement("li");
  document.body.append(row);
  row.append(button("Close", act));
  markAsMoved([row]);
  // The press hits the button, but its parents are searched too, up to the marked row.
  clickAt(row.children[0] as Element, 300);
  expect(act).not.toHaveBeenCalled();
  clickAt(row.children[0] as Element, 400, -600);
  expect(act).toHaveBeenCalledOnce();
});
