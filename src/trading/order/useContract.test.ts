/*
 * Checks that useContractLimits keeps asking after a failed load but shows its error toast once.
 * The stub answers the first request and refuses the later ones, which reload events on a test
 * channel and the advance of fake time set off.
 */
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { openTestChannel } from "@/core/channel/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { useContractLimits } from "./useContract";

afterEach(() => {
  cleanup();
  emptyDevice();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("limits that cannot be loaded are asked for again, and said to be missing once", async () => {
  storeSession();
  const channel = await openTestChannel();
  vi.useFakeTimers();
  let asked = 0;
  stubBackend(() => (asked++ ? { error: "True" } : { error: "False", data: { lot_size: 100 } }));
  renderHook(() => useContractLimits({ symbolId: 5 }));
  const told: unknown[] = [];
  const stop = shownToasts.subscribe(
    ([now], [before]) => now && now.id !== before?.id && told.push(now.message),
  );
  for (const _ of ["first", "second"]) {
    channel.say("reload", { id: 7, user: 7 });
    await act(() => vi.advanceTimersByTimeAsync(10_000));
  }
  await act(() => vi.advanceTimersByTimeAsync(30_000));
  stop();
  // The first load, one for each of the two reload events and one poll of the 30-second interval:
  // 1 + 2 + 1.
  expect(asked).toBe(4);
  expect(told).toEqual(["Failed to load contract limits"]);
});
