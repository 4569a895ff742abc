// @vitest-environment node
import { afterAll, beforeAll, expect, test } from "vitest";
import type { LevelKey } from "../../src/core/accounts/levels.ts";
import type { Operation, RequestOf } from "../../src/core/api/contract.ts";
import type { WeekFields } from "../../src/core/api/records.ts";
import { type Fields, type List, num, record, records } from "../../src/core/read.ts";
import { TRANSACTION_PASSWORD } from "../seeds/accounts.ts";
import { startTestBroker, type TestBroker } from "../testing.ts";
import { toCents } from "../trading/money.ts";
import { currentWeek, type Week, weeksAgo } from "./weeks.ts";

/**
 * One broker serves all tests but the last, so what a test changes stays for those after it. The
 * successful changes are therefore made to asha and mohan, whom the comparisons of weekly figures
 * do not name.
 */
let sandbox: TestBroker;

beforeAll(async () => {
  sandbox = await startTestBroker(undefined, { ticksPerSecond: 0 });
});
afterAll(() => sandbox.close());

/**
 * Logs in anew for each call, so a test can change its viewer from one line to the next.
 */
const as = async <O extends Operation>(username: string, operation: O, fields: Partial<RequestOf<O>> = {}) =>
  (await sandbox.login(username))(operation, fields);
const idOf = (username: string) => sandbox.broker.find("VELMORA", username)?.id;
/**
 * The fallback is NaN, so that a missing or unreadable amount does not pass for 0.
 */
const cents = (amount: unknown) => toCents(num(amount, Number.NaN));
const sum = <Row extends object>(rows: List<Row> | undefined, field: keyof Row) =>
  records(rows).reduce((total, row) => total + cents(row[field]), 0);
const named = <Row extends Fields<"username">>(rows: List<Row> | undefined, username: string) =>
  record(records(rows).find((row) => row.username === username));

/**
 * Reads the bill as the owner. The level builds the field names: "master" reads master_bills and
 * master_username, but "user" reads users_bills and user_username.
 */
async function billOf(level: LevelKey, username: string, week: Week): Promise<WeekFields> {
  const { data } = await as("owner", `${level}_bill`);
  const accounts = records(record(data)[`${level === "user" ? "users" : level}_bills`]);
  const account = accounts.find((row) => row[`${level}_username`] === username);
  return record(records(account?.weekly_bills).find(({ weekRange }) => weekRange === week.label));
}

/**
 * Settlement rows carry the week's label as their comment. A week with nothing to settle has no
 * row and gives 0, so callers need no special case.
 */
async function ledgerAmount(username: string, week: Week): Promise<number> {
  const { data } = await as(username, "load_ledger", { all: "1" });
  return sum(
    records(data).filter(({ comment }) => comment === week.label),
    "weekly_amt",
  );
}

/**
 * Compares two figures reached by different ways: the sum of the ledger's rows and the current
 * balance in the profile.
 */
async function expectLedgerToEndInBalance(username: string): Promise<void> {
  const { summary } = await as(username, "load_ledger", { all: "1" });
  expect(record(summary).net_balance).toBe(record((await as(username, "profile")).data).deposit_current);
}

