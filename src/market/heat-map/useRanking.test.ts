import { renderHook } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { useQuotesOf } from "./useRanking";

const { stop, watchQuote } = vi.hoisted(() => {
  const stop = vi.fn();
  return { stop, watchQuote: vi.fn((id: number) => () => stop(id)) };
});
vi.mock("@/core/channel/quotes", () => ({ watchQuote, lastQuote: () => undefined }));

test("asks only for what came into the list and leaves only what went out of it", () => {
  const { rerender, unmount } = renderHook(({ ids }) => useQuotesOf(ids, () => {}), {
    initialProps: { ids: [1, 2, 3] },
  });
  const asked = () => watchQuote.mock.calls.splice(0).map(([id]) => id);
  const left = () => stop.mock.calls.splice(0).map(([id]) => id);
  expect([asked(), left()]).toEqual([[1, 2, 3], []]);
  rerender({ ids: [3, 2, 4] });
  expect([asked(), left()]).toEqual([[4], [1]]);
  rerender({ ids: [] });
  expect([asked(), left()]).toEqual([[], [2, 3, 4]]);
  rerender({ ids: [2] });
  unmount();
  expect([asked(), left()]).toEqual([[2], [2]]);
});
