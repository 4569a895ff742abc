/*
 * Renders the notice against a stubbed backend and reads from the alert which orders it names. The
 * stub answers from `standing` and `pending`; `change` replaces them, emits the two signals that
 * make the component load again, and moves the fake clock. Most waits are measured against the
 * component's 3000 ms delay before it decides which orders have stayed.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { whileBusy } from "@/core/api/busy";
import { stubBackend } from "@/core/api/testing";
import { accountOf, endSession } from "@/core/session/session";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { emit } from "@/core/signals";
import { squareOff } from "./actions";
import { StayingOrders } from "./StayingOrders";
import { waitingOrdersNote } from "./waiting-orders";

const [BUY, SELL] = [0, 1];
const GOLD = { symbol_id: 1, symbol: "GOLD" };
const SILVER = { symbol_id: 2, symbol: "SILVER" };
const COPPER = { symbol_id: 4, symbol: "COPPER", buy_sell: BUY };
/**
 * A sell order would close a buy, so this one and `TARGET` belong to the position stored as "1
 * buy", and `SILVERS` to "2 sell".
 */
const LOSS = { ...GOLD, id: 1, buy_sell: SELL, limit_sl: 1, qty: 1, price: 70 };
const TARGET = { ...GOLD, id: 2, buy_sell: SELL, limit_sl: 0, qty: 1, price: 90 };
const SILVERS = { ...SILVER, id: 3, buy_sell: BUY, limit_sl: 0, qty: 1, price: 50 };

let standing: object[];
let pending: object[] | undefined;
let asked: string[];

beforeEach(() => {
  asked = [];
  vi.useFakeTimers();
  storeSession();
  // Without a `qty` the stored size is 0, which the component takes as unknown: an order of any
  // size then counts as an exit while the position is open.
  standing = [{ ...GOLD, buy_sell: BUY }];
  pending = [LOSS, TARGET, SILVERS];
  stubBackend((operation) => {
    asked.push(operation);
    if (operation === "profit_loss_net") return { error: "False", standing };
    // An undefined `pending` makes the load fail, which differs from an empty list.
    return pending ? { error: "False", pending } : { error: "True" };
  });
});
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const pass = (time: number) => act(() => vi.advanceTimersByTimeAsync(time));
/** Which orders the notice names. */
const named = () =>
  [...(screen.queryByRole("alert")?.textContent ?? "").matchAll(/(LIMIT|STOP LOSS) (\w+)/g)].map(
    ([order]) => order,
  );

async function open() {
  render(<StayingOrders />);
  await pass(1000);
}

/** The lists after something has changed them. */
async function change(next: { standing?: object[]; pending?: object[] | undefined }, wait = 4000) {
  if (next.standing) standing = next.standing;
  // Tests for the key, not the value, since an explicit undefined asks for a failing load.
  if ("pending" in next) pending = next.pending;
  emit("positions_changed");
  emit("pending_changed");
  await pass(wait);
}

test("orders that would have closed an ended position are named until they are gone", async () => {
  await open();
  // While everything stays open, nothing is asked for.
  await change({ standing: [{ ...GOLD, buy_sell: BUY }, COPPER] });
  expect(asked).not.toContain("load_pending");
  expect(localStorage.getItem("staying_orders")).toContain('{"1 buy":0,"4 buy":0}');
  // After 2000 ms the delay is still running; the next 2000 ms take it past 3000.
  await change({ standing: [COPPER] }, 2000);
  expect(named()).toEqual([]);
  await pass(2000);
  expect(named()).toEqual(["STOP LOSS GOLD", "LIMIT GOLD"]);

  // The stop loss has filled: the target would enlarge the new position. An order that is placed now is not an exit.
  const entry = { ...TARGET, id: 4, price: 95 };
  await change({ standing: [{ ...GOLD, buy_sell: SELL }], pending: [TARGET, SILVERS, entry] });
  // `entry` stays unnamed because settling has replaced "1 buy" in storage with the ids of the
  // orders that stayed, 1 and 2. Its own id 4 is not among them.
  expect(named()).toEqual(["LIMIT GOLD"]);
  // A position that needs it as its exit.
  await change({ standing: [{ ...GOLD, buy_sell: BUY }] });
  expect(named()).toEqual([]);
  await change({ standing: [{ ...SILVER, buy_sell: SELL }], pending: [TARGET, SILVERS] }, 500);
  // It ends before the notice of the other has come.
  await change({ standing: [] });
  // Silver was stored as soon as it was seen, within those 500 ms. The second change restarts the
  // delay, so both endings are settled together.
  expect(named()).toEqual(["LIMIT GOLD", "LIMIT SILVER"]);
  await change({ pending: [SILVERS] }, 100);
  // 100 ms are enough here: a named order that leaves the list drops out without another delay.
  expect(named()).toEqual(["LIMIT SILVER"]);
  fireEvent.click(screen.getByRole("alert"));
  await change({}, 10_000);
  expect(named()).toEqual([]);
});

