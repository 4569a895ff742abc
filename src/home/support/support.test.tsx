/*
 * Tests the support chat against a stubbed backend, partly through the thread hook alone and
 * partly through the whole screen. Many cases are about timing: answers that come late, overtake
 * each other or arrive after the user has moved on. They control this with promises settled by
 * hand, short timers, or arrays that the stub reads again at each request, so that changing the
 * array changes the next answer.
 */
import { act, cleanup, fireEvent, render, renderHook, screen, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { AnswerOf } from "@/core/api/contract";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { NOT_READY } from "./actions";
import Support from "./Support";
import { lastMessageTime } from "./threads";
import { useSupportThread } from "./useSupportThread";

type SupportAnswer = AnswerOf<"support_threads" | "support_messages" | "support_send" | "support_bot">;

/**
 * The error field is the string "False", not a boolean.
 */
const ok = (fields: SupportAnswer = {}) => ({ error: "False", ...fields });
const thread = (id: number, status = "Open") => ({ id, status, ticket_id: `T${id}` });
const message = (id: number, text = `message ${id}`) => ({ id, text, sender: "user" });

// The no-op scrollTo frees the tests from whether their DOM implements scrolling.
beforeEach(() => {
  storeSession();
  Element.prototype.scrollTo = () => {};
});
// Unmounts first, so that no component is still on screen when the session and the stubbed globals
// are taken away.
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.unstubAllGlobals();
});

test("a message stored just before the own one still arrives, once and in order", async () => {
  // The stub honours after_id like a real incremental load and returns newer messages only. Which
  // messages arrive thus depends on the id the hook asks from.
  const stored = [message(1)];
  stubBackend((_, { after_id }) =>
    ok({ thread: thread(5), data: stored.filter(({ id }) => id > Number(after_id)) }),
  );
  const { result } = renderHook(() => useSupportThread(5));
  await waitFor(() => expect(result.current.messages).toHaveLength(1));
  // Message 2 is from elsewhere and message 3 is the own one, accepted before any reload. If
  // accepting 3 moved the loading position to 3, the reload would skip 2. As the reload starts
  // earlier, it brings 3 a second time, and the hook must not list it twice.
  stored.push(message(2), message(3));
  act(() => result.current.accept({ thread: thread(5), data: message(3) }));
  await act(() => result.current.reload());
  expect(result.current.messages.map(({ id }) => id)).toEqual([1, 2, 3]);
});

test("late responses for the previous chat do not reach the open one", async () => {
  let respond = (_answer: SupportAnswer) => {};
  // Holds back the answer for chat 5 until the test calls respond.
  const slow = new Promise((resolve) => {
    respond = resolve;
  });
  stubBackend((_, { thread_id }) => (thread_id === 5 ? slow : ok({ thread: thread(6), data: [message(9)] })));
  const { result, rerender } = renderHook((id: number) => useSupportThread(id), { initialProps: 5 });
  // Keeps the accept function that belongs to chat 5, as a send still under way would.
  const previous = result.current;
  rerender(6);
  await waitFor(() => expect(result.current.thread?.id).toBe(6));
  // Both late routes are tried, the slow load and the send. Nothing signals that an update was
  // ignored, so the 20 ms give a wrong one time to show up.
  await act(async () => {
    respond(ok({ thread: thread(5), data: [message(1)] }));
    previous.accept({ thread: thread(5), data: message(2) });
    await new Promise((resolve) => setTimeout(resolve, 20));
  });
  expect(result.current).toMatchObject({ thread: { id: 6 }, messages: [{ id: 9 }] });
});

test("a send that overtakes the first load is shown at once, and the history joins it", async () => {
  let respond = (_answer: SupportAnswer) => {};
  const slow = new Promise((resolve) => {
    respond = resolve;
  });
  stubBackend(() => slow);
  const { result } = renderHook(() => useSupportThread(5));
  act(() => result.current.accept({ thread: thread(5), data: message(2) }));
  expect(result.current.messages).toMatchObject([{ id: 2 }]);
  // The load began before the send but ends after it, so its "Waiting" is older than the "Open"
  // that came with the send and must not replace it. Its message 1 still has to be placed before
  // message 2.
  respond(ok({ thread: thread(5, "Waiting"), data: [message(1)] }));
  await waitFor(() =>
    expect(result.current).toMatchObject({ thread: { status: "Open" }, messages: [{ id: 1 }, { id: 2 }] }),
  );
});

