/*
 * Runs the watchlist hook against a small backend kept in variables: one holds the list, one
 * collects the requests and one is the response to every change. Each test starts with three rows
 * and an account that may edit, opens the hook and then changes the list or the response. The
 * checks compare the rows shown at once, the requests sent and the rows after the backend has
 * answered.
 */
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { type Fields, records } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { readInstrument } from "@/core/symbols/instruments";
import { shownToasts } from "@/core/toast";
import { useWatchlist } from "./useWatchlist";

const gold = { id: 1, symbol_id: 901, symbol: "GOLD31DEC", symbol_display: "GOLD", type: "mcx" };
const nickel = { id: 2, symbol_id: 902, symbol: "NICKEL31DEC", symbol_display: "NICKEL", type: "mcx" };
const zinc = { id: 3, symbol_id: 903, symbol: "ZINC31DEC", symbol_display: "ZINC", type: "mcx" };
const tin = { id: 1, symbol_id: 904, symbol: "TIN31DEC", symbol_display: "TIN", type: "mcx" };

/**
 * Builds a row with its own id on top of the instrument's fields, as the hook's callers pass it.
 */
const rowOf = (record: typeof gold) => ({ ...readInstrument(record), id: record.id });

/** The backend's watchlist; a test may replace it. */
let listed: Fields[];
/**
 * Holds changes only; loading the watchlist is answered before anything is recorded.
 */
let sent: [operation: string, data: Fields][];
/** The response to every change. Without an error the list follows. */
let answer: Fields;

/**
 * An edit brings the whole new list with it. A deletion names the row by its own id, although the
 * field is called symbol_id. Other operations, adding included, leave the list as it is.
 */
const changed = (operation: string, data: Fields): Fields[] => {
  if (operation === "edit_watchlist") return records(data.watchlist);
  return operation === "delete_watchlist" ? listed.filter(({ id }) => id !== data.symbol_id) : listed;
};

function logIn(invester: string) {
  emptyDevice();
  storeSession({ invester });
}

beforeEach(() => {
  listed = [gold, nickel, zinc];
  sent = [];
  answer = { error: "False" };
  logIn("0");
  stubBackend((operation, data) => {
    // Asked for without its type, it is another list.
    if (operation === "watchlist")
      return { error: "False", watchlist: data.type === "WATCHLIST" ? listed : [] };
    sent.push([operation, data]);
    // A refused change leaves the list alone, so a later load returns the rows from before.
    if (answer.error === "False") listed = changed(operation, data);
    return answer;
  });
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Waits for the three starting rows, so a test that wants a different list has to replace it after
 * this call. The names are a function because the hook's result is replaced on each render.
 */
async function open() {
  const { result } = renderHook(useWatchlist);
  await waitFor(() => expect(result.current.rows).toHaveLength(3));
  return { list: result, names: () => result.current.rows.map((row) => row.name) };
}

const lastToast = () => shownToasts.getState()[0]?.message;

test("a row is removed optimistically by its own id, and restored on a refusal", async () => {
  const { list, names } = await open();
  // Set after loading, so that only the removal is refused.
  answer = { error: "True", message: "Market closed." };
  act(() => list.current.remove(list.current.rows[1] as never));
  // Checked before the refusal has arrived: the row has to vanish without waiting for the backend.
  expect(names()).toEqual(["GOLD", "ZINC"]);
  await waitFor(() => expect(names()).toEqual(["GOLD", "NICKEL", "ZINC"]));
  expect(sent).toMatchObject([["delete_watchlist", { symbol_id: 2, symboltype: "mcx" }]]);
  expect(lastToast()).toBe("Market closed.");
});

test("changes made in a row are saved one after the other, each with the whole list", async () => {
  const { list, names } = await open();
  // All three calls run before the next render, so each must build on the one before. From gold,
  // nickel, zinc, moving 3 to the place of 1 gives zinc, gold, nickel; removing gold leaves zinc,
  // nickel; moving 2 to the place of 3 gives nickel, zinc.
  act(() => {
    list.current.move(3, 1);
    list.current.remove(rowOf(gold));
    list.current.move(2, 3);
  });
  expect(names()).toEqual(["NICKEL", "ZINC"]);
  await waitFor(() => expect(sent).toHaveLength(3));
  expect(sent).toMatchObject([
    ["edit_watchlist", { watchlist: [zinc, gold, nickel] }],
    ["delete_watchlist", { symbol_id: 1 }],
    ["edit_watchlist", { watchlist: [nickel, zinc] }],
  ]);
});

test("reloads when the window becomes visible again", async () => {
  const { names } = await open();
  // Changes the backend's list behind the hook's back; only a new load can reveal it.
  listed = [zinc];
  act(() => void document.dispatchEvent(new Event("visibilitychange")));
  await waitFor(() => expect(names()).toEqual(["ZINC"]));
});

test("a view-only login can add symbols, but neither move nor remove them", async () => {
  logIn("1");
  const { list, names } = await open();
  await act(async () => {
    list.current.move(3, 1);
    list.current.remove(rowOf(gold));
    await list.current.add(rowOf(tin));
  });
  expect(names()).toEqual(["GOLD", "NICKEL", "ZINC"]);
  // The comparison covers the array's length too, so a request from the move or the removal would
  // fail it.
  expect(sent).toMatchObject([["add_watchlist", { symbol: tin, watchlist_id: "1" }]]);
});

// A duplicate counts as added whatever the case of the message and whichever field carries it. The
// last case guards against matching too loosely: "does not exist" also contains "exist" but is a
// refusal.
test.each<[string, Fields, boolean]>([
  ["accepted", { error: "False" }, true],
  ["a duplicate", { error: "True", message: "Symbol ALREADY exists" }, true],
  ["a duplicate, reported in `msg`", { error: "True", msg: "It exists." }, true],
  ["refused", { error: "True", message: "Not allowed." }, false],
  ["gone", { error: "True", message: "This symbol does not exist." }, false],
])("a symbol that is %s", async (_, given, isAdded) => {
  const { list } = await open();
  // Its row in the symbol lists has the number of another symbol's row in the watchlist.
  expect(list.current.has(rowOf(tin))).toBe(false);
  answer = given;
  await act(() => list.current.add(rowOf(tin)));
  expect(list.current.has(rowOf(tin))).toBe(isAdded);
  if (!isAdded) expect(lastToast()).toBe(given.message);
});
