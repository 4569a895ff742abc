/*
 * Sends the support operations as logged-in accounts to a running sandbox broker and checks who
 * may use a chat, what the assistant says and whose contacts are shown. Each test gets a broker of
 * its own, so threads, orders and permissions never carry over. The market is frozen, so no price
 * moves during a test.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { record, records } from "../../src/core/read.ts";
import { startTestBroker, type TestBroker } from "../testing.ts";

let sandbox: TestBroker;
beforeEach(async () => {
  sandbox = await startTestBroker(undefined, { ticksPerSecond: 0 });
});
afterEach(() => sandbox.close());

test("a chat is open to its account and the support team only", async () => {
  const client = await sandbox.login("client");
  const thread_id = record((await client("support_send", { text: "Private" })).thread).id;
  // The second member is the expected error: "False" lets the account in, "True" keeps it out.
  for (const [username, error] of [
    ["admin", "False"],
    ["master", "True"],
    ["meera", "True"],
  ] as const) {
    const send = await sandbox.login(username);
    // One record serves all three operations, with the text for sending and the status for the
    // change.
    for (const operation of ["support_messages", "support_send", "support_status"] as const)
      expect(await send(operation, { thread_id, text: "Hi", status: "Resolved" })).toMatchObject({ error });
  }
});

test("the assistant says why an order was refused", async () => {
  const client = await sandbox.login("client");
  const [symbol] = records((await client("watchlist")).watchlist);
  // A quantity of 0 gets the order refused without depending on prices or margin.
  const order = { symbol_id: symbol?.symbol_id, type: "0", buy_sell: 0, qty_order: "0" };
  const { message } = await client("buy_sell", order);
  const { data } = await client("support_bot", { text: "Why was my order refused?" });
  expect(records(record(record(data).card).items)[0]).toMatchObject({
    title: expect.stringMatching(/^BUY/),
    sub: message,
  });
});

test("a broker's contacts replace its master's only while it is allowed to have its own", async () => {
  const [master, broker] = [await sandbox.login("master"), await sandbox.login("broker")];
  const shown = async () => record((await broker("support_channel_get")).contacts).telegram;
  expect(await broker("support_channel_set", { telegram: "own" })).toMatchObject({ error: "True" });
  await master("support_channel_set", { telegram: "desk", allow_below: true });
  await broker("support_channel_set", { telegram: "own" });
  expect(await shown()).toBe("own");
  // The telegram value stays the same, so only the withdrawn permission can change what the broker
  // is shown.
  await master("support_channel_set", { telegram: "desk", allow_below: false });
  expect(await shown()).toBe("desk");
});
