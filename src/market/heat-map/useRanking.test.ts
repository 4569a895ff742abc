import { act, renderHook } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { openTestChannel } from "@/core/channel/testing";
import { mapSymbols } from "./items";
import { useRanking } from "./useRanking";

const channel = await openTestChannel();

test("of many symbols few are heard at a time, and yet whatever moves comes to the top", () => {
  vi.useFakeTimers();
  const symbols = mapSymbols(
    Array.from({ length: 1500 }, (_, symbol_id) => ({ symbol_id, LTP: 101, Previous_Close: 100 })),
  );
  const lastMove = { current: Number.NEGATIVE_INFINITY };
  const { result, unmount } = renderHook(() => useRanking(symbols, lastMove));
  const heard = new Set<unknown>();
  const answer = () => {
    for (const [event, id] of channel.sent()) {
      if (event === "stoprate") heard.delete(id);
      else heard.add(id);
      if (event === "giverate") channel.say(`trade${id}`, { LTP: id === 1400 ? 150 : 101 });
    }
    vi.advanceTimersToNextFrame();
  };
  const first = () => result.current[0]?.symbol.sid;
  answer();
  expect(first()).toBe(0);
  for (let beat = 0; beat < 8; beat++) {
    expect(heard.size).toBeLessThan(1000);
    act(() => vi.advanceTimersByTime(2000));
    answer();
  }
  expect(first()).toBe(1400);

  const isHeard = heard.has(1400);
  unmount();
  vi.runAllTimers();
  answer();
  expect([isHeard, heard.size]).toEqual([true, 0]);
});
