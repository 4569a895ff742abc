/*
 * Renders real dialogs and drives them with clicks and key events, then checks which layer
 * answered, what a question resolved to and where the focus went. Keys are dispatched on the
 * focused element and bubble to the window listener of the layer stack, which picks the receiver.
 * One shared mock records page keys, answers and confirmed actions, so a single count can rule out
 * several unwanted calls at once.
 */
import { cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { useState } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { clickAt } from "../api/testing";
import { storeSession } from "../session/testing";
import { sleep } from "../sleep";
import { ConfirmDialog, confirm } from "./ConfirmDialog";
import { Dialog } from "./Dialog";
import { useKeys } from "./layers";
import { OverlayHost } from "./OverlayHost";
import { askQuestion } from "./QuestionDialog";

const callback = vi.fn();
// The layer stack lives in a module, so a dialog left mounted would stay on top and take the next
// test's keys. The mock is cleared because tests count its calls.
afterEach(() => {
  cleanup();
  vi.clearAllMocks();
});

const key = (name: string) => fireEvent.keyDown(document.activeElement ?? document.body, { key: name });
const press = (text: string) => fireEvent.click(screen.getByText(text));
const isGone = (text: string) => waitFor(() => expect(screen.queryByText(text)).toBeNull());

/**
 * Page keys and the confirmation's answer both go to `callback`, and `useKeys` runs outside the
 * dialog, so it hears keys only while no layer covers the page.
 */
function Page() {
  const [open, setOpen] = useState(false);
  useKeys(({ key }) => callback(key));
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Edit
      </button>
      <Dialog open={open} onClose={() => setOpen(false)} title="Edit account">
        <button type="button" onClick={() => void confirm({ title: "Sure?" }).then(callback)}>
          Delete
        </button>
      </Dialog>
      <OverlayHost />
    </>
  );
}

test("Escape closes the top layer alone, keys reach the page when all are closed, and the focus returns", async () => {
  render(<Page />);
  // `fireEvent.click` does not move the focus, so the button is focused by hand to give the dialog
  // something to return to.
  screen.getByText("Edit").focus();
  press("Edit");
  press("Delete");
  await screen.findByText("Sure?");
  key("+");
  expect(callback).not.toHaveBeenCalled();

  // The answer false must be the only call: the page must not receive the Escape as well, and the
  // dialog beneath must stay open.
  key("Escape");
  await isGone("Sure?");
  expect(callback).toHaveBeenCalledExactlyOnceWith(false);
  screen.getByText("Edit account");

  key("Escape");
  await isGone("Edit account");
  await waitFor(() => expect(document.activeElement).toBe(screen.getByText("Edit")));
  key("+");
  expect(callback).toHaveBeenLastCalledWith("+");
});

test("a held Enter submits a form only once, while other keys repeat", () => {
  render(<input aria-label="Password" />);
  const input = screen.getByLabelText("Password");
  // `fireEvent` returns false once a listener prevents the default, so the expected list reads:
  // first Enter goes through, repeated Enter is blocked, repeated letter goes through.
  const acts = (name: string, repeat: boolean) => fireEvent.keyDown(input, { key: name, repeat });
  expect([acts("Enter", false), acts("Enter", true), acts("a", true)]).toEqual([true, false, true]);
});

test("the focus returns to the page that had it, not to the first field on it", async () => {
  render(
    <main tabIndex={-1}>
      <input aria-label="Search" />
      <Page />
    </main>,
  );
  // With a `tabIndex` of -1, main can hold the focus but is not a control, the case that
  // `useReturnFocus` handles.
  screen.getByRole("main").focus();
  press("Edit");
  const dialog = await screen.findByRole("dialog");
  await waitFor(() => expect(dialog.contains(document.activeElement)).toBe(true));
  key("Escape");
  await isGone("Edit account");
  // The focus may still move after the text is gone, so the check waits for late changes.
  await sleep(50);
  expect(document.activeElement).toBe(screen.getByRole("main"));
});

test("a double click confirms once", async () => {
  function Order() {
    const [open, setOpen] = useState(true);
    const cancelOrder = () => {
      setOpen(false);
      callback();
    };
    return <ConfirmDialog isOpen={open} onClose={() => setOpen(false)} onConfirm={cancelOrder} />;
  }
  render(<Order />);
  // Both clicks hit this one element, looked up before the first click closes the dialog.
  const button = screen.getByText("Confirm");
  clickAt(button, 100);
  clickAt(button, 100);
  expect(callback).toHaveBeenCalledOnce();
});

test("the double click that opens a dialog presses nothing in it, while later clicks do", async () => {
  render(<Page />);
  clickAt(screen.getByText("Edit"), 300);
  // The wait for the Close button takes real time, which is measured here and passed on with the
  // next click.
  const clickedAt = performance.now();
  const close = await screen.findByLabelText("Close");
  // Made at once, however long the dialog took to open.
  clickAt(close, 305, performance.now() - clickedAt);
  // Gives an unwanted close time to show before the title is looked up.
  await sleep(50);
  screen.getByText("Edit account");
  clickAt(close, 400);
  await isGone("Edit account");
});

test("while its action runs, a confirmation can be closed but not confirmed again", () => {
  // This mock leaves `isOpen` set, so the dialog is still there for Escape after Close was
  // pressed: two calls in all.
  const onClose = vi.fn();
  render(<ConfirmDialog isOpen loading onClose={onClose} onConfirm={callback} />);
  press("Processing...");
  press("Close");
  key("Escape");
  expect(callback).not.toHaveBeenCalled();
  expect(onClose).toHaveBeenCalledTimes(2);
});

test("returns the transaction password as typed, refuses blanks, and forgets it", async () => {
  render(<OverlayHost />);
  const field = () => screen.findByPlaceholderText<HTMLInputElement>("••••••••");
  const type = async (value: string) => fireEvent.change(await field(), { target: { value } });

  const question = { what: "Square off GOLD (30) for asha", password: { title: "Confirm Square Off" } };
  const first = askQuestion(question);
  await type("  ");
  press("Confirm & Submit");
  // Neither the blank submission nor Escape may settle the question: the field is still found
  // next, and `first` resolves to the later text with its spaces kept.
  key("Escape");
  await type(" Pa55 ");
  press("Confirm & Submit");
  expect(await first).toMatchObject({ tpassword: " Pa55 " });
  await isGone("Confirm & Submit");

  const second = askQuestion(question);
  expect((await field()).value).toBe("");
  await type("half");
  press("Cancel");
  expect(await second).toBeUndefined();
});

test("an open dialog is dismissed when its session ends", async () => {
  render(<OverlayHost />);
  const answer = confirm({ title: "Square off?" });
  await screen.findByText("Square off?");
  // A new session while the question is pending settles it like a refusal, so the caller is not
  // left waiting.
  storeSession();
  expect(await answer).toBe(false);
  await isGone("Square off?");
});
