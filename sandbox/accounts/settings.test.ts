/*
 * Checks that settings and terms saved by an admin take effect on the next order, deposit or login
 * of a client. Each test gets its own broker with still prices, as the tests change terms of
 * `master` that would otherwise affect one another. `setUp` opens the client `fresh` under
 * `master` and returns short functions that trade as the client or edit as the admin.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import type { RequestOf } from "../../src/core/api/contract.ts";
import { record, records } from "../../src/core/read.ts";
import { startTestBroker, type TestBroker } from "../testing.ts";

let sandbox: TestBroker;
beforeEach(async () => {
  sandbox = await startTestBroker(undefined, { ticksPerSecond: 0 });
});
afterEach(() => sandbox.close());

const DONE = { error: "False" };
const refused = (words: string) => ({ error: "True", message: expect.stringContaining(words) });

/** A new client under `master`, and the means to change and trade it. */
async function setUp() {
  const { broker } = sandbox;
  const master = broker.find("VELMORA", "master");
  if (!master) throw new Error("No master");
  // The new client takes over the master's hashed password, so `login("fresh")` works with the
  // default password of the test broker.
  const { server, password } = master;
  const opening = {
    server,
    password,
    username: "fresh",
    name: "Fresh",
    balance: 5_000_000,
    credit: 5_000_000,
  };
  const account = broker.openAccount(master, { ...opening, type: 4 });
  const [admin, client] = [await sandbox.login("admin"), await sandbox.login("fresh")];
  const found = await client("symbols");
  const [first, second] = records(found.live_symbol_mcx);
  const order = (type: 0 | 1, lots: number, more: RequestOf<"buy_sell"> = {}, symbol = first) =>
    client("buy_sell", { symbol_id: symbol?.symbol_id, type, buy_sell: 0, qty_order: lots, ...more });
  // The value is sent under the name of the setting: `edit("max_lot", "3")` sends `type:
  // "max_lot"` and `max_lot: "3"`.
  const edit = (type: string, value: unknown, user_id = account.id) =>
    admin("edit_user", { user_id, type, [type]: value });
  return { account, master, admin, client, order, edit, second };
}

test("each risk setting stops the order that breaks it, until it is 0 again", async () => {
  const { order, edit, second } = await setUp();
  // Opens the position that the rows below build on. Each row adds a lot once its setting is 0
  // again, so the order that `max_lot` stops would be the fourth lot, and `standing_limit` needs
  // the second symbol to ask for another position.
  expect(await order(0, 1)).toMatchObject(DONE);
  for (const [setting, value, send, words] of [
    ["sq_time", "00:00", () => order(0, 1), "only close"],
    ["loss_limit", "1", () => order(0, 1), "loss limit"],
    ["max_lot", "3", () => order(0, 1), "3 MCX lots"],
    ["min_rate", "99999999", () => order(0, 1), "below a rate"],
    ["standing_limit", "1", () => order(0, 1, {}, second), "at most 1 positions"],
    ["hold_trade", "600", () => order(1, 1), "600 seconds"],
  ] as const) {
    expect(await edit(setting, value)).toMatchObject(DONE);
    expect(await send(), setting).toMatchObject(refused(words));
    await edit(setting, "0");
    // The same order passes with the setting at 0, which shows that nothing else had stopped it.
    expect(await send(), setting).toMatchObject(DONE);
  }
});

test("the switches of an upline hold for its clients", async () => {
  const { master, admin, client, order } = await setUp();
  await order(0, 1);
  // The rate of the open position serves as the price of the limit orders. They have to be limit
  // orders because `mcx_limit` concerns pending ones.
  const price = records((await client("load_position")).standing)[0]?.rate;
  const limitOrder = () => order(0, 1, { buy_sell: 1, price });
  for (const [status_name, words] of [
    ["trade", "switched off"],
    ["mcx", "not open"],
    ["mcx_limit", "Pending orders in"],
    ["fresh_limit", "can only close"],
  ] as const) {
    await admin("update_status", { user_id: master.id, status_name, status: 0 });
    expect(await limitOrder()).toMatchObject(refused(words));
    // Switched on again before the next row, so that each refusal comes from one switch alone.
    await admin("update_status", { user_id: master.id, status_name, status: 1 });
  }
  expect(await limitOrder()).toMatchObject(DONE);
});

test("new terms stay within the upline's and price the next order", async () => {
  const { account, admin, order } = await setUp();
  const save = (terms: RequestOf<"edit_user_exchange">) =>
    admin("edit_user_exchange", {
      user_id: account.id,
      type: "mcx",
      margin: 50,
      marginCarry: 50,
      commission: 40,
      ...terms,
    });
  // The upline's terms bound the two values from opposite sides: a margin of 51 is too high, a
  // commission of 39 too low.
  expect(await save({ margin: 51 })).toMatchObject(refused("margin"));
  expect(await save({ commission: 39 })).toMatchObject(refused("commission"));
  // Raises the client's own margin directly, to show that the cap is the upline's value and not
  // the client's present one.
  account.margin_mcx = 60;
  expect(await save({ margin: 60, commission: 125 })).toMatchObject(refused("margin"));
  expect(await save({ commission: 125 })).toMatchObject(DONE);
  await order(0, 2);
  // Two lots at a commission of 125 each cost 250.
  expect(account.balance).toBe(5_000_000 - 250);

  const marginInUse = async () =>
    Number(record((await admin("single_user", { user_id: account.id })).data).limit_blocked);
  const before = await marginInUse();
  await save({ margin: 25 });
  // `margin` is a leverage, so halving it from 50 to 25 doubles the amount blocked for the same
  // position.
  expect(await marginInUse()).toBeCloseTo(2 * before, 1);
});

test("the total deposit limit counts the credit of real clients only", async () => {
  const { account, master, admin, edit } = await setUp();
  const add = (amount: number) =>
    admin("edit_user_ledger", { user_id: account.id, type: "add_balance", amount });
  // The demo client is left out by name, as its virtual credit does not count towards the limit.
  const clients = sandbox.broker
    .below(master)
    .filter(({ type, username }) => type === 4 && username !== "demo");
  // The sum starts at 100, so the limit is 100 above the present credit. Adding 101 goes past it,
  // while adding 100 reaches it exactly and is allowed.
  await edit(
    "deposit_limit_total",
    clients.reduce((sum, { credit }) => sum + credit, 100),
    master.id,
  );
  expect(await add(101)).toMatchObject(refused("total deposit limit of master"));
  expect(await add(100)).toMatchObject(DONE);
});

test("deposit limits cap a client's credit, and a new password replaces the old", async () => {
  const { account, master, admin, edit } = await setUp();
  const add = (amount: number) =>
    admin("edit_user_ledger", { user_id: account.id, type: "add_balance", amount });
  // The client starts with a credit of 5,000,000, which leaves room for 100 more.
  await edit("deposit_limit", 5_000_100, master.id);
  expect(await add(101)).toMatchObject(refused("deposit limit of master"));
  expect(await add(100)).toMatchObject(DONE);

  await admin("edit_user", {
    user_id: account.id,
    type: "edit_password",
    password: "another1",
    apiPassword: "secret12",
  });
  // Without a second argument the login uses the default password, which has just been replaced.
  await expect(sandbox.login("fresh")).rejects.toThrow();
  const { data } = await (await sandbox.login("fresh", "another1"))("single_user");
  expect(data).not.toHaveProperty("apiPassword");
});
