/*
 * Checks what a form holds, and where its focus is, while `useEntry` gives an entry up and perhaps
 * takes it back. The first two tests go through `submit` with a promise that they settle
 * themselves, so the state between sending and answer can be seen. The last calls `giveUp`
 * directly. A session is stored before each test, and the rendered hooks and the device are
 * cleared after it.
 */
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { emptyDevice, storeSession } from "../session/testing";
import { useEntry } from "./entry";
import { Refusal, UnknownOutcome } from "./request";
import { submit } from "./submit";

const EMPTY = { amount: "", comment: "" };
const FIRST = { amount: "5000", comment: "cash" };

beforeEach(() => storeSession());
afterEach(() => {
  cleanup();
  emptyDevice();
});

const accept = async () => ({});
const refuse = () => Promise.reject(new Refusal({ message: "Too much" }));
const lose = () => Promise.reject(new UnknownOutcome());

test("after a refusal the focus returns to the field that was typed into last", async () => {
  // The hook renders no fields, so these stand in for the form; they are not bound to its value.
  document.body.innerHTML = "<form><input id=first><input id=comment></form>";
  const [first, comment] = [...document.querySelectorAll("input")] as [HTMLInputElement, HTMLInputElement];
  comment.focus();
  comment.dispatchEvent(new InputEvent("input", { bubbles: true }));
  comment.dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", bubbles: true }));
  const { result } = renderHook(() => useEntry(EMPTY, "", { current: first }));
  act(() => result.current.set(FIRST));
  const options = { what: "Credit 5,000", where: "the ledger", entry: result.current };
  // Replaced once `send` runs, so calling it earlier would refuse nothing.
  let refuseNow = () => {};
  const send = () =>
    new Promise<never>((_, reject) => {
      refuseNow = () => reject(new Refusal({ message: "Not accepted" }));
    });
  // `void` keeps `act` from waiting for an answer that is still held back.
  await act(async () => void submit("refused posting", send, options));
  expect(document.activeElement).toBe(first);
  await act(async () => refuseNow());
  await vi.waitFor(() => expect(document.activeElement).toBe(comment));
});

// `typed` is laid over the emptied form: `{ amount: "4" }` gives amount "4" and an empty comment,
// which no longer matches what was left, so the refused entry stays out.
test.each([
  ["a success", accept, {}, "meera", EMPTY],
  ["a refusal", refuse, {}, "meera", FIRST],
  ["a refusal, when the next is being typed", refuse, { amount: "4" }, "meera", { amount: "4", comment: "" }],
  ["a refusal, when another account was chosen", refuse, {}, "asha", EMPTY],
  ["an answer that was lost", lose, {}, "meera", EMPTY],
])(
  "a form is empty as soon as its entry is sent, and after %s",
  async (_, send, typed, account, expected) => {
    const { result, rerender } = renderHook(({ record }) => useEntry(EMPTY, record), {
      initialProps: { record: "meera" },
    });
    act(() => result.current.set(FIRST));
    let answer = () => {};
    const answered = new Promise<void>((resolve) => {
      answer = resolve;
    });
    const options = { what: "Credit 5,000", where: "the ledger", entry: result.current };
    await act(
      async () => void submit(`posting ${expected.amount} ${account}`, () => answered.then(send), options),
    );
    expect(result.current.value).toEqual(EMPTY);
    // With `{}` this sets a new but equal object, which still counts as untouched because contents
    // are compared.
    act(() => result.current.set((value) => ({ ...value, ...typed })));
    rerender({ record: account });
    await act(async () => answer());
    expect(result.current.value).toEqual(expected);
  },
);

test("a choice that stays for the next entry begins it once it is changed", () => {
  const keepKind = ({ kind }: typeof opening) => ({ ...opening, kind });
  const opening = { amount: "", kind: "credit" };
  const { result } = renderHook(() => useEntry(opening, "", undefined, keepKind));
  act(() => result.current.set({ amount: "500", kind: "debit" }));
  act(() => void result.current.giveUp());
  expect(result.current.value).toEqual({ amount: "", kind: "debit" });
  expect(result.current.isIdle()).toBe(true);
  // Equal to the opening value, yet begun: idleness is measured against what `giveUp` left, here
  // kind "debit".
  act(() => result.current.set(opening));
  expect(result.current.isIdle()).toBe(false);
});
