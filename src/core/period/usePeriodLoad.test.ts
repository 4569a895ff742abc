import { act, renderHook } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { deviceStore } from "../platform/storage";
import { emit } from "../signals";
import { usePeriodLoad } from "./usePeriodLoad";

test("a window that stays open goes on to the next week, but keeps a period that was chosen", async () => {
  for (const [key, value] of Object.entries({ id: "7", token: "t", IsLoggedIn: "1" }))
    deviceStore.set(key, value);
  emit("auth_state_changed");
  const asked: string[] = [];
  vi.stubGlobal("fetch", async (_: string, { body }: { body: string }) => {
    const { start_date, end_date } = JSON.parse(body).data;
    asked.push(`${start_date} ${end_date}`);
    return new Response(JSON.stringify({ error: "False" }));
  });
  vi.useFakeTimers();
  const comeBack = async (day: string) => {
    vi.setSystemTime(`${day}T12:00:00`);
    document.dispatchEvent(new Event("visibilitychange"));
    await act(() => vi.advanceTimersByTimeAsync(1000));
    return asked.at(-1);
  };

  vi.setSystemTime("2026-12-26T12:00:00");
  const { result } = renderHook(() => usePeriodLoad("load_pending", 7, { read: () => true }));
  expect(await comeBack("2026-12-26")).toBe("2026-12-20 2026-12-26");
  expect(await comeBack("2026-12-27")).toBe("2026-12-27 2027-01-02");
  act(() => result.current.show({ start: "2026-12-01", end: "2026-12-31" }));
  expect(await comeBack("2027-01-03")).toBe("2026-12-01 2026-12-31");
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
