/*
 * Checks on a fake clock that retries made offline are free and those made online are counted.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { untilFetched } from "./fetching";

const isOnline = vi.spyOn(navigator, "onLine", "get");
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

test("waits out a lost network, and gives up on what is not there", async () => {
  const load = vi.fn().mockRejectedValue(new Error("Not found"));
  isOnline.mockReturnValue(false);
  const fetched = untilFetched(load, 2);
  // The rejection is awaited before the clock moves; otherwise it would come while nothing handles
  // it.
  const failed = expect(fetched).rejects.toThrow("Not found");
  await vi.advanceTimersByTimeAsync(60_000);
  isOnline.mockReturnValue(true);
  const asked = load.mock.calls.length;
  await vi.advanceTimersByTimeAsync(60_000);
  await failed;
  expect(load).toHaveBeenCalledTimes(asked + 2);
});
