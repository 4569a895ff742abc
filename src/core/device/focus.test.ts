/*
 * Checks where the focus lands and which field is marked after a refusal, on a form rebuilt for
 * each test. The helpers play the user: one types into a field, which records the form's last
 * input, another presses, which tells rememberFields its form. The press has to come before
 * rememberFields, which looks the form up when called and snapshots its last input. The function
 * it returns compares that snapshot and the focus with the state when the refusal arrives.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { rememberFields } from "./focus";

const field = (name: string) =>
  document.querySelector<HTMLInputElement>(`[name="${name}"]`) as HTMLInputElement;

beforeEach(() => {
  document.body.innerHTML = `
    <form>
      <label>Min Qty <input name="least"></label>
      <label>Min Qty / Order <input name="order"></label>
      <label>Price <input name="price" disabled></label>
      <label>Only SQ <select name="square-off"><option>0</option></select></label>
      <label>Only SQ Day <input name="day"></label>
      <label>Login password <input name="present" type="password" autocomplete="current-password"></label>
      <label>Your own password <input name="next" type="password" autocomplete="new-password"></label>
      <button type="submit">Save</button>
    </form>
    <input name="outside">`;
});
afterEach(() => vi.unstubAllGlobals());

function type(name: string, text = "5"): void {
  field(name).focus();
  field(name).value = text;
  // Setting the value from a script fires no event, and the last input is recorded only on this
  // one.
  field(name).dispatchEvent(new InputEvent("input", { bubbles: true }));
}
const press = (selector: string) =>
  document.querySelector(selector)?.dispatchEvent(new Event("pointerup", { bubbles: true }));
const focused = () => (document.activeElement as HTMLInputElement | null)?.name ?? "";

// In the second "min qty / order" case both "Min Qty" and "Min Qty / Order" are found in the text,
// and the longer name wins. "Only SQ" names a select, which is not among the inputs searched, and
// a disabled price cannot take the focus, so both fall back to the field typed into last.
test.each([
  ["The limit has been reached.", undefined, "day"],
  ["The limit has been reached.", "least", "least"],
  ["The min qty / order is too high.", undefined, "order"],
  ["Only SQ Day: Enter a number.", undefined, "day"],
  ["Only SQ is not possible here.", undefined, "day"],
  ["The price is too low.", undefined, "day"],
  ["Wrong password.", undefined, "present"],
  ["The password must have at least 6 characters.", undefined, "day"],
])("after %j about %s, sent by a click that takes no focus, %s has it", (refusal, name, expected) => {
  type("day");
  field("day").blur();
  press("button");
  rememberFields()(refusal, document.activeElement, name);
  expect(focused()).toBe(expected);
  // Only a field passed by name is marked; one guessed from the text just gets the focus.
  expect(field("least").getAttribute("aria-invalid")).toBe(name ? "true" : null);
});

test("a field is marked as wrong until the user goes on", () => {
  press("button");
  rememberFields()("Too much", document.activeElement, "least");
  field("least").dispatchEvent(new InputEvent("input", { bubbles: true }));
  expect(field("least").getAttribute("aria-invalid")).toBeNull();
});

// The refusal names "order", so a failed check would show as a jump there. Typing on in the same
// field leaves the focus where it was sent from, so only the new last-input record gives it away.
// Typing outside the form leaves that record alone, so only the focus does.
test.each([
  ["has moved on to another field", () => field("least").focus(), "least"],
  ["types on in the same one", () => type("day", "56"), "day"],
  ["works outside the form", () => type("outside"), "outside"],
])("a late refusal leaves the focus with a user who %s", (_, moveOn, expected) => {
  type("day");
  press("[name=day]");
  // Taken before the user moves on, or the later input would count as the one that was sent.
  const focusFault = rememberFields();
  const sentFrom = document.activeElement;
  moveOn();
  focusFault("The min qty / order is too high.", sentFrom);
  expect(focused()).toBe(expected);
});

test("on a touch screen no refusal opens the keyboard", () => {
  vi.stubGlobal("matchMedia", () => ({ matches: true }));
  type("day");
  field("day").blur();
  press("button");
  rememberFields()("Too much", document.activeElement, "least");
  expect(focused()).toBe("");
});
