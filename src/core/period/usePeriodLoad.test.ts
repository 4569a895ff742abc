/*
 * Runs `usePeriodLoad` against a stubbed backend and checks which days it requests and which
 * period it reports for the data it holds. The stubs push each request's fields to the shared
 * `sent`, which gives the tests both the number of loads and their dates. Tests that depend on
 * today's date fix the clock first, before the hook renders and computes its initial period.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { ApiAnswer } from "../api/contract";
import { stubBackend } from "../api/testing";
import { pastSevenDays, week } from "../format/periods";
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
  // `push` returns the new length, so only the first request of a test succeeds, with 5, and later
  // ones fail. This relies on `sent` being emptied before each test.
  stubBackend((_, data) => (sent.push(data) === 1 ? { error: "False", message: 5 } : { error: "True" }));
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("figures outlive a failed load of another period, but not of another account", async () => {
  const { result, rerender } = renderHook((id) => usePeriodLoad("load_ledger", id, options), {
    initialProps: "8",
  });
  await waitFor(() => expect(result.current.data).toBe(5));
  act(() => result.current.show(APRIL));
  await waitFor(() => expect(result.current.failure).not.toBeNull());
  // The inputs already show April, while `loaded` and `other` still name March, the days that the
  // 5 belongs to.
  expect(result.current).toMatchObject({ data: 5, period: APRIL, loaded: MARCH, other: MARCH });
  rerender("9");
  expect(result.current).toMatchObject({ data: undefined, loaded: undefined, failure: null, isFirst: true });
  await waitFor(() => expect(result.current.failure).not.toBeNull());
  expect(result.current.data).toBeUndefined();
});

test("a list that stays open goes on with the days until other ones are chosen", async () => {
  // Only `Date` is faked: timers stay real, so that `waitFor` can go on polling.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2025-03-09T22:00+05:30") });
  stubBackend((_, data) => {
    sent.push(data);
    return { error: "False" };
  });
  const { result } = renderHook(() =>
    usePeriodLoad("load_ledger", "8", { ...options, initial: pastSevenDays }),
  );
  const requested = async (count: number) => {
    await waitFor(() => expect(result.current.isLoading).toBe(false));
    expect(sent).toHaveLength(count);
    const { start, end } = sent[count - 1] ?? {};
    expect(result.current).toMatchObject({
      period: { start, end },
      loaded: { start, end },
      other: undefined,
    });
    return `${start} ${end}`;
  };
  expect(await requested(1)).toBe("2025-03-03 2025-03-09");
  vi.setSystemTime(new Date("2025-03-10T08:00+05:30"));
  await act(() => result.current.reload());
  expect(await requested(2)).toBe("2025-03-04 2025-03-10");
  vi.setSystemTime(new Date("2025-03-11T08:00+05:30"));
  // The shown days, 4 to 10 March, are what `initial` gave last, so showing them again asks
  // `initial` anew and moves on to 5 to 11 March.
  act(() => result.current.show(result.current.period));
  expect(await requested(3)).toBe("2025-03-05 2025-03-11");

  // These days differ from the last initial period, 5 to 11 March, so they count as chosen and the
  // reload a day later keeps them.
  act(() => result.current.setPeriod({ start: "2025-03-05", end: "2025-03-10" }));
  expect(await requested(4)).toBe("2025-03-05 2025-03-10");
  vi.setSystemTime(new Date("2025-03-12T08:00+05:30"));
  await act(() => result.current.reload());
  expect(await requested(5)).toBe("2025-03-05 2025-03-10");
});

test("a week that runs on after today is not another period than the same days up to today", async () => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2025-03-12T12:00+05:30") });
  const { result } = renderHook(() =>
    usePeriodLoad("load_ledger", "8", { ...options, initial: week, loadOnEdit: false }),
  );
  await waitFor(() => expect(result.current.data).toBe(5));
  const otherThan = (end: string) => {
    act(() => result.current.setPeriod({ start: "2025-03-09", end }));
    return result.current.other;
  };
  // The week asked for is 9 to 15 March, but `loaded` is cut at today, the 12th. An end on the
  // 11th therefore differs from it, and one on the 12th does not.
  expect(otherThan("2025-03-11")).toEqual({ start: "2025-03-09", end: "2025-03-12" });
  expect(otherThan("2025-03-12")).toBeUndefined();
});

test("an edit loads once the year is complete", async () => {
  const { result } = renderHook(() => usePeriodLoad("load_ledger", "8", options));
  await waitFor(() => expect(result.current.data).toBe(5));
  // The first two starts sort before "2000" and only change the inputs; 2024 is the one edit that
  // sends a request.
  for (const start of ["0002-03-01", "0202-03-01", "2024-03-01"])
    act(() => result.current.setPeriod({ ...MARCH, start }));
  await waitFor(() => expect(result.current.failure).not.toBeNull());
  expect(sent.map(({ start }) => start)).toEqual(["2025-03-01", "2024-03-01"]);
});
