/*
 * Sends client-management requests to a test broker and compares the answers with the accounts and
 * trades that the broker holds. One broker serves the whole file, so what a test changes, such as
 * the user limit of `master`, stays in force for the tests after it.
 */
import { afterAll, expect, test } from "vitest";
import { TRANSACTION_PASSWORD as tpassword } from "../seeds/accounts.ts";
import { startTestBroker, type TestCall } from "../testing.ts";
import { book } from "../trading/books.ts";
import { toCents } from "../trading/money.ts";

/**
 * Started while the file loads, not in a `beforeAll`: the table of refusals below calls `idOf` as
 * soon as it is read, before hooks run.
 */
const { broker, login, close } = await startTestBroker();
afterAll(close);

/**
 * Throws for an unknown name, since an undefined id in a request could cause a refusal for another
 * reason than the tested one.
 */
function account(username: string) {
  const found = broker.find("VELMORA", username);
  if (!found) throw new Error(`No account ${username}`);
  return found;
}

const idOf = (username: string) => account(username).id;
const newClient = { user_username: "nina", user_name: "Nina", user_password: "secret1" };

test.each<[string, ...TestCall, RegExp]>([
  ["master", "create_user", { ...newClient, user_username: "ASHA" }, /already registered/],
  ["master", "create_user", { ...newClient, user_id: idOf("master2") }, /no access/],
  [
    "super",
    "create_user",
    { ...newClient, user_id: idOf("master"), broker_id: idOf("broker3") },
    /no access/,
  ],
  ["super", "create_user", newClient, /cannot be placed/],
  ["master", "create_master", {}, /Permission not allowed/],
  ["admin", "create_admin", {}, /Only the owner/],
  ["super", "user_clear", { user_id: idOf("asha"), tpassword }, /Permission Not Allowed/],
  ["admin", "user_clear", { user_id: idOf("asha"), tpassword: "wrong" }, /password/i],
  ["super", "edit_user", { user_id: idOf("master"), type: "edit_sharing", sharing: 81 }, /80%/],
  ["super", "edit_user_broker", { user_id: idOf("asha"), broker_id: idOf("broker3") }, /does not belong/],
])("%s is refused %s (%#)", async (caller, operation, fields, message) => {
  // The message is checked too, because `error` alone does not tell which rule refused the
  // request.
  const answer = await (await login(caller))(operation, fields);
  expect(answer).toMatchObject({ error: "True", message: expect.stringMatching(message) });
});

test("an upline's user limit also stops the levels below it", async () => {
  const master = account("master");
  // Leaves room for exactly one more client: with 5 clients the limit is 6, so `nina` still fits
  // and `nora` would be the seventh.
  master.user_limit = broker.below(master).filter(({ type }) => type === 4).length + 1;
  const send = await login("broker");
  expect(await send("create_user", newClient)).toMatchObject({ error: "False" });
  expect((await send("create_user", { ...newClient, user_username: "nora" })).message).toMatch(
    /user limit of master/,
  );
});

test("the client tools move the balance by what they settle, refund and clear", async () => {
  const send = await login("admin");
  const client = account("client");
  const fields = { user_id: client.id, tpassword };
  const before = toCents(client.balance);
  const trades = () => book(broker, "trades").of(client);
  // Summed before the `brokrage` request sets these charges to 0, as the sum is the refund
  // expected below.
  const charged = trades()
    .filter(({ symbol_type }) => symbol_type === "nse")
    .reduce((cents, trade) => cents + toCents(trade.brokerage_user_amt), 0);
  expect(charged).toBeGreaterThan(0);

  await send("user_settle_balance", { ...fields, amount: "100.25" });
  await send("brokrage", { ...fields, exchange: "NSE-FUTURE", brokerage: 0 });
  // Settling 100.25 takes 10,025 cents off the balance, and the new brokerage of 0 gives back all
  // that was charged.
  expect(toCents(client.balance)).toBe(before - 10_025 + charged);

  await send("user_clear", fields);
  expect(trades()).toEqual([]);
  expect(client.balance).toBe(client.credit);
});