test("after a partial closing, an order that is larger than the rest is named with what is left", async () => {
  const held = (qty: number) => ({ standing: [{ ...GOLD, buy_sell: BUY, qty }] });
  const stop = { ...LOSS, qty: 2 };
  // The names alone, as earlier releases stored them.
  localStorage.setItem("staying_orders", JSON.stringify({ [accountOf()]: ["1 buy"] }));
  // The parentheses make this an assignment to the outer `standing`; a bare brace would open a
  // block.
  ({ standing } = held(2));
  pending = [stop, TARGET];
  await open();
  await change(held(3));
  expect(asked).not.toContain("load_pending");
  await change(held(1));
  // The size fell from 3 to 1. The stop of 2 exceeds that and is named, while the target of 1
  // still fits and is not.
  expect(named()).toEqual(["STOP LOSS GOLD"]);
  expect(screen.getByRole("alert").textContent).toContain("(2 at 70, only 1 held).");
  await change(held(2));
  expect(named()).toEqual([]);
});

test("a position that ended while nobody looked is told to its own account", async () => {
  await open();
  cleanup();
  standing = [];
  act(endSession);
  storeSession({ id: "8", token: "other" });
  await open();
  await pass(4000);
  expect(named()).toEqual([]);
  cleanup();
  act(endSession);
  storeSession();
  // The second opening gets only the 1000 ms of `open`: the ids were stored the first time, so
  // they are named without a new delay.
  for (const wait of [4000, 0]) {
    await open();
    await pass(wait);
    expect(named()).toEqual(["STOP LOSS GOLD", "LIMIT GOLD"]);
    cleanup();
  }
});

test("nothing is told while a change is being sent or the orders have not loaded", async () => {
  await open();
  let finish = () => {};
  const sent = whileBusy(() => new Promise<void>((resolve) => (finish = resolve)));
  await change({ standing: [], pending: undefined }, 9000);
  pending = [TARGET];
  // Long enough for the retry 30,000 ms after the failed load. The orders are then known, but each
  // tick of the delay is skipped while the change is being sent.
  await pass(30_000);
  expect(named()).toEqual([]);
  finish();
  await sent;
  await pass(4000);
  expect(named()).toEqual(["LIMIT GOLD"]);
});

test("a question before a closing has named the orders only if that was sent", async () => {
  await open();
  const ask = async () => {
    const question = render(waitingOrdersNote([{ symbolId: 1 }]));
    await pass(1000);
    return question;
  };
  (await ask()).unmount();
  await change({ standing: [] });
  expect(named()).toEqual(["STOP LOSS GOLD", "LIMIT GOLD"]);

  // With the position open again both orders are exits, so settling forgets their ids and the
  // second half starts afresh.
  await change({ standing: [{ ...GOLD, buy_sell: BUY }] });
  const question = await ask();
  await squareOff({ id: "1", symbolId: 1 });
  question.unmount();
  await change({ standing: [] });
  expect(named()).toEqual([]);
});
