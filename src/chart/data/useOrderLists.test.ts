/*
 * Runs the order list hooks against a stubbed backend. The tests cover what survives a refused
 * reload, when the lists may serve to check a lost order, and which orders a period lets through.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { loads } from "@/core/api/cache";
import { stubBackend } from "@/core/api/testing";
import { lastDays } from "@/core/format/periods";
import type { Fields } from "@/core/read";
import { storeSession } from "@/core/session/testing";
import { useClientOrders, useOrderLists } from "./useOrderLists";

// Answers are cached outside the hook, so without clearing `loads` one test could start with the
// lists of another.
afterEach(() => {
  cleanup();
  loads.clear();
  vi.unstubAllGlobals();
});

test("a refused reload keeps the lists and says so, and no lost order is checked against them", async () => {
  storeSession();
  stubBackend(() => ({
    standing: [{ id: 1, symbol_id: 5 }],
    pending: [
      { id: 2, status: 0 },
      { id: 3, status: 1 },
    ],
  }));
  const { result } = renderHook(() => useClientOrders(true));
  await waitFor(() => expect(result.current.isFirst).toBe(false));
  const known = { position: { id: 1 }, orders: [{ id: 2 }, { id: 3 }] };
  expect(result.current.exposureIn("5")).toMatchObject(known);
  // Null says the positions are loaded and none is held in this symbol; undefined would mean that
  // nobody knows.
  expect(result.current.exposureIn("6").position).toBeNull();

  stubBackend(() => ({ error: "True", message: "Try later" }));
  await act(() => result.current.reload());
  await waitFor(() => expect(result.current.problem).toBe("Try later"));
  expect(result.current).toMatchObject({ positions: [{ id: 1 }], openOrders: [{ id: 2 }] });
  // Both fields are undefined now, which `toEqual` treats like an empty object: old lists may be
  // shown, but prove nothing.
  expect(result.current.exposureIn("5")).toEqual({});
});

test("an order that has waited for weeks is known, and one that was filled is listed only in its own period", async () => {
  storeSession();
  const day = (ago: number) => lastDays(ago).start;
  const order = (status: number, ago: number) => ({ id: ago, status, date_created: `${day(ago)} 10:00:00` });
  // Each id is the order's age in days; status 0 reads as open.
  const pending = [order(0, 30), order(1, 8), order(1, 7), order(0, 0)];
  const since: Fields = {};
  stubBackend((operation, { start_date }) => {
    since[operation] = start_date;
    return { pending: pending.filter(({ date_created }) => date_created >= String(start_date)) };
  });
  const { result } = renderHook(() => useOrderLists(() => lastDays(7), true));
  await waitFor(() => expect(result.current.isFirst).toBe(false));
  expect(result.current.openOrders.map(({ id }) => id)).toEqual([30, 0]);
  // Order 30 stays because it is open, and order 7 because it falls on the first day of the
  // period. Order 8 was filled a day too early.
  expect(result.current.orders.map(({ id }) => id)).toEqual([30, 7, 0]);
  expect(since.load_trade).toBe(day(7));
});
