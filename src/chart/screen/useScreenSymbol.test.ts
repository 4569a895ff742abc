/*
 * Tests of useScreenSymbol against a stubbed backend: how a bare stored or handed-over symbol is
 * completed, how an expired contract gives way to the next, and how window.symboldata is taken
 * over. Symbol lists, chart symbol, device storage and cached loads are shared between tests, so
 * they are reset around each one.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loads } from "@/core/api/cache";
import { stubBackend } from "@/core/api/testing";
import { deviceStore } from "@/core/platform/storage";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { sleep } from "@/core/sleep";
import { readInstrument } from "@/core/symbols/instruments";
import { chartSymbol, setChartSymbol, setSymbol } from "@/core/symbols/symbols";
import { useScreenSymbol } from "./useScreenSymbol";

const GOLD = { symbol_id: 5, symbol: "GOLD", type: "mcx", lot_size: 100 };
/**
 * Its id differs from its symbol_id, as a watchlist row has both; the hook has to match on
 * symbol_id.
 */
const WATCHED = { id: 31, symbol_id: 6, symbol: "SILVER", type: "mcx", lot_size: 30 };

beforeEach(() => {
  emptyDevice();
  storeSession();
  setSymbol({});
  // The second argument replaces the state instead of merging, else the symbol of the test before
  // would stay.
  chartSymbol.setState({}, true);
  stubBackend(() => ({ error: "False", watchlist: [WATCHED] }));
});
afterEach(() => {
  // Unmounting comes first and stops the hook's polling before window.symboldata is restored.
  cleanup();
  loads.clear();
  vi.unstubAllGlobals();
});

test("a stored symbol has no made-up segment, and is completed when the lists arrive", () => {
  deviceStore.set("active_chart_symbol_id", "5");
  deviceStore.set("active_chart_symbol_name", "GOLD");
  const { result } = renderHook(useScreenSymbol);
  // Nothing is known of the symbol but its id and name, so the type stays empty until a list
  // supplies it.
  expect(result.current).toMatchObject({ symbolId: "5", name: "GOLD", type: "" });
  act(() => setSymbol({ live_symbol_mcx: [GOLD] }));
  expect(result.current).toMatchObject({ type: "mcx", lotSize: 100 });
});

test("a symbol that the lists lack is completed from the watchlist", async () => {
  setChartSymbol(readInstrument({ symbol_id: 6, type: "", lot_size: undefined }));
  const { result } = renderHook(useScreenSymbol);
  await waitFor(() => expect(result.current).toMatchObject({ name: "SILVER", type: "mcx", lotSize: 30 }));
});

test.each(["stored", "handed over"])(
  "for an expired contract that was %s comes the watched one of its name",
  async (from) => {
    stubBackend(() => ({
      error: "False",
      watchlist: [
        { ...WATCHED, symbol_id: 7, symbol: "GOLD", type: "nse_cash" },
        { ...WATCHED, symbol_id: 8, symbol: "GOLD", expiry_date: "2999-03-31" },
      ],
    }));
    // The stored case gives just an id and a name, the other a whole record with its expiry date.
    if (from === "stored") deviceStore.set("active_chart_symbol_id", "5");
    else setChartSymbol(readInstrument({ ...GOLD, expiry_date: "2026-02-28" }));
    deviceStore.set("active_chart_symbol_name", "GOLD");
    const { result } = renderHook(useScreenSymbol);
    await waitFor(() => expect(loads.isFetching()).toBe(0));
    // The watchlist is in, but the next contract is in no symbol list yet, so the chart must stay
    // on 5.
    expect(result.current?.symbolId).toBe("5");
    // Contract 8 is now listed and 5 is not, which is the sign that 5 has expired. The watched
    // share of the same name, 7, must not be picked.
    act(() => setSymbol({ live_symbol_mcx: [{ ...GOLD, symbol_id: 8 }] }));
    await waitFor(() => expect(result.current).toMatchObject({ symbolId: "8", expiry: "2999-03-31" }));
    expect(deviceStore.get("active_chart_symbol_id")).toBe("8");
  },
);

test("an open chart follows the window's hand-off once and stores it", async () => {
  const { result } = renderHook(useScreenSymbol);
  expect(result.current).toBeUndefined();
  const handed = { id: 9, name: "COPPER" };
  vi.stubGlobal("symboldata", handed);
  await waitFor(() => expect(deviceStore.get("active_chart_symbol_id")).toBe("9"));
  const charted = result.current;
  expect(charted).toMatchObject({ symbolId: "9", name: "COPPER" });
  // Longer than the 600 ms between two polls, so the same record has been met again by now and
  // must not have made a new symbol.
  await act(() => sleep(700));
  expect(result.current).toBe(charted);
  expect(window.symboldata).toBe(handed);
});
