/*
 * Tests the frame height that the hook reports when the window changes size, with fake timers and
 * hand-set window dimensions.
 */
import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useKeyboardRoom } from "./useKeyboardRoom";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

type Size = readonly [width: number, height: number];

function resize([innerWidth, innerHeight]: Size): void {
  Object.assign(window, { innerWidth, innerHeight });
  window.dispatchEvent(new Event("resize"));
  // The hook waits for resizes to settle before it measures, so the clock must move past that
  // delay.
  act(() => void vi.advanceTimersByTime(1000));
}

const PHONE: Size = [390, 844];

// Only the first case keeps 844, the larger of 844 and 500: its width is unchanged and its pointer
// coarse. A new width or a fine pointer makes the frame take the new height.
test.each<[string, pointer: "coarse" | "fine", Size, Size, height: number]>([
  ["stays under a keyboard", "coarse", PHONE, [390, 500], 844],
  ["fits a phone that is turned while typing", "coarse", PHONE, [844, 390], 390],
  ["fits a desk's window made lower while typing", "fine", [900, 800], [900, 500], 500],
])("the frame %s", (_, pointer, before, after, height) => {
  vi.stubGlobal("matchMedia", (query: string) => ({ matches: query === `(pointer: ${pointer})` }));
  document.body.append(document.createElement("input"));
  resize(before);
  const { result } = renderHook(() => useKeyboardRoom(true));
  document.querySelector("input")?.focus();
  resize(after);
  expect(result.current.frameStyle).toEqual({ height });
});

// No resize event is sent and no timer advanced, so 438 can only come from the measurement made on
// activation.
test("a window that becomes narrow in one step is measured anew", () => {
  resize([1366, 657]);
  const { result, rerender } = renderHook(useKeyboardRoom, { initialProps: false });
  // The layout switches while the event is handled, after which no other comes.
  Object.assign(window, { innerWidth: 911, innerHeight: 438 });
  rerender(true);
  expect(result.current.frameStyle).toEqual({ height: 438 });
});
