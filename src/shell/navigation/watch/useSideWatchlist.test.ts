/*
 * Runs the side panel's hook against a backend that holds back each answer until the test gives
 * it, to check what happens when loads, removals and moves overlap. Requests queue in `waiting` in
 * the order they were sent, and `kept` is the list that the backend reports. `open` mounts the
 * hook and answers its first load; after that a test takes requests by their place in the queue,
 * so the order of its steps matters.
 */
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { SymbolFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { readInstrument } from "@/core/symbols/instruments";
import { shownToasts } from "@/core/toast";
import { type WatchlistItem, watch } from "@/market";
import { useSideWatchlist } from "./useSideWatchlist";

const row = (id: number, name: string) => ({ id, symbol_id: 900 + id, symbol_display: name, type: "mcx" });
/**
 * Builds the item that `remove` and `watch` take from a backend record, adding the row's id to
 * what `readInstrument` returns.
 */
const rowOf = (record: ReturnType<typeof row>) => ({ ...readInstrument(record), id: record.id });
const gold = row(1, "GOLD");
const zinc = row(2, "ZINC");
const tin = row(3, "TIN");
const lead = row(4, "LEAD");

/** The backend's list, and the requests that wait for its answer. */
let kept: SymbolFields[];
let waiting: { operation: string; data: Fields; answer: (fields?: Fields) => Promise<void> }[];

function logIn(invester = "0") {
  emptyDevice();
  storeSession({ invester });
}

beforeEach(() => {
  vi.useFakeTimers();
  kept = [gold, zinc];
  waiting = [];
  logIn();
  stubBackend((operation, data) => {
    // Taken when the request is sent, not when it is answered. Setting `kept` later does not
    // change what waiting requests will report.
    const watchlist = kept;
    return new Promise((resolve) =>
      waiting.push({
        operation,
        data,
        // Fields given here override the defaults, such as `error: "True"` for a refusal.
        answer: (fields = {}) =>
          act(async () => {
            resolve({ error: "False", watchlist, ...fields });
            // Lets the work that follows an answer run before the test goes on, such as sending
            // the next request. Without it, the fake timers would stand still.
            await vi.advanceTimersByTimeAsync(10);
          }),
      }),
    );
  });
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The first load is taken off the queue as it is answered, so the next request in it comes from
 * the test's own steps.
 */
async function open() {
  const { result, rerender } = renderHook(useSideWatchlist, { initialProps: true });
  await waiting.shift()?.answer();
  return { watch: () => result.current, names: () => result.current.rows.map(nameOf), rerender };
}
const nameOf = ({ name }: WatchlistItem) => name;

test("a load that started before a removal does not bring the row back", async () => {
  const { watch, names, rerender } = await open();
  // Closing and reopening the panel sends a new load, here ahead of the removal.
  rerender(false);
  rerender(true);
  await act(async () => watch().remove(rowOf(gold)));
  // Empties the queue and takes both requests in the order they were sent. The load still reports
  // GOLD, and the hook has to leave it out while the removal is pending.
  const [load, removal] = waiting.splice(0);
  expect(removal?.data).toMatchObject({ symbol_id: 1, symboltype: "mcx" });
  await load?.answer();
  expect(names()).toEqual(["ZINC"]);
  expect(watch().isSaving).toBe(true);
  kept = [zinc];
  await removal?.answer();
  expect(watch().isSaving).toBe(false);
  await waiting.shift()?.answer();
  expect(names()).toEqual(["ZINC"]);
});

test("what another device changes shows while a change is being saved", async () => {
  const { watch, names, rerender } = await open();
  await act(async () => watch().remove(rowOf(gold)));
  rerender(false);
  rerender(true);
  // Index 0 is the removal, still without an answer, and index 1 is the reload. LEAD and TIN show
  // at once, while GOLD stays hidden although the backend still lists it.
  await waiting[1]?.answer({ watchlist: [lead, gold, tin] });
  expect(names()).toEqual(["LEAD", "TIN"]);
});

test("a removed symbol does not come back when the next load is lost", async () => {
  const { watch, names } = await open();
  await act(async () => watch().remove(rowOf(gold)));
  await waiting.shift()?.answer();
  // The first answer is for the removal, this one for the load that follows it.
  await waiting.shift()?.answer({ error: "True" });
  expect(names()).toEqual(["ZINC"]);
});

test("a removal that waits for the last one is not sent for the account that is logged in next", async () => {
  const { watch } = await open();
  // Only the first removal is sent; the second waits for its answer. The session changes in
  // between, so that answer must not release the second one.
  await act(async () => {
    watch().remove(rowOf(gold));
    watch().remove(rowOf(zinc));
  });
  act(() => storeSession({ id: "8", token: "other" }));
  await waiting.shift()?.answer();
  expect(waiting.map(({ operation }) => operation)).not.toContain("delete_watchlist");
});

test("an added symbol comes with the next load, which follows at once", async () => {
  const { names } = await open();
  // This is the imported `watch`, not the hook's result. Its promise settles only after the answer
  // below, so awaiting it here would hang the test.
  const adding = watch(rowOf(tin));
  await waiting.shift()?.answer();
  expect(await adding).toBe(true);
  await waiting.shift()?.answer({ watchlist: [gold, zinc, tin] });
  expect(names()).toEqual(["GOLD", "ZINC", "TIN"]);
});

// Each case gives the list that the backend reports after the move, and the order that is then
// saved. TIN goes first in all three: an added LEAD keeps its place at the end, and a GOLD removed
// elsewhere is not put back.
test.each([
  ["added", [gold, zinc, tin, lead], [tin, gold, zinc, lead]],
  ["removed", [zinc, tin], [tin, zinc]],
  ["moved", [tin, gold, zinc], [tin, gold, zinc]],
])(
  "a view-only login moves a row but removes none, also when another device has %s one",
  async (_, now, saved) => {
    logIn("1");
    kept = [gold, zinc, tin];
    const { watch, names } = await open();
    act(() => watch().remove(rowOf(gold)));
    await act(async () => watch().move(3, 1));
    expect(names()).toEqual(["TIN", "GOLD", "ZINC"]);
    // A move first fetches the current list, and the edit is sent after this answer. The removal
    // tried before it sent no request, or that would be first in the queue.
    await waiting.shift()?.answer({ watchlist: now });
    expect(waiting).toMatchObject([{ operation: "edit_watchlist", data: { watchlist: saved } }]);
  },
);

test("a refused removal is toasted, and the row comes back", async () => {
  const { watch, names } = await open();
  await act(async () => watch().remove(rowOf(gold)));
  expect(names()).toEqual(["ZINC"]);
  // The row is gone before the backend answers. After the refusal, the next load brings it back.
  await waiting.shift()?.answer({ error: "True" });
  expect(shownToasts.getState()[0]).toMatchObject({
    message: "Failed to delete symbol",
    detail: "Remove GOLD from your watchlist",
  });
  await waiting.shift()?.answer();
  expect(names()).toEqual(["GOLD", "ZINC"]);
});

test("a refused load keeps the rows and shows no toast", async () => {
  const { names, rerender } = await open();
  rerender(false);
  rerender(true);
  await waiting.shift()?.answer({ error: "True", message: "Not now." });
  expect(names()).toEqual(["GOLD", "ZINC"]);
  expect(shownToasts.getState().map(({ message }) => message)).not.toContain("Not now.");
});
