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

test("a refused reload keeps the lists and says so", async () => {
  storeSession();
  stubBackend(() => ({
    standing: [{ id: 1 }],
    pending: [
      { id: 2, status: 0 },
      { id: 3, status: 1 },
    ],
  }));
  const { result } = renderHook(() => useClientOrders(true));
  await waitFor(() => expect(result.current.isFirst).toBe(false));

  stubBackend(() => ({ error: "True", message: "Try later" }));
  await act(() => result.current.reload());
  await waitFor(() => expect(result.current.problem).toBe("Try later"));
  expect(result.current).toMatchObject({ positions: [{ id: 1 }], openOrders: [{ id: 2 }] });
});
