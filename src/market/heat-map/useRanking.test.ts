/*
 * Runs both hooks against a fake channel and a fake clock. The first test plays the hub: it
 * follows the subscribe and stop messages in a set, answers requests with prices and steps through
 * the rounds. The second pushes a single quote and checks that the counts react while the order
 * stands still.
 */
import { act, renderHook } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { openTestChannel } from "@/core/channel/testing";
import { readInstrument } from "@/core/symbols/instruments";
import { mapSymbols } from "./items";
import { useBreadth, useRanking } from "./useRanking";

const channel = await openTestChannel();

const listed = (symbol_id: number) => readInstrument({ symbol_id, LTP: 101, Previous_Close: 100 });

test("only part of a long list is subscribed at a time, yet the biggest mover reaches the top", () => {
  vi.useFakeTimers();
  const symbols = mapSymbols(Array.from({ length: 1500 }, (_, symbol_id) => listed(symbol_id)));
  // Now minus -Infinity is Infinity, which is never below the aiming time, so no round is skipped.
  const lastMove = { current: Number.NEGATIVE_INFINITY };
  const { result, unmount } = renderHook(() => useRanking(symbols, lastMove));
  const subscribed = new Set<unknown>();
  const answer = () => {
    for (const [event, id] of channel.sent()) {
      if (event === "stoprate") subscribed.delete(id);
      else subscribed.add(id);
      if (event === "giverate") channel.say(`trade${id}`, { LTP: id === 1400 ? 150 : 101 });
    }
    vi.advanceTimersToNextFrame();
  };
  const first = () => result.current[0]?.symbol.sid;
  answer();
  expect(first()).toBe(0);
  // Batches start at 0, 250, 500 and so on; symbol 1400 lies in the one from 1250, reached in
  // round 5, so eight rounds are enough.
  for (let round = 0; round < 8; round++) {
    expect(subscribed.size).toBeLessThan(1000);
    act(() => vi.advanceTimersByTime(2000));
    answer();
  }
  expect(first()).toBe(1400);

  // Read before unmounting, because the stop messages empty the set.
  const isSubscribed = subscribed.has(1400);
  unmount();
  vi.runAllTimers();
  answer();
  expect([isSubscribed, subscribed.size]).toEqual([true, 0]);
});

test("the counts follow the quotes while a moving pointer pauses the ranking", () => {
  vi.useFakeTimers();
  const symbols = mapSymbols([1, 2].map(listed));
  // Now minus Infinity is -Infinity, so each ranking tick returns early.
  const moving = { current: Number.POSITIVE_INFINITY };
  const { result } = renderHook(() => ({ items: useRanking(symbols, moving), ...useBreadth(symbols) }));
  channel.say("trade2", { LTP: 90, Previous_Close: 100 });
  act(() => vi.advanceTimersByTime(4000));
  expect(result.current).toMatchObject({ gainers: 1, losers: 1 });
  expect(result.current.items[0]?.symbol.sid).toBe(1);
});
