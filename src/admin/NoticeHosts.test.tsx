/*
 * Checks the life of a global alert on screen: it appears, survives a failed check, is
 * acknowledged and goes when its sender ends it. Each test stubs the backend, stores a session,
 * renders NoticeHosts and then triggers checks by signal. The session has to be stored before
 * rendering, and the recorded operation names show what was sent.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { deviceStore } from "@/core/platform/storage";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { emit } from "@/core/signals";
import NoticeHosts from "./NoticeHosts";

// Clears the rendered tree, the stored data and the stubbed globals, so that a read mark from one
// test cannot hide the alert in the next.
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.unstubAllGlobals();
});

/**
 * Emits the signal and waits 50 ms inside `act`, so that the answer and the renders it causes are
 * done before the test goes on.
 */
const check = () =>
  act(async () => {
    emit("check_global_alert");
    await new Promise((later) => setTimeout(later, 50));
  });

test("an alert survives a failed check, and its acknowledgement is sent until the backend confirms it", async () => {
  let isDown = false;
  const sent: string[] = [];
  stubBackend((operation) => {
    // Recorded before the failure is thrown, so attempts made while the backend is down count too.
    sent.push(operation);
    if (isDown) throw new TypeError("Failed to fetch");
    return {
      error: "False",
      alert: { alert_id: 5, is_active: "1", severity: "CRITICAL", text: "Closed today" },
    };
  });
  const acknowledgements = () => sent.filter((operation) => operation === "acknowledge_global_alert").length;
  storeSession({ rules_accepted: "true" });
  render(<NoticeHosts />);
  await screen.findByText("URGENT SECURITY ALERT");

  // The failed check must leave the alert up, or there would be no button to click. The click then
  // closes it and stores the mark although the acknowledgement cannot get through.
  isDown = true;
  await check();
  fireEvent.click(screen.getByRole("button", { name: /I Have Read/ }));
  await waitFor(() => expect(screen.queryByText("Closed today")).toBeNull());
  expect(deviceStore.get("read_global_alert_5_7")).toBe("true");

  isDown = false;
  await check();
  await check();
  // One attempt failed at the click and one succeeded in the first check afterwards. The second
  // check adds none, which shows that repeating stops after success.
  expect(acknowledgements()).toBe(2);
  expect(screen.queryByText("Closed today")).toBeNull();
});

test("an alert that its sender has ended goes, also when the backend refuses the check", async () => {
  const alert = { id: 5, is_active: 1, text: "Closed today" };
  const answers: unknown[] = [
    { error: "False", alert },
    { error: "True", message: "No active alert" },
  ];
  // Each request takes the next answer, so the order of the list is the order of the checks: first
  // the alert, then the refusal.
  stubBackend(() => answers.shift());
  storeSession({ rules_accepted: "true" });
  render(<NoticeHosts />);
  await screen.findByText("Closed today");
  await check();
  expect(screen.queryByText("Closed today")).toBeNull();
});

test.each([
  { is_read: false, repeats: 1 },
  { is_read: true, repeats: 0 },
])(
  "after a restart, a marked alert with is_read $is_read is acknowledged $repeats more times",
  async ({ is_read, repeats }) => {
    const sent: string[] = [];
    stubBackend((operation) => {
      sent.push(operation);
      return { error: "False", is_read, alert: { id: 5, is_active: 1, text: "Closed today" } };
    });
    // The stored mark stands for an alert read before the restart, so it must not show again.
    // Whether it is acknowledged once more depends on `is_read` in the answer.
    storeSession({ rules_accepted: "true", read_global_alert_5_7: "true" });
    render(<NoticeHosts />);
    await check();
    await check();
    expect(sent.filter((operation) => operation === "acknowledge_global_alert")).toHaveLength(repeats);
    expect(screen.queryByText("Closed today")).toBeNull();
  },
);
