/*
 * Tests of useOutcome: where a result appears, depending on the window's visibility, and how long
 * it stays.
 */
import { act, renderHook } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { shownToasts } from "@/core/toast";
import { useOutcome } from "./outcome";

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test("an outcome is shown on the screen, or waits as a toast while the window is out of sight", () => {
  const { result } = renderHook(() => useOutcome());
  const shown = (message: string) => {
    act(() => result.current[1]({ ok: true, message }));
    // Both places are read at once, so one comparison proves that the message went to one and not
    // to the other.
    return [result.current[0]?.message, shownToasts.getState()[0]?.message];
  };
  expect(shown("Bought")).toEqual(["Bought", undefined]);
  vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
  expect(shown("Sold")).toEqual(["Bought", "Sold"]);
});

test("the same outcome, shown again, starts its time again", () => {
  vi.useFakeTimers();
  const refusal = { ok: false, message: "Not from this login" };
  const { result } = renderHook(() => useOutcome(2800));
  act(() => result.current[1](refusal));
  act(() => vi.advanceTimersByTime(2000));
  // At 2000 ms the time starts again. 4000 ms in all is past the 2800, but only 2000 have run
  // since the repeat; the last 800 complete it.
  act(() => result.current[1](refusal));
  act(() => vi.advanceTimersByTime(2000));
  expect(result.current[0]).toEqual(refusal);
  act(() => vi.advanceTimersByTime(800));
  expect(result.current[0]).toBeUndefined();
});
