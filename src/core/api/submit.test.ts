import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { askQuestion } from "../overlay/QuestionDialog";
import { logOut } from "../session/logout";
import { emptyDevice, storeSession } from "../session/testing";
import { sleep } from "../sleep";
import { shownToasts } from "../toast";
import { requireAllDone, runBatch } from "./batch";
import { Refusal, request, UnknownOutcome } from "./request";
import { submit, useSubmit } from "./submit";
import { stubBackend } from "./testing";
import { useLoad } from "./useLoad";

vi.mock("../overlay/QuestionDialog");

beforeEach(() => storeSession());
afterEach(() => {
  cleanup();
  emptyDevice();
  shownToasts.setState([], true);
  vi.unstubAllGlobals();
});

const toasts = () => shownToasts.getState().map(({ type, message }) => `${type}: ${message}`);

const CHANGE = { what: "Credit 500 to asha", where: "her ledger" };
const PROMPT = { ...CHANGE, password: { title: "Add Entry" } };

test("a double press asks and sends once; toast and reload follow after the form has unmounted", async () => {
  let count = 0;
  stubBackend(() => ({ error: "False", message: ++count }));
  const list = renderHook(() => useLoad("load_ledger", {}, { read: (answer) => answer.message }));
  await waitFor(() => expect(list.result.current.data).toBe(1));
  vi.mocked(askQuestion).mockResolvedValue({ what: CHANGE.what, tpassword: " 246810" });
  let respond = (_: { message: string }) => {};
  const send = vi.fn(
    () =>
      new Promise<{ message: string }>((resolve) => {
        respond = resolve;
      }),
  );
  const form = renderHook(() => useSubmit());
  const press = () => form.result.current[0](send, { ...PROMPT, done: "Saved", reload: ["load_ledger"] });

  await act(async () => void [press(), press()]);
  expect(send.mock.calls).toEqual([[" 246810"]]);
  expect(form.result.current[1]).toBe(true);
  form.unmount();
  respond({ message: "Posted." });
  await waitFor(() => expect(list.result.current.data).toBe(2));
  expect(shownToasts.getState()).toMatchObject([
    { type: "success", message: "Posted.", detail: "Sent: Credit 500 to asha" },
  ]);
});

/** A click as phones report it: each is the first of its own. */
function click({ x = 0, ago = 0 }): void {
  const event = new MouseEvent("click", { detail: 1, clientX: x });
  Object.defineProperty(event, "timeStamp", { value: performance.now() - ago });
  window.dispatchEvent(event);
}

test("a press counts only once the previous outcome has been on screen, and half a second after it", async () => {
  const send = vi.fn(async () => ({}));
  click({});
  await submit("order", send, CHANGE);
  expect(await submit("order", send, CHANGE)).toMatchObject({ status: "cancelled" });
  expect(await submit("another order", send, CHANGE)).toMatchObject({ status: "done" });

  // A tap that is delivered only when the device has time for it.
  await sleep(600);
  click({ ago: 400 });
  expect(await submit("order", send, CHANGE)).toMatchObject({ status: "cancelled" });
  click({ x: 50 });
  expect(await submit("order", send, CHANGE)).toMatchObject({ status: "done" });
  expect(send).toHaveBeenCalledTimes(3);
});

test("a held key counts once, however long it is held", async () => {
  const send = vi.fn(async () => ({}));
  for (const repeat of [false, true, false]) {
    window.dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", repeat }));
    await submit("held", send, CHANGE);
    await sleep(600);
  }
  expect(send).toHaveBeenCalledTimes(2);
});

test("a changed record is held until it has loaded again, so that nobody edits the old figures", async () => {
  const send = vi.fn(async () => ({}));
  let finishLoading = () => {};
  const reload = () =>
    new Promise<void>((resolve) => {
      finishLoading = resolve;
    });
  expect(await submit("record", send, { ...CHANGE, reload })).toMatchObject({ status: "done" });
  await sleep(600);
  click({ x: 50 });
  expect(await submit("record", send, CHANGE)).toMatchObject({ status: "cancelled" });
  finishLoading();
  await sleep(600);
  click({ x: 100 });
  expect(await submit("record", send, CHANGE)).toMatchObject({ status: "done" });
});

test("a cancelled prompt sends nothing and frees the lock", async () => {
  vi.mocked(askQuestion).mockResolvedValue(undefined);
  const send = vi.fn(async () => ({}));
  expect(await submit("entry", send, PROMPT)).toMatchObject({ status: "cancelled" });
  expect(send).not.toHaveBeenCalled();
  expect(await submit("entry", send, CHANGE)).toMatchObject({ status: "done" });
});

const refuse = () => Promise.reject(new Refusal({ message: "Market closed." }));
const lose = () => Promise.reject(new UnknownOutcome("Unknown."));
const accept = async () => ({});

const wrong = () => Promise.reject(new Refusal({ message: "Wrong password." }));

