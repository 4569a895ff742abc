/*
 * Tests the data hook behind the terminal's layouts against a stubbed backend, along with the sums
 * of terminalAccount. Most tests render the hook, wait for its first load, then change the period
 * or the clock and check what was loaded again. The stubs give one answer to all operations, so
 * each loader picks the fields it needs from it.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { loads } from "@/core/api/cache";
import { stubBackend } from "@/core/api/testing";
import { lastDays } from "@/core/format/periods";
import type { Fields } from "@/core/read";
import { storeSession } from "@/core/session/testing";
import { terminalAccount, useTerminalData } from "./useTerminalData";

// Restores the real clock too; a test that ran after the overnight one would otherwise start a day
// ahead.
afterEach(() => {
  cleanup();
  loads.clear();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

// Both segments list 50 symbols but only nse is open, so the market is its first 40 and ends with
// id 40.
test("an admin with an empty watchlist gets the first symbols of the open segments", async () => {
  storeSession({ userType: "1" });
  const symbols = Array.from({ length: 50 }, (_, i) => ({ symbol_id: i + 1 }));
  const sent: Record<string, Fields> = {};
  stubBackend((operation, fields) => {
    sent[operation] = fields;
    return {
      error: "False",
      userdata: { nse: 1, mcx: 0 },
      live_symbol_nse: symbols,
      live_symbol_mcx: symbols,
    };
  });
  const { result } = renderHook(useTerminalData);
  await waitFor(() => expect(result.current.market).toHaveLength(40));
  expect(result.current.market.at(-1)).toMatchObject({ id: "40", group: "NSE Future", isWatched: false });
  expect(sent.load_trade).toMatchObject({ master: "1", user: "0", broker: "0" });
});

// Equity is 1000 - 100 = 900. With a margin of 400, 500 stays free and the level is 900 / 400 =
// 225 %. With no margin the level is 0, not a division by zero.
test.each([
  [400, { equity: 900, free: 500, level: 225 }],
  [0, { equity: 900, free: 900, level: 0 }],
])("the account's figures with a margin of %d", (margin, figures) => {
  expect(terminalAccount({ deposit: 1000, margin, credit: 0, booked: 0, sharing: 0 }, -100)).toMatchObject(
    figures,
  );
});

test("a new period reloads the positions, the waiting orders and the funds too", async () => {
  storeSession();
  // Serves as both the deposit and the row id, so one number shows which load each figure and list
  // came from.
  let balance = 100;
  stubBackend(() => {
    const rows = [{ id: balance, status: 0 }];
    return { error: "False", deposit_current: balance, standing: rows, pending: rows };
  });
  const { result } = renderHook(useTerminalData);
  await waitFor(() => expect(result.current.funds?.deposit).toBe(100));

  balance = 200;
  act(() => result.current.setRange(() => ({ key: "today", ...lastDays(0) })));
  await waitFor(() =>
    expect(result.current).toMatchObject({
      funds: { deposit: 200 },
      positions: [{ id: 200 }],
      openOrders: [{ id: 200 }],
    }),
  );
});

test("in a window that stays open overnight, the period goes on to the new day", async () => {
  storeSession();
  stubBackend(() => ({ error: "False" }));
  const { result } = renderHook(useTerminalData);
  act(() => result.current.setRange(() => ({ key: "today", ...lastDays(0) })));
  // Only Date is replaced, one day ahead; real timers keep running, so the reload can finish. The
  // lastDays(0) expected below is computed after the jump and means the new day.
  vi.useFakeTimers({ toFake: ["Date"], now: Date.now() + 86_400_000 });
  await act(result.current.reload);
  expect(result.current.range).toEqual({ key: "today", ...lastDays(0) });
});
