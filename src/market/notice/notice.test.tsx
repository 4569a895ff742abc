/*
 * Renders the notice bar against a stubbed backend and checks who sees what, who may edit, and
 * what becomes of a draft when publishing succeeds, is refused or loses the connection. Each test
 * passes a table of answers by operation to `open`, which stores a session, renders and waits for
 * the first load. `openEditor` goes on from there to the open dialog. The device, the toasts and
 * the global stubs are shared, so they are reset after each test.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { sleep } from "@/core/sleep";
import { shownToasts } from "@/core/toast";
import { NoticeMarquee } from "./NoticeMarquee";

afterEach(() => {
  cleanup();
  emptyDevice();
  // Toasts live in a store outside the rendered tree, so unmounting does not remove them.
  shownToasts.setState([], true);
  vi.unstubAllGlobals();
});

/**
 * The table is looked up anew at each request, so a test can change the backend's behaviour
 * halfway by changing the object it passed.
 */
async function open(userType: string, answers: Fields, invester = "0") {
  const sent = vi.fn();
  stubBackend((operation, { msg }) => {
    if (operation === "add_marquee") sent(msg);
    return answers[operation];
  });
  storeSession({ userType, invester });
  const { container } = render(<NoticeMarquee />);
  await act(async () => {});
  await vi.waitFor(() => expect(container.textContent).not.toContain("Syncing"));
  return { container, sent };
}

const notice = (text?: string) => ({ marquee: { error: "False", data: { text } } });
const REFUSED = { marquee: { error: "True", message: "No" } };
/**
 * `textContent` joins the prompt and the button's label without a space.
 */
const PROMPT = "No active marquee message set. Click here to configure one.Edit";

test.each([
  ["a client", "4", notice("Holiday"), "Holiday"],
  ["a client", "4", notice(), "Welcome to Velmora Terminal"],
  ["a client", "4", notice("  "), ""],
  ["a client", "4", REFUSED, ""],
  ["an owner", "0", notice("Holiday"), "Holiday"],
  ["an admin", "1", notice("Holiday"), "HolidayEdit"],
  ["a master", "3", notice("  "), PROMPT],
  ["an admin", "1", REFUSED, PROMPT],
])("%s (%s) sees with %o: %s", async (_, userType, answers, expected) => {
  const { container } = await open(userType, answers);
  expect(container.textContent).toBe(expected);
});

test("a view-only admin changes nothing", async () => {
  await open("1", notice("Holiday"), "1");
  expect(screen.queryByRole("button")).toBeNull();
});

const field = () => screen.getByLabelText(/Notice Message String Text/) as HTMLTextAreaElement;
/**
 * Dispatching the event on the form skips the browser's own check of `required`, so a blank draft
 * reaches the check in the editor's code.
 */
const publish = () => act(async () => fireEvent.submit(field().form as HTMLFormElement));

async function openEditor(answers: Fields) {
  const opened = await open("2", answers);
  const alert = vi.fn();
  vi.stubGlobal("alert", alert);
  fireEvent.click(screen.getByRole("button"));
  return { ...opened, alert };
}

test("a notice is shown once it is published, even if it cannot be loaded, and the draft survives a refusal", async () => {
  const answers: Fields = { ...notice("Old"), add_marquee: { error: "True" } };
  const { container, sent, alert } = await openEditor(answers);

  fireEvent.change(field(), { target: { value: "  " } });
  await publish();
  expect(sent).not.toHaveBeenCalled();

  fireEvent.change(field(), { target: { value: " New \n" } });
  await publish();
  expect(alert).toHaveBeenCalledWith("Failed to commit message registers");
  expect(field().value).toBe(" New \n");
  expect(container.textContent).toBe("OldEdit");

  // From here loading fails while publishing works, so "New" can reach the bar only through the
  // patch after saving, not through a reload.
  Object.assign(answers, REFUSED, { add_marquee: { error: "False" } });
  await act(() => sleep(500));
  await publish();
  expect(sent).toHaveBeenLastCalledWith("New");
  await vi.waitFor(() => expect(container.textContent).toBe("NewEdit"));
});

test("a published notice is shown although none has ever been loaded", async () => {
  const { container } = await openEditor({ ...REFUSED, add_marquee: { error: "False" } });
  await act(() => sleep(0));
  fireEvent.change(field(), { target: { value: "New" } });
  await publish();
  await vi.waitFor(() => expect(container.textContent).toBe("NewEdit"));
});

const LOST = "Network mutation failure processing notice updates";

// `boxes` holds calls, each a list of arguments, hence the double brackets; `toasts` is a flat
// list of messages.
test.each([
  ["in an alert box", "New", [[LOST]], []],
  ["in a toast to somebody who types on", "New and more", [], [LOST]],
])("a lost connection is told %s, and the text stays", async (_, typed, boxes, toasts) => {
  let lose = () => {};
  // The publish request stays open until the test calls `lose`. A TypeError is what `fetch`
  // rejects with when the network fails.
  const add_marquee = new Promise((_resolve, reject) => {
    lose = () => reject(new TypeError("Failed to fetch"));
  });
  const { alert } = await openEditor({ ...notice("Old"), add_marquee });
  fireEvent.change(field(), { target: { value: "New" } });
  await publish();
  // Typed while the request is pending. The editor compares the field with the draft it sent:
  // "New" still matches and gives an alert, "New and more" differs and gives a toast.
  fireEvent.change(field(), { target: { value: typed } });
  await act(async () => lose());
  // The button reads "Saving" until the request has ended, so its old label marks the moment to
  // check.
  await vi.waitFor(() => expect(screen.getByText("Publish")).toBeTruthy());
  expect(alert.mock.calls).toEqual(boxes);
  expect(shownToasts.getState().map(({ message }) => message)).toEqual(toasts);
  expect(field().value).toBe(typed);
});
