/*
 * Tests how `useDeposit` keeps checking the chosen bank while its payment details are shown. A
 * stubbed backend counts the requests and gives whatever `answer` holds at that moment, and fake
 * timers let minutes pass at once. The test is one long story: each part starts from the state the
 * previous one left, so its steps can't be reordered.
 */
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { useDeposit } from "./useDeposit";

beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  vi.useFakeTimers();
  storeSession();
});
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const banks = (status: number) => ({ error: "False", data: [{ id: 1, bank: "River Bank", status }] });

test("the bank is checked while its payment details are on screen, and a check that keeps failing is told once", async () => {
  let answer: object | undefined = banks(1);
  let checks = 0;
  stubBackend(() => {
    // Counted before the throw, so that failed requests are included.
    checks++;
    if (!answer) throw new TypeError("Failed to fetch");
    return answer;
  });
  const told: unknown[] = [];
  const stop = shownToasts.subscribe(([now], [before]) => {
    // The newest toast comes first. Comparing ids records only a new one, not the change when a
    // toast disappears.
    if (now && now.id > (before?.id ?? 0)) told.push(now.message);
  });
  const pass = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));
  const { result } = renderHook(useDeposit);
  const chooseBank = () => act(() => result.current.chooseBank({ id: "1", bank: "River Bank" }));
  /** The checks of a minute, and what was told in it. */
  const aMinute = async () => {
    checks = 0;
    // A minute and a second leaves room for two checks, which is the 2 expected below. `splice(0)`
    // then empties the messages, so each is reported for one minute only.
    await pass(61_000);
    return [checks, ...told.splice(0)];
  };
  await pass(0);
  expect(await aMinute()).toEqual([0]);
  await chooseBank();
  expect(await aMinute()).toEqual([2]);

  answer = { error: "True" };
  expect(await aMinute()).toEqual([2, "Failed to load bank accounts"]);
  expect(await aMinute()).toEqual([2]);
  // A reload asked for by hand tells of the failure again, although the repeated checks have gone
  // quiet.
  void result.current.banks.reload();
  await pass(1000);
  expect(told.splice(0)).toEqual(["Failed to load bank accounts"]);
  act(() => result.current.back());
  expect(await aMinute()).toEqual([0]);

  answer = banks(1);
  await chooseBank();
  answer = undefined;
  expect(await aMinute()).toEqual([2, "Connection error. Please try again."]);
  // With the page hidden no checks are expected at all.
  const visibility = vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
  expect(await aMinute()).toEqual([0]);
  visibility.mockReturnValue("visible");

  answer = banks(0);
  expect(result.current.step).toBe(3);
  // One check is enough to notice that the bank is now inactive: the wizard returns to step 2, and
  // the checks stop.
  await pass(31_000);
  expect(result.current).toMatchObject({ step: 2, isBankClosed: true });
  expect(await aMinute()).toEqual([0]);
  stop();
});