test("the assistant hides wallet chips without a wallet, and hands over to the unresolved chat", async () => {
  // The greeting offers one wallet chip and one unknown intent. Any later question is answered
  // with the action that hands over to the team.
  stubBackend((operation, { intent, thread_id }) => {
    if (operation === "support_threads")
      return ok({ unread: 2, data: [thread(1, "Resolved"), thread(2, "Waiting")] });
    if (operation === "support_messages")
      return ok({ thread: thread(Number(thread_id), "Waiting"), data: [] });
    return ok({
      data: intent === "start" ? { text: "Hello", chips: ["withdraw", "other"] } : { action: "human" },
    });
  });
  render(<Support />);
  await screen.findByText("Support team · 2 new");
  // Waiting for "other" first proves that the chips are drawn. Otherwise the check for the missing
  // withdrawal chip could pass merely by running too early.
  const chip = await screen.findByText("other");
  expect(screen.queryByText(/Withdrawal/)).toBeNull();
  fireEvent.click(chip);
  // The hand-over delay of 700 ms fits within the default wait of 1000 ms. Chat 1 is listed first
  // but resolved, so seeing T2 shows that the status decides.
  await screen.findByText("Ticket T2 · Waiting");
});

test("a closed chat stays on screen while the list loads, whichever the backend names first", async () => {
  // Once chat 2 is closed, both are resolved and chat 1 comes first. Choosing again from the
  // refreshed list by status or order could jump to T1.
  const threads = [thread(1, "Resolved"), thread(2)];
  stubBackend(async (operation, { thread_id, status }) => {
    const open = threads.find(({ id }) => id === thread_id);
    if (open && operation === "support_status") open.status = String(status);
    // Makes the list slower than the other answers, which opens a gap where the chat is closed but
    // the list is still loading.
    if (operation === "support_threads") await new Promise((later) => setTimeout(later, 20));
    return ok(operation === "support_threads" ? { data: threads } : { thread: open, data: [] });
  });
  render(<Support />);
  fireEvent.click(screen.getByText("Support team"));
  fireEvent.click(await screen.findByText("Close chat"));
  await screen.findByText("Ticket T2 · Resolved");
  expect(screen.queryByLabelText("Loading chats")).toBeNull();
  // The 50 ms outlast the list's 20 ms, so this last check sees the screen after the refreshed
  // list has arrived.
  await act(() => new Promise((later) => setTimeout(later, 50)));
  screen.getByText("Ticket T2 · Resolved");
});

test("a backend without support endpoints is reported as such", async () => {
  // Meets both conditions of isNotReady, the 404 status and the wording of the message.
  stubBackend((operation) =>
    Response.json({ message: `Route POST:/${operation} not found` }, { status: 404 }),
  );
  render(<Support />);
  await screen.findByText(NOT_READY);
  // The team's side shows its normal empty state in this case, not an error with a retry button.
  fireEvent.click(screen.getByText("Support team"));
  await screen.findByText("Chat with our support team");
});

test("while the list of chats could not be loaded, no message opens a second chat", async () => {
  let isDown = true;
  const sent = vi.fn();
  stubBackend((operation, fields) => {
    if (operation === "support_threads") return isDown ? { error: "True" } : ok({ data: [thread(2)] });
    if (operation === "support_send") sent(fields.thread_id);
    return ok({ thread: thread(2), data: [] });
  });
  render(<Support />);
  fireEvent.click(screen.getByText("Support team"));
  fireEvent.change(screen.getByLabelText("Message"), { target: { value: "Hello" } });
  const retry = await screen.findByText("Try again");
  // Tries both ways of sending, the Enter key and the button. With the list unknown, a message
  // would go out without a thread although chat 2 exists.
  fireEvent.keyDown(screen.getByLabelText("Message"), { key: "Enter" });
  fireEvent.click(screen.getByLabelText("Send"));
  expect(sent).not.toHaveBeenCalled();

  isDown = false;
  fireEvent.click(retry);
  await screen.findByText("Ticket T2 · Open");
  // "Hello" is not typed again: the blocked attempts must have left it in the field.
  fireEvent.click(screen.getByLabelText("Send"));
  await waitFor(() => expect(sent).toHaveBeenCalledExactlyOnceWith(2));
});

