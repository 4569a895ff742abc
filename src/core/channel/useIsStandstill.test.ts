/*
 * Plays connection events on a fake channel and reads the hook's answer after a given wait. The
 * grace is 4 seconds, so 2 seconds offline show nothing and 10 do.
 */
import { act, renderHook } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { openTestChannel } from "./testing";
import { useIsStandstill } from "./useIsStandstill";

test("prices count as standing still after a while without a connection, at once after a silent one, until it is back", async () => {
  const channel = await openTestChannel();
  vi.useFakeTimers();
  const { result } = renderHook(useIsStandstill);
  const after = (event: string, wait: number) => {
    act(() => {
      channel.say(event);
      vi.advanceTimersByTime(wait);
    });
    return result.current;
  };
  expect(after("disconnect", 2000)).toBe(false);
  expect(after("connect", 10_000)).toBe(false);
  expect(after("disconnect", 10_000)).toBe(true);
  expect(after("connect", 0)).toBe(false);

  // Silence has used up the grace, but only for this one outage: after the reconnection, 2 seconds
  // are tolerated again.
  channel.goSilent();
  expect(after("disconnect", 0)).toBe(true);
  expect(after("connect", 0)).toBe(false);
  expect(after("disconnect", 2000)).toBe(false);
});
