/*
 * Drives useOpeningQuestion through changes of a position and checks whether a sell of 100 units
 * gets a question. openTicket renders the hook with a reload whose promises queue up, so that a
 * test decides when each load ends. Its show passes a new position, and its trade emits the signal
 * on which the hook forgets the one it has seen.
 */
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, expect, test } from "vitest";
import { emit } from "@/core/signals";
import { sleep } from "@/core/sleep";
import type { Exposure, Order } from "../actions";
import { useOpeningQuestion } from "./useOpeningQuestion";

const held: Exposure["position"] = { id: 1, side: "buy", qty: 100 };
const sell = { side: "sell", amount: { units: 100 } } as Order;

afterEach(cleanup);

/** Opens a ticket on a position. Each of its reloads takes until the next call of `answer`. */
function openTicket() {
  const answers: (() => void)[] = [];
  const reload = () => new Promise<void>((resolve) => answers.push(resolve));
  const { result, rerender } = renderHook(
    (position: Exposure["position"]) => useOpeningQuestion("5", position, reload),
    { initialProps: held },
  );
  return {
    asks: () => result.current(sell) !== undefined,
    show: rerender,
    trade: () => act(() => emit("positions_changed")),
    answer: () => act(() => answers.shift()?.()),
    // Outlasts the 100 ms that the hook lets pass after a reload before it notes a position again.
    wait: () => act(() => sleep(150)),
  };
}

test("an order asks when the position that it would have closed has ended elsewhere", () => {
  const { asks, show } = openTicket();
  expect(asks()).toBe(false);
  show(null);
  expect(asks()).toBe(true);
});

test("nothing asks after own trades, however slowly their position loads", async () => {
  const { asks, show, trade, answer, wait } = openTicket();
  trade();
  await wait();
  trade();
  // The first trade's position arrives late, and is not what the second one left.
  await answer();
  await wait();
  show(null);
  expect(asks()).toBe(false);
  await answer();
  await wait();
  expect(asks()).toBe(false);

  // The hook has settled on null by now, so held counts as larger and is noted, and its end asks
  // again.
  show(held);
  show(null);
  expect(asks()).toBe(true);
});