// Single trades and nights of interest are the reference here, and each report of the same week
// has to arrive at their sum. The running week is tested as well because it is still open and its
// settlement is dated differently.
test.each([
  ["a past week", weeksAgo(2)],
  ["the running week", currentWeek()],
])("trades, bills, settlements, shares and ledgers of %s agree to the cent", async (_, week) => {
  // The same span under two pairs of names, since the operations do not agree on what they call
  // it.
  const period = { start: week.start, end: week.end };
  const days = { start_date: week.start, end_date: week.end };
  // Adds up what a user sees trade by trade, so the expected figures do not depend on the weekly
  // totals under test.
  async function resultUnder(username: string) {
    const { trade } = await as(username, "load_trade", days);
    const { interest: nights } = await as(username, "load_interest", period);
    // Nobody settles a demo account's virtual money.
    const settled = records(trade).filter((row) => row.username !== "demo");
    const [gross, brokerage] = [sum(settled, "profit_loss"), sum(settled, "brokerage_user_amt")];
    // Interest is a cost, so what the deposit earned is taken off what was charged: 30.00 charged
    // and 10.00 earned leave 20.00, which then lowers the net.
    const interest = sum(nights, "interest_amount") - sum(nights, "deposit_interest_amt");
    return { gross, brokerage, interest, net: gross - brokerage - interest };
  }

  const own = await resultUnder("client");
  // On a Sunday the running week may have had no night yet.
  if (week !== currentWeek()) expect(own.interest).not.toBe(0);
  const bill = await billOf("user", "client", week);
  expect([bill.profit_loss, bill.commission, bill.interest].map(cents)).toEqual([
    own.gross,
    own.brokerage,
    own.interest,
  ]);
  // The booked figure is already after brokerage, so only the interest is left to subtract.
  const statement = await as("client", "load_settlement", period);
  expect(cents(statement.booked) - cents(statement.weekly_interest)).toBe(own.net);
  expect(await ledgerAmount("client", week)).toBe(own.net);
  expect(cents(named((await as("master", "load_user_report", days)).users, "client").net_profit_loss)).toBe(
    own.net,
  );

  // Each percentage is what stays with the level and those below it, so it grows towards the top.
  // The third value is the prefix of the field in which the level finds its parent's share; the
  // broker's row has none and skips that check.
  const uplines = [
    ["broker", 20],
    ["master", 60, "super"],
    ["super", 80, "admin"],
    ["admin", 90, "god"],
  ] as const;
  for (const [level, percent, parent] of uplines) {
    const { gross, net } = await resultUnder(level);
    const bill = await billOf(level, level, week);
    const settled = cents(bill.net_profit_loss);
    expect(cents(bill.profit_loss)).toBe(gross);
    // With 60 percent retained, a gross of 1000, commission of 100 and interest of 50 make a net
    // of 850. Then 850 - 600 + 60 + 30 = 340, which is the 40 percent of the net that is passed
    // on.
    expect(
      net - cents(bill.sharing_amount) + cents(bill.commission_return) + cents(bill.interest_amount),
    ).toBe(settled);
    expect(await ledgerAmount(level, week)).toBe(settled);

    // The owner opens the level's settlement from above, and both its totals and its rows per
    // client must give the amount on the bill.
    const summary = await as("owner", "load_settlement", { ...period, user_id: idOf(level) });
    const clients = summary.user_details;
    expect(cents(summary.booked) + cents(summary.sharing)).toBe(settled);
    expect(
      sum(clients, "user_booked") + sum(clients, "broker_brokerage") + sum(clients, "broker_net_amount"),
    ).toBe(settled);
    // The share has the opposite sign to the client's result: if he gains 100.00, a level with 60
    // percent has -60.00, so the two cancel out below. Three roundings of up to half a cent each
    // explain the limit of 1.5.
    const line = named(clients, "client");
    const share = cents(line.broker_net_amount) + cents(line.broker_brokerage);
    // Result, brokerage and interest are each rounded.
    expect(Math.abs(share + (own.net * percent) / 100)).toBeLessThanOrEqual(1.5);
    expect(summary.sharing_brokers).toEqual(bill.sharing_brokers);
    // Seen from the level itself, the amount it settles is its parent's share.
    if (parent)
      expect(cents((await as(level, "load_settlement", period))[`${parent}_sharing`])).toBe(settled);
  }

  expect((await as("admin", "super_bill")).data).toMatchObject({ nse_cash: 1 });

  // The sharing broker under master has 10 percent with the sign turned: a net of -2000.00 gives
  // 200.00. Only one rounding takes place, so half a cent is the limit.
  const { net } = await resultUnder("master");
  const shared = record(
    records((await as("sharing", "sharing_broker_me")).weeks).find(({ label }) => label === week.label),
  );
  expect(cents(shared.pl)).toBe(net);
  expect(Math.abs(cents(shared.amount) + net / 10)).toBeLessThanOrEqual(0.5);
  expect((await billOf("master", "master", week)).sharing_brokers).toMatchObject([{ amount: shared.amount }]);
});

