import { act, renderHook, waitFor } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import type { ApiAnswer } from "./client";
import { useLoad } from "./useLoad";

test("loads again at every call; calls during a request share the one that follows it", async () => {
  let asked = 0;
  vi.stubGlobal("fetch", async () => new Response(JSON.stringify({ error: "False", count: ++asked })));
  const read = ({ count }: ApiAnswer) => count;
  const { result } = renderHook(() => useLoad("watchlist", {}, { read }));
  await waitFor(() => expect(result.current.data).toBe(1));
  for (const count of [2, 3]) {
    await act(() => result.current.reload());
    await waitFor(() => expect(result.current.data).toBe(count));
  }
  await act(() => Promise.all([1, 2, 3].map(() => result.current.reload())));
  await waitFor(() => expect(result.current.data).toBe(4));
  expect(asked).toBe(4);
  vi.unstubAllGlobals();
});
