/*
 * Runs a real load against a stubbed backend together with `useSwitches`, to show how long a
 * confirmed press lasts. The press must change what the switches and exports report, but not the
 * loaded rows, and a reload must drop it.
 */
import { act, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { useLoad } from "@/core/api/useLoad";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { readAccounts, useSwitches, withConfirmedFlags } from "./switches";

afterEach(() => {
  emptyDevice();
  vi.unstubAllGlobals();
});

test("a press shows on its switch and in exports until the next load, and leaves the loaded rows alone", async () => {
  storeSession({ userType: "3" });
  stubBackend(() => ({
    error: "False",
    data: [
      { id: 1, status: 1 },
      { id: 2, status: "1" },
    ],
  }));
  const { result } = renderHook(() => {
    const load = useLoad("load_users", {}, { read: readAccounts });
    return { rows: load.data?.rows ?? [], reload: load.reload, switches: useSwitches(load, "next") };
  });
  await waitFor(() => expect(result.current.rows).toHaveLength(2));
  const { rows } = result.current;
  // `rows` stays the first load's array, while the switches are read afresh on each call. After
  // the reload, `[true, true]` therefore shows that the confirmed position is gone.
  const active = () => withConfirmedFlags(rows, result.current.switches).map(({ isActive }) => isActive);

  const [first] = rows;
  if (first) act(() => result.current.switches.confirm(first, "STATUS", false));
  expect(active()).toEqual([false, true]);
  expect(result.current.rows).toBe(rows);

  await act(result.current.reload);
  await waitFor(() => expect(active()).toEqual([true, true]));
});