// The viewers run from the lowest level to the top. Each keeps only its own slice, so master shows
// 40 here and not the 60 that it retains together with its broker; the five slices make 100.
test("the uplines' shares of a client's booked result add up to all of it", async () => {
  const viewers = ["broker", "master", "super", "admin", "owner"];
  const rows = await Promise.all(
    viewers.map(async (viewer) => named((await as(viewer, "user_pl")).user, "client")),
  );
  expect(rows.map(({ self_sharing }) => self_sharing)).toEqual([20, 40, 20, 10, 10]);
  // Added to 0 rather than compared with a negated sum, which is -0 until the week's first trade.
  const { profit_loss } = await billOf("user", "client", currentWeek());
  expect(sum(rows, "self") + cents(profit_loss)).toBe(0);
  // For each viewer, the shares above, at and below its own level are the counterpart of what the
  // client booked, so the four cancel out.
  for (const { upper, self, lower, booked } of rows)
    expect(cents(upper) + cents(self) + cents(lower) + cents(booked)).toBe(0);

  // The admin's single row for master must equal the sum of the client rows found by opening
  // master.
  const clients = (await as("admin", "user_pl", { user_id: idOf("master") })).user;
  const master = named((await as("admin", "master_pl")).user, "master");
  expect([cents(master.booked), cents(master.self)]).toEqual([sum(clients, "booked"), sum(clients, "self")]);
});

test("postings, trades and deleted trades keep ledger and balance together", async () => {
  // The steps below build on each other: each expected balance includes all the postings before
  // it.
  const user_id = idOf("asha");
  const post = (type: string, amount: number) => as("master", "edit_user_ledger", { user_id, type, amount });
  const figures = async () => record((await as("asha", "profile")).data);
  await post("add_balance", 1000.55);
  await post("remove_balance", 0.05);
  await post("add_khata_balance", 77);
  await post("add_interest_balance", 500);
  // The first two postings come to 1000.50 and show in both deposit_current and deposit_total. The
  // voucher of 77 changes neither, and the 500 goes to deposit_interest alone.
  expect(await figures()).toMatchObject({
    deposit_current: 251_000.5,
    deposit_total: 201_000.5,
    deposit_interest: 500,
  });
  const [voucher] = records((await as("asha", "load_ledger", { khatabook: "1" })).data);
  expect(voucher).toMatchObject({ khata_deposit: 77 });
  await expectLedgerToEndInBalance("asha");

  // A trade with a booked result is needed, or deleting it might not move the balance.
  const [trade] = records((await as("asha", "load_trade")).trade).filter(
    ({ profit_loss }) => profit_loss !== 0,
  );
  await as("master", "delete", {
    type: "TRADE",
    delete_select: [trade?.id],
    tpassword: TRANSACTION_PASSWORD,
  });
  // Deleting takes back the profit and returns the brokerage. From 25100050 cents, a trade with a
  // profit of 300.00 and brokerage of 20.00 would leave 25072050.
  const afterDeleting = 25_100_050 - cents(trade?.profit_loss) + cents(trade?.brokerage_user_amt);
  expect(cents((await figures()).deposit_current)).toBe(afterDeleting);
  await expectLedgerToEndInBalance("asha");

  // Running update_ledger must not bring the deleted trade back into the balance.
  expect(await as("admin", "update_ledger", { tpassword: TRANSACTION_PASSWORD })).toMatchObject({
    error: "False",
  });
  expect(cents((await figures()).deposit_current)).toBe(afterDeleting);
});

