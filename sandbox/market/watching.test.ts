/*
 * Drives watchlists and index cards through a test broker, as logged-in accounts would. The broker
 * is started once and kept for the whole run, so whatever one test saves is still there for the
 * next. The last test also moves the clock far ahead and leaves it there, so a test added after it
 * would start with expired contracts.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { records } from "../../src/core/read.ts";
import { startTestBroker, type TestBroker } from "../testing.ts";
import { DAY } from "./calendar.ts";

let broker: TestBroker;
beforeAll(async () => {
  // Only `Date` is faked. Timers stay real, so that requests to the broker can still complete
  // while the test sets the day.
  vi.useFakeTimers({ toFake: ["Date"] });
  broker = await startTestBroker();
});
afterAll(() => {
  vi.useRealTimers();
  return broker.close();
});

test("a watchlist keeps what its owner added, removed and moved", async () => {
  const send = await broker.login("client");
  const list = async () => records((await send("watchlist", { type: "WATCHLIST" })).watchlist);
  const before = await list();
  const [found] = records((await send("search_watchlist", { search: "zinc" })).symbol);
  expect(await send("add_watchlist", { symbol: found, watchlist_id: "1" })).toMatchObject({ error: "False" });
  expect(await send("add_watchlist", { symbol: found })).toMatchObject({
    error: "True",
    message: expect.stringContaining("already"),
  });
  const added = await list();
  expect(added.map(({ symbol_id }) => symbol_id)).toEqual([
    ...before.map(({ symbol_id }) => symbol_id),
    found?.symbol_id,
  ]);

  // The delete goes by the id of the row, although the field is called `symbol_id`. With rows A,
  // B, C the list is saved as C, B, A, and removing A must leave C, B.
  await send("edit_watchlist", { watchlist: [...added].reverse() });
  await send("delete_watchlist", { symbol_id: added[0]?.id, symboltype: added[0]?.type });
  expect((await list()).map(({ id }) => id)).toEqual(
    added
      .slice(1)
      .map(({ id }) => id)
      .reverse(),
  );
});

test("an account sees the cards of its nearest upline that has any", async () => {
  const [master, near, far] = await Promise.all(
    ["master", "client", "tara"].map((name) => broker.login(name)),
  );
  const shown = async (send = near) =>
    records((await send?.("index"))?.index).map((card) => card.symbol_display);
  // No upline has chosen cards yet, so both clients see the same four. Once the master saves one
  // card, only the client below him changes.
  const fromAdmin = await shown();
  expect(fromAdmin).toHaveLength(4);
  const [silver] = records((await near?.("search_watchlist", { search: "silver" }))?.symbol);
  await master?.("index_symbols_set", { symbols: [{ slot: 1, symbol_id: silver?.symbol_id }] });
  expect(await shown()).toEqual(["SILVER"]);
  expect(await shown(far)).toEqual(fromAdmin);
  expect(await near?.("index_symbols_set", { symbols: [] })).toMatchObject({ error: "True" });
});

test("once contracts have expired, the cards are edited as they are shown, and can be saved", async () => {
  vi.setSystemTime(Date.now() + 100 * DAY);
  const send = await broker.login("admin");
  const contracts = (cards: Parameters<typeof records>[0]) =>
    records(cards).map(({ slot, symbol_id, expiry_date }) => ({ slot, symbol_id, expiry_date }));
  const { data } = await send("index_symbols_get");
  expect(contracts(data)).toEqual(contracts((await send("index")).index));
  const symbols = records(data).slice(0, 3);
  expect(await send("index_symbols_set", { symbols })).toMatchObject({ error: "False" });
  expect(records((await send("index")).index)).toHaveLength(3);
});
