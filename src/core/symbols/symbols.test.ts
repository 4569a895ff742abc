/*
 * Mounts SymbolLoader on a stubbed backend and follows its timing, its reload on a new day and its
 * recovery from a failure. The loader renders nothing, so what it loads is read through useSymbols
 * and useSymbolLoad, whose module-level stores it fills.
 */
import { act, cleanup, render, renderHook, waitFor } from "@testing-library/react";
import { createElement } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "../api/testing";
import { useLoad } from "../api/useLoad";
import { emptyDevice, storeSession } from "../session/testing";
import { onSignal } from "../signals";
import { SymbolLoader, useSymbolLoad, useSymbols } from "./symbols";

afterEach(() => {
  cleanup();
  emptyDevice();
  vi.unstubAllGlobals();
});

const READING = { read: () => true };

test("the symbol lists are requested after the data of the screen", async () => {
  storeSession({});
  const asked: string[] = [];
  const answers: (() => void)[] = [];
  stubBackend(async (operation) => {
    asked.push(operation);
    // Holds each response until the test releases it, so the watchlist load stays open while the
    // order of requests is checked.
    await new Promise<void>((answer) => answers.push(answer));
    return { error: "False" };
  });
  function Screen() {
    useLoad("watchlist", {}, READING);
    return createElement(SymbolLoader);
  }
  render(createElement(Screen));
  await waitFor(() => expect(asked).toEqual(["watchlist"]));
  answers.shift()?.();
  // The limit lies below the loader's LONGEST_WAIT of 2000 ms, so the request has to follow the
  // settled watchlist and not the deadline.
  await waitFor(() => expect(asked).toEqual(["watchlist", "symbols"]), { timeout: 1500 });
});

test("on a new day in India the lists and the watchlist load again, once the window is in sight", async () => {
  // Only Date is faked: the real timers keep waitFor polling.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2026-02-26T23:59:00+05:30") });
  const visibility = vi.spyOn(document, "visibilityState", "get");
  const returnTo = (state: DocumentVisibilityState, time: string) => {
    visibility.mockReturnValue(state);
    vi.setSystemTime(new Date(time));
    act(() => void document.dispatchEvent(new Event("visibilitychange")));
  };
  const onChange = vi.fn();
  const stop = onSignal("watchlist_changed", onChange);
  storeSession({});
  let symbol_id = 5;
  // Reads symbol_id at each request, so a 6 can only come from a second load.
  stubBackend(() => ({ error: "False", live_symbol_mcx: [{ symbol_id }] }));
  render(createElement(SymbolLoader));
  const { result } = renderHook(() => useSymbols("live_symbol_mcx")[0]?.symbolId);
  await waitFor(() => expect(result.current).toBe(5));
  symbol_id = 6;
  returnTo("visible", "2026-02-26T23:59:59+05:30");
  // A new day has begun, but a hidden window must not load yet.
  returnTo("hidden", "2026-02-27T00:01:00+05:30");
  expect(onChange).not.toHaveBeenCalled();
  returnTo("visible", "2026-02-27T08:00:00+05:30");
  await waitFor(() => expect(result.current).toBe(6));
  expect(onChange).toHaveBeenCalledOnce();
  stop();
  // Unmounts the loader before the clock jumps back, so that it cannot take the real date for
  // another new day.
  cleanup();
  vi.useRealTimers();
  // Else the jump of the clock looks as if the machine had slept.
  document.dispatchEvent(new Event("visibilitychange"));
  visibility.mockRestore();
});

test("a failed load of the symbol lists says so and can be repeated", async () => {
  storeSession({});
  vi.spyOn(console, "warn").mockReturnValue();
  stubBackend(() => {
    throw new TypeError("Failed to fetch");
  });
  render(createElement(SymbolLoader));
  const { result } = renderHook(() => ({ load: useSymbolLoad(), symbols: useSymbols("live_symbol_mcx") }));
  expect(result.current.load.isFirst).toBe(true);
  await waitFor(() => expect(result.current.load.problem).toContain("Could not load market symbols"));

  stubBackend(() => ({ error: "False", live_symbol_mcx: [{ symbol_id: 5 }] }));
  // Calls the reload that the loader published in its store; the old failure must be gone
  // afterwards.
  await act(() => result.current.load.reload());
  await waitFor(() => expect(result.current.symbols).toHaveLength(1));
  expect(result.current.load.failure).toBeNull();
});