// Each row names the caller first and then the account to be changed. The amount over the upper
// limit exceeds it by a single cent, so the limit itself is pinned down.
test.each([
  ["a client", "client", "client", "add_balance", 1],
  ["an upline's own balance", "master", "master", "add_balance", 1],
  ["an account outside the tree", "master2", "client", "add_khata_balance", 1],
  ["a negative amount", "master", "client", "add_balance", -1],
  ["more than 10 crore", "master", "client", "add_balance", 100_000_000.01],
  ["more than the cash deposit", "master", "client", "remove_interest_balance", 50_001],
])("refuses a posting: %s", async (_, caller, target, type, amount) => {
  // The answers carry "True" or "False" as text, and "True" means that the request was refused.
  expect(await as(caller, "edit_user_ledger", { user_id: idOf(target), type, amount })).toMatchObject({
    error: "True",
  });
});

test("an upline adds, edits and removes a sharing broker within the owner's free share", async () => {
  // An sb_id of 0 asks for a new sharing broker; a later save passes the id of an existing one to
  // edit it.
  const form = {
    owner_id: idOf("master"),
    sb_id: 0,
    name: "Mohan Lal",
    sb_username: "mohan",
    sb_password: "secret12",
  };
  const save = async (caller: string, fields: RequestOf<"sharing_broker_save">) =>
    (await as(caller, "sharing_broker_save", { ...form, ...fields })).error;
  // Master retains 60 percent: 10 already belong to sharing brokers, 20 is the most a level below
  // it has, and 30 is left to give.
  expect(await as("super", "sharing_broker_list", form)).toMatchObject({
    total: 10,
    downline_max: 20,
    free: 30,
  });
  // The owner of the share may not add the broker itself, but the account above it may. Exactly 30
  // fits and 30.5 does not.
  expect(await save("master", { percent: "5" })).toBe("True");
  expect(await save("super", { percent: "30.5" })).toBe("True");
  expect(await save("super", { percent: "30" })).toBe("False");
  const sb_id = idOf("mohan");
  // This passes although the first save had used up the free share, so a broker's own old
  // percentage does not count against its new one.
  expect(await save("super", { sb_id, percent: "12.5", sb_password: "" })).toBe("False");

  const mohan = await sandbox.login("mohan", "secret12");
  expect(await mohan("sharing_broker_me")).toMatchObject({
    me: { percent: 12.5 },
    owner: { role: "master" },
  });
  // Of the 60 percent, the 10 given before and the new 12.5 are gone, which leaves 37.5. The share
  // of the level below is not taken off here.
  expect(await as("master", "sharing_broker_report", { week: 1 })).toMatchObject({
    owner_left_percent: 37.5,
  });
  // The operation must refuse the id of an account that is not a sharing broker.
  expect(await as("super", "sharing_broker_delete", { sb_id: idOf("client") })).toMatchObject({
    error: "True",
  });
  await as("super", "sharing_broker_delete", { sb_id });
  // This session was opened before the deletion and has to end with it.
  expect(await mohan("sharing_broker_me")).toMatchObject({ logout: 1 });
});

test("the sharing report adds up, from the same booked result as the bill", async () => {
  const pl = record((await as("master", "sharing_broker_report", { week: 1 })).pl);
  const bill = await billOf("master", "master", weeksAgo(1));
  // Commission is a negative figure in this report, so it is added below. The check also makes
  // sure that the week had some.
  expect(cents(pl.commission)).toBeLessThan(0);
  expect(cents(pl.booked)).toBe(cents(bill.profit_loss));
  expect(cents(pl.booked) + cents(pl.commission) - cents(pl.level_brokerage)).toBe(cents(pl.base));
});

// Starts a broker of its own with 120 generated clients. The number of positions and the number of
// different usernames must both be 120, which together rule out a client with two positions or
// with none.
test("the large brokerage has one position per generated client", async () => {
  const large = await startTestBroker(undefined, { ticksPerSecond: 0 }, 120);
  const { standing } = await (await large.login("master101"))("load_position");
  // Closed before the checks, so that a failing one does not leave it running.
  await large.close();
  expect(new Set(records(standing).map(({ username }) => username)).size).toBe(120);
  expect(standing).toHaveLength(120);
});
