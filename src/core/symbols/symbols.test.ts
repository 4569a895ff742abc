import { act, cleanup, render, renderHook, waitFor } from "@testing-library/react";
import { createElement } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "../api/testing";
import { useLoad } from "../api/useLoad";
import { emptyDevice, storeSession } from "../session/testing";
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
  await waitFor(() => expect(asked).toEqual(["watchlist", "symbols"]), { timeout: 1500 });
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
  await waitFor(() => expect(result.current.load.problem).toContain("Could not load market symbols"), {
    timeout: 3000,
  });

  stubBackend(() => ({ error: "False", live_symbol_mcx: [{ symbol_id: 5 }] }));
  await act(() => result.current.load.reload());
  await waitFor(() => expect(result.current.symbols).toHaveLength(1));
  expect(result.current.load.failure).toBeNull();
});
