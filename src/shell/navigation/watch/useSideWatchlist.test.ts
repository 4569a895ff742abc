import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { keyOfRow, useSideWatchlist } from "./useSideWatchlist";

const row = (id: number, name: string) => ({ id, symbol_id: 900 + id, symbol_display: name, type: "mcx" });
const gold = row(1, "GOLD");
const zinc = row(2, "ZINC");
const tin = row(3, "TIN");

/** The backend's list, and the requests that wait for its answer. */
let kept: Fields[];
let waiting: { operation: string; data: Fields; answer: (fields?: Fields) => Promise<void> }[];

function logIn(invester = "0") {
  emptyDevice();
  storeSession({ invester });
}

beforeEach(() => {
  kept = [gold, zinc];
  waiting = [];
  logIn();
  stubBackend((operation, data) => {
    const watchlist = kept;
    return new Promise((resolve) =>
      waiting.push({
        operation,
        data,
        answer: (fields = {}) =>
          act(async () => {
            resolve({ error: "False", watchlist, ...fields });
            await new Promise((settled) => setTimeout(settled));
          }),
      }),
    );
  });
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

async function open() {
  const { result, rerender } = renderHook(useSideWatchlist, { initialProps: true });
  await waiting.shift()?.answer();
  return { watch: () => result.current, names: () => result.current.rows.map(nameOf), rerender };
}
const nameOf = (one: Fields) => one.symbol_display;

test("a list that was on its way when a row was removed does not bring it back", async () => {
  const { watch, names, rerender } = await open();
  rerender(false);
  rerender(true);
  act(() => watch().remove(gold));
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

test("an added symbol has no row id until the list has been loaded again", async () => {
  const { watch, names } = await open();
  const found = { ...tin, id: 1 };
  const adding = watch().add(found);
  await waiting.shift()?.answer();
  expect(await adding).toBe(true);
  expect(names()).toEqual(["GOLD", "ZINC", "TIN"]);
  expect(watch().rows.map(keyOfRow)).toEqual([1, 2, "new-903"]);
  act(() => watch().remove(watch().rows[2] as never));
  expect(waiting.map(({ operation }) => operation)).toEqual(["watchlist"]);
  await waiting.shift()?.answer({ watchlist: [gold, zinc, tin] });
  expect(watch().rows.map(keyOfRow)).toEqual([1, 2, 3]);
});

test("a view-only login reorders its list but removes nothing", async () => {
  logIn("1");
  const { watch, names } = await open();
  act(() => watch().remove(gold));
  act(() => watch().move(2, 1));
  expect(names()).toEqual(["ZINC", "GOLD"]);
  await waitFor(() => expect(waiting).toHaveLength(1));
  expect(waiting[0]).toMatchObject({ operation: "edit_watchlist", data: { watchlist: [zinc, gold] } });
});
