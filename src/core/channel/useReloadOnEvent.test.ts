/*
 * Checks which notices concern the logged-in account, and when the hooks turn them into reloads.
 * The tests send notices through one fake channel, move a fake clock and count the calls of a
 * shared `reload` mock. Who is addressed depends on the stored session, so a test that needs a
 * certain role stores it before it renders.
 */
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { emptyDevice, storeSession } from "../session/testing";
import { openTestChannel } from "./testing";
import { concernsMe, useFollowedLoad, useReloadOnDownlineEvent, useReloadOnEvent } from "./useReloadOnEvent";

const channel = await openTestChannel();
const reload = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  storeSession({ id: "42" });
});
// Unmounts the hooks first, so that no listener or timer of theirs reaches the next test.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  reload.mockReset();
  emptyDevice();
});

// Ids are compared as text, and only in the field of the account's own level: client 42 is not
// broker 42.
test.each([
  ["4", { id: 42 }, true],
  ["5", { id: 42 }, false],
  ["5", { broker: "42" }, true],
  ["6", { ssub_broker: 42 }, true],
  ["0", { id: 7 }, true],
  ["0", undefined, false],
])("to role %s the notice %j is addressed: %s", (role, notice, isMine) => {
  storeSession({ id: "42", userType: role });
  expect(concernsMe(notice)).toBe(isMine);
});

test("a notice concerns nobody while nobody is logged in", () => {
  emptyDevice();
  expect(concernsMe({ id: 7 })).toBe(false);
});

test("a burst of notices loads once, when it is over or has lasted for 5 seconds", () => {
  renderHook(() => useReloadOnEvent(reload));
  const notices = (count: number) => {
    for (let sent = 0; sent < count; sent++) {
      channel.say("reload", { id: 42 });
      vi.advanceTimersByTime(300);
    }
  };
  // Sent at 0, 300 and 600 ms, so the load is due at 600 + 700 = 1300 ms, and the clock now stands
  // at 900.
  notices(3);
  vi.advanceTimersByTime(399);
  expect(reload).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(reload).toHaveBeenCalledOnce();
  // These last 6 seconds without a pause of 700 ms. The limit of 5 seconds forces one load, and
  // the notices after it are still waiting when the count is checked.
  notices(20);
  expect(reload).toHaveBeenCalledTimes(2);
});

test.each([
  ["an admin", "1", 10],
  ["the owner", "0", 30],
])("in a busy market the downline of %s (%s) loads every %d seconds", (_, userType, seconds) => {
  storeSession({ id: "42", userType });
  renderHook(() => useReloadOnDownlineEvent(reload));
  const loads = Array.from({ length: 62 }, () => {
    channel.say("reload", { admin: 42 });
    vi.advanceTimersByTime(1000);
    return reload.mock.calls.length;
  });
  // Entry `i` is the count after `i + 1` seconds. For 10 seconds of spacing: none after 9 s, one
  // after 11 s, and six after 62 s, from the loads at 10, 20 and so on to 60 s.
  expect([loads[seconds - 2], loads[seconds], loads.at(-1)]).toEqual([0, 1, 60 / seconds]);
});

test("a broker's list loads again when a client in it has moved to another broker", () => {
  storeSession({ id: "42", userType: "5" });
  renderHook(() => useReloadOnDownlineEvent(reload, (client) => client === "7"));
  channel.say("reload", { broker: 43, id: 8 });
  // Also outlasts the spacing of 10 seconds, so the next notice waits for its delay of 700 ms
  // only.
  vi.advanceTimersByTime(20_000);
  expect(reload).not.toHaveBeenCalled();
  channel.say("reload", { broker: 43, id: 7 });
  vi.advanceTimersByTime(700);
  expect(reload).toHaveBeenCalledOnce();
});

test("a list is loading when its reader has asked for it, and not after a notice", async () => {
  const answers: (() => void)[] = [];
  reload.mockImplementation(() => new Promise<void>((resolve) => answers.push(resolve)));
  const { result, rerender } = renderHook(
    (isOther: boolean) => useFollowedLoad({ isFirst: false, isLoading: true, isOther, reload }).isLoading,
    { initialProps: false },
  );
  expect(result.current).toBe(true);
  // The first takes longer than the pause between two.
  for (const _ of [1, 2]) {
    channel.say("reload", { id: 42 });
    // Each round lets the spacing pass, so a second load starts while the first is unanswered.
    act(() => void vi.advanceTimersByTime(10_000));
  }
  // One unasked load is still running, which is why they are counted: a mere flag would be cleared
  // here.
  await act(async () => answers[0]?.());
  expect(result.current).toBe(false);
  // Another period is no reload.
  rerender(true);
  expect(result.current).toBe(true);
  rerender(false);
  // With both answered, the loading that remains counts as the reader's own.
  await act(async () => answers[1]?.());
  expect(result.current).toBe(true);
});

test("the lists also reload after the device's clock was set back", () => {
  renderHook(() => useReloadOnDownlineEvent(reload));
  // The hook measures with `performance.now()`, which this leaves alone. By the device's clock,
  // the spacing would end an hour late.
  vi.setSystemTime(Date.now() - 3_600_000);
  channel.say("reload", { id: 42 });
  vi.advanceTimersByTime(10_000);
  expect(reload).toHaveBeenCalledOnce();
});

test("a reconnection loads what was missed, also for a view that came in between; the first connection does not", () => {
  renderHook(() => useReloadOnEvent(reload));
  channel.say("connect");
  vi.runAllTimers();
  expect(reload).not.toHaveBeenCalled();

  channel.say("disconnect");
  // Mounted too late to hear the `disconnect`, so it has to ask the channel whether the connection
  // is down.
  const later = vi.fn();
  renderHook(() => useReloadOnEvent(later));
  channel.say("connect");
  vi.runAllTimers();
  expect(reload).toHaveBeenCalledOnce();
  expect(later).toHaveBeenCalledOnce();
});