test("a first message joins the chat that another device has begun meanwhile", async () => {
  // Empty when the screen loads and filled only afterwards, so the screen itself knows of no chat
  // when the message is sent.
  const begun: ReturnType<typeof thread>[] = [];
  const sent = vi.fn();
  stubBackend((operation, fields) => {
    if (operation === "support_send") sent(fields.thread_id);
    return ok({ thread: thread(2), data: operation === "support_threads" ? begun : [] });
  });
  render(<Support />);
  fireEvent.click(screen.getByText("Support team"));
  await screen.findByText("Chat with our support team");
  begun.push(thread(2), thread(1, "Resolved"));
  fireEvent.change(screen.getByLabelText("Message"), { target: { value: "Hello" } });
  fireEvent.click(screen.getByLabelText("Send"));
  await screen.findByText("Ticket T2 · Open");
  // An id of 2 shows that the list was looked up again just before sending. Without the lookup it
  // would be undefined, and the backend would open another chat.
  expect(sent).toHaveBeenCalledExactlyOnceWith(2);
});

test.each([
  ["was refused", { error: "True", message: "Too long" }],
  ["got no answer", undefined],
])("the composer takes the next message while one is sent, and gets back what %s", async (_, answer) => {
  // Replaced once the send is under way, so the test decides when it ends.
  let end = () => {};
  stubBackend((operation) => {
    if (operation === "support_send")
      return new Promise((resolve, reject) => {
        // One case resolves with a refusal, the other rejects with a TypeError, as fetch does when
        // the network fails.
        end = () => (answer ? resolve(answer) : reject(new TypeError("Failed to fetch")));
      });
    return ok({ thread: thread(2), data: operation === "support_threads" ? [thread(2)] : [] });
  });
  render(<Support />);
  fireEvent.click(await screen.findByText("Support team"));
  await screen.findByText("Ticket T2 · Open");
  const composer = screen.getByLabelText<HTMLTextAreaElement>("Message");
  const type = (value: string) => fireEvent.change(composer, { target: { value } });
  type("Hello");
  const files = [new File(["photo"], "a.png", { type: "image/png" })];
  fireEvent.change(screen.getByLabelText("Attach photo"), { target: { files } });
  await screen.findByLabelText("Remove photo");
  fireEvent.keyDown(composer, { key: "Enter" });
  // Text and photo are gone before any answer has come, which leaves the composer free for the
  // next message.
  expect(composer.value).toBe("");
  expect(screen.queryByLabelText("Remove photo")).toBeNull();
  // Typed while the first message is pending. After the failure, "Hello" returns on the line above
  // it, and the photo returns too because the new draft has none.
  type("My order");
  await act(async () => end());
  await waitFor(() => expect(composer.value).toBe("Hello\nMy order"));
  screen.getByLabelText("Remove photo");
});

test.each([
  [20, "23:30"],
  [19, "Yesterday"],
  [13, "Fri"],
  [12, "12 Mar"],
])("on 20 March, a message of the %ith is dated %s", (day, label) => {
  // Months count from 0, so 2 is March. The time now is 23:45 and the messages are from 23:30,
  // which makes the one of the 19th more than 24 hours old and still "Yesterday": calendar days
  // count, not hours. Seven days back, the 13th still shows its weekday, and the 12th is the first
  // with a date.
  const at = (date: number, minute: number) => new Date(2026, 2, date, 23, minute).getTime();
  expect(lastMessageTime(at(day, 30), at(20, 45))).toBe(label);
});
