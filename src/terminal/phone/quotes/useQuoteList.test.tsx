/*
 * Runs the quote list hook inside the terminal's test layout against a stubbed backend, and checks
 * what is shown, stored and sent. Each test first awaits openList, which fills the device storage,
 * renders the hook and waits for the first symbols. Changes then run inside act, so that the state
 * is settled before it is read.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { deviceStore } from "@/core/platform/storage";
import { type Fields, records } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { useTerminal } from "../../state/terminal";
import { TestLayout } from "../../state/testing";
import { useQuoteList } from "./useQuoteList";

// Unmounts the hook before the storage is emptied, so that no test starts with the symbols hidden
// by another.
afterEach(() => {
  cleanup();
  emptyDevice();
});

/** A watchlist, by default of the symbols 1 to 3 in the rows 11 to 13, of which row 12 cannot be deleted. */
async function openList(hidden: string[], rows = [1, 2, 3]) {
  // Has to be stored before the hook is rendered, which reads the hidden symbols from the device.
  storeSession({ userType: "4", zr4Hidden: JSON.stringify(hidden) });
  const saved: Fields[][] = [];
  const asked: string[] = [];
  // Row ids differ from symbol ids, so a mix-up of the two would show: symbol 2 is row 12.
  const watchlist = rows.map((symbol_id) => ({ id: symbol_id + 10, symbol_id }));
  // The watchlist in the answer never shrinks, so a removed symbol disappears only through the
  // hidden list.
  stubBackend((operation, fields) => {
    asked.push(operation);
    if (operation === "edit_watchlist") saved.push(records(fields.watchlist));
    const isRefused = operation === "delete_watchlist" && fields.symbol_id === 12;
    return isRefused
      ? { error: "True", message: "It has an open position." }
      : { error: "False", watchlist, live_symbol_mcx: [{ id: 1, symbol_id: 4 }] };
  });
  const { result } = renderHook(() => ({ ...useQuoteList(), notice: useTerminal().notice }), {
    wrapper: TestLayout,
  });
  const shown = () => result.current.quotes.map(({ id }) => id);
  // At least one symbol must be visible, or this wait fails.
  await waitFor(() => expect(shown()).not.toEqual([]));
  return { result, saved, asked, shown };
}

test("a new order is saved with the hidden rows too, each as it was received", async () => {
  const { result, saved, shown } = await openList(["2", "9"]);
  // Symbol 9 is in no list any more.
  expect(result.current.hiddenCount).toBe(1);
  // The full order 1, 2, 3 becomes 3, 1, 2, of which the hidden 2 is not shown.
  act(() => result.current.move("3", "1"));
  expect(shown()).toEqual(["3", "1"]);
  await waitFor(() =>
    expect(saved).toEqual([
      [
        { id: 13, symbol_id: 3 },
        { id: 11, symbol_id: 1 },
        { id: 12, symbol_id: 2 },
      ],
    ]),
  );
});

test("a symbol that could not be deleted stays, and is not counted as removed", async () => {
  const { result, shown } = await openList([]);
  await act(() => result.current.remove(["1", "2", "3"]));
  expect(result.current.notice).toEqual({
    ok: false,
    message: "2 symbol(s) removed. It has an open position.",
  });
  expect(shown()).toEqual(["2"]);
  expect(deviceStore.json("zr4Hidden")).toEqual(["1", "3"]);
});

test("a symbol that is only hidden on this device sends and reloads nothing", async () => {
  const { result, asked, shown } = await openList([], []);
  expect(shown()).toEqual(["4"]);
  // Forgets the requests of the first load, so that only those of the removal count.
  asked.length = 0;
  await act(() => result.current.remove(["4"]));
  expect([shown(), asked]).toEqual([[], []]);
  expect(result.current.notice).toEqual({ ok: true, message: "1 symbol(s) removed" });
});