test.each<[string, (() => Promise<unknown>)[], string, string, number]>([
  ["all went through", [accept, accept, accept], "done", "success: Closed", 3],
  ["one is refused", [refuse, accept, accept], "failed", "error: Closed 2 of 3. Market closed.", 3],
  ["all are refused", [refuse, refuse], "failed", "error: Market closed.", 2],
  ["the password is wrong", [refuse, wrong, wrong], "failed", "error: Wrong password.", 2],
  [
    "a response is lost",
    [accept, lose, accept],
    "unknown",
    "warning: Closed 1 of 3. No answer came for #2: check before you try again.",
    2,
  ],
])("a batch in which %s", async (_, items, status, toast, requests) => {
  const send = vi.fn((item: () => Promise<unknown>) => item());
  const reload = vi.fn();
  const closeAll = async () =>
    requireAllDone(
      await runBatch(items, send, { atOnce: 1 }),
      (done, total) => `Closed ${done} of ${total}`,
      (item) => `#${items.indexOf(item) + 1}`,
    );
  expect(await submit("all", closeAll, { ...CHANGE, done: "Closed", reload })).toMatchObject({ status });
  expect(toasts()).toEqual([toast]);
  expect(send).toHaveBeenCalledTimes(requests);
  expect(reload).toHaveBeenCalledTimes(toast.includes("Closed") ? 1 : 0);
});

test("a batch sends no more once another account logs in, and counts what was running", async () => {
  const result = await runBatch([1, 2, 3, 4], accept, {
    atOnce: 2,
    // The first goes alone.
    onProgress: ({ done }) => done.length > 1 && storeSession({ id: "8", token: "u" }),
  });
  expect(result).toEqual({ done: [1, 2, 3], failed: [], unknown: [], unsent: [4] });
});

test.each<[string, object | Error, string]>([
  ["accepted", { error: "False" }, "warning: Your session ended before the answer came. It may have gone"],
  [
    "lost",
    new TypeError("Failed to fetch"),
    "warning: Your session ended before the answer came. It may have gone",
  ],
  ["refused", { error: "True", logout: 1 }, "error: Not done: your session has ended."],
])(
  "a change that is %s after its session has ended is not passed over in silence, and told to no other login",
  async (_, answer, toast) => {
    storeSession({ appSound: "0" });
    stubBackend(() => {
      logOut();
      if (answer instanceof Error) throw answer;
      return answer;
    });
    await submit("late", () => request("edit_user_ledger"), CHANGE);
    const told = async () => {
      await sleep(0);
      return toasts().filter((shown) => shown.startsWith(toast)).length;
    };
    expect(await told()).toBe(1);
    storeSession({ id: "8" });
    expect(await told()).toBe(0);
    storeSession({ id: "7" });
    expect(await told()).toBe(1);
    // Only what is sure not to have been done is corrected by doing it now.
    await submit("late", accept, CHANGE);
    expect(await told()).toBe(toast.startsWith("error") ? 0 : 1);
  },
);

test("a success takes away the earlier errors of its own form, and no other", async () => {
  const refuse = () => Promise.reject(new Refusal({ message: "Too little" }));
  const form = renderHook(() => useSubmit("one"));
  form.result.current[2]("Enter an amount");
  await submit("one", refuse, CHANGE);
  await submit("other", () => Promise.reject(new Refusal({ message: "Closed" })), CHANGE);
  await act(() => sleep(1200));
  await act(() => submit("one", () => Promise.resolve({}), { ...CHANGE, done: "Saved" }));
  expect(toasts()).toEqual(["success: Saved", "error: Closed"]);
});

test("a form is not called incomplete until its entry has arrived, or the next one is typed", async () => {
  document.body.innerHTML = "<form><input></form>";
  const [form, field] = [document.querySelector("form"), document.querySelector("input")];
  const onSubmit = vi.fn((event: Event) => event.preventDefault());
  form?.addEventListener("submit", onSubmit);
  const press = () => form?.dispatchEvent(new Event("submit", { bubbles: true, cancelable: true }));
  const type = () => field?.dispatchEvent(new InputEvent("input", { bubbles: true }));
  const post = (send: () => Promise<object>) => {
    field?.dispatchEvent(new Event("pointerup", { bubbles: true }));
    return submit(`entry ${onSubmit.mock.calls.length}`, send, {
      ...CHANGE,
      entry: { giveUp: () => () => true },
    });
  };
  let answer = () => {};
  const posted = post(() => new Promise((resolve) => (answer = () => resolve({}))));
  press();
  answer();
  await posted;
  press();
  expect(onSubmit).not.toHaveBeenCalled();
  type();
  press();
  expect(onSubmit).toHaveBeenCalledTimes(1);
  // A refused entry is back in the form.
  await post(refuse);
  press();
  expect(onSubmit).toHaveBeenCalledTimes(2);
});
