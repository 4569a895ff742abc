import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { ApiAnswer } from "../api/contract";
import { stubBackend } from "../api/testing";
import type { Fields } from "../read";
import { storeSession } from "../session/testing";
import { usePeriodLoad } from "./usePeriodLoad";

const MARCH = { start: "2025-03-01", end: "2025-03-31" };
const APRIL = { start: "2025-04-01", end: "2025-04-30" };
const options = {
  read: ({ message }: ApiAnswer) => message,
  initial: () => MARCH,
  dateFields: ["start", "end"],
  loadOnEdit: true,
} as const;

const sent: Fields[] = [];

beforeEach(() => {
  storeSession();
  sent.length = 0;
  stubBackend((_, data) => (sent.push(data) === 1 ? { error: "False", message: 5 } : { error: "True" }));
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

test("figures outlive a failed load of another period, but not of another account", async () => {
  const { result, rerender } = renderHook((id) => usePeriodLoad("load_ledger", id, options), {
    initialProps: "8",
  });
  await waitFor(() => expect(result.current.data).toBe(5));
  act(() => result.current.show(APRIL));
  await waitFor(() => expect(result.current.failure).not.toBeNull());
  expect(result.current).toMatchObject({ data: 5, period: APRIL, loaded: MARCH, other: MARCH });
  rerender("9");
  expect(result.current).toMatchObject({ data: undefined, loaded: undefined, failure: null, isFirst: true });
  await waitFor(() => expect(result.current.failure).not.toBeNull());
  expect(result.current.data).toBeUndefined();
});

test("an edit loads once the year is complete", async () => {
  const { result } = renderHook(() => usePeriodLoad("load_ledger", "8", options));
  await waitFor(() => expect(result.current.data).toBe(5));
  for (const start of ["0002-03-01", "0202-03-01", "2024-03-01"])
    act(() => result.current.setPeriod({ ...MARCH, start }));
  await waitFor(() => expect(result.current.failure).not.toBeNull());
  expect(sent.map(({ start }) => start)).toEqual(["2025-03-01", "2024-03-01"]);
});
