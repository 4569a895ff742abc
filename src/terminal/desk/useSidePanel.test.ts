/*
 * Checks that the side panel stops modifying an order once the terminal has moved to the next
 * contract. Both hooks run in one component under TestLayout, so they share its state, and the
 * stub answers from a watchlist that the test replaces midway.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { loads } from "@/core/api/cache";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { emit } from "@/core/signals";
import type { PendingOrder } from "@/portfolio";
import { ordersOf } from "../model/testing";
import { useTerminal } from "../state/terminal";
import { TestLayout } from "../state/testing";
import { useSidePanel } from "./useSidePanel";

afterEach(() => {
  cleanup();
  loads.clear();
  emptyDevice();
  vi.unstubAllGlobals();
});

test("after an expiry the layout goes on with the next contract, and its ticket modifies no order in the last", async () => {
  storeSession();
  const gold = { symbol: "GOLD", type: "mcx", symbol_id: 5, expiry_date: "2026-02-27" };
  // The stub reads this variable at each request, so a new list changes the next answer.
  let watchlist = [gold];
  stubBackend(() => ({ error: "False", watchlist }));
  const { result } = renderHook(() => ({ panel: useSidePanel(), terminal: useTerminal() }), {
    wrapper: TestLayout,
  });
  // The list loads asynchronously, and the numeric symbol_id 5 arrives as the string "5".
  await waitFor(() => expect(result.current.terminal.selected?.id).toBe("5"));
  const [order] = ordersOf({ symbol_id: 5, symbol: "GOLD", type: "mcx", qty: 1, price: 90 }) as [
    PendingOrder,
  ];
  act(() => result.current.panel.modify(order));
  expect(result.current.panel.modified).toBe(order);

  watchlist = [{ ...gold, symbol_id: 6, expiry_date: "2999-03-31" }];
  // The test calls no select; the signal alone has to bring the new selection.
  act(() => emit("watchlist_changed"));
  await waitFor(() => expect(result.current.terminal.selected?.id).toBe("6"));
  expect(result.current.panel.modified).toBeUndefined();
});
