import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { loads } from "@/core/api/cache";
import { stubBackend } from "@/core/api/testing";
import { storeSession } from "@/core/session/testing";
import { useClientOrders } from "./useOrderLists";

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
  expect(result.current.exposureIn("6").position).toBeNull();

  stubBackend(() => ({ error: "True", message: "Try later" }));
  await act(() => result.current.reload());
  await waitFor(() => expect(result.current.problem).toBe("Try later"));
  expect(result.current).toMatchObject({ positions: [{ id: 1 }], openOrders: [{ id: 2 }] });
  expect(result.current.exposureIn("5")).toEqual({});
});
