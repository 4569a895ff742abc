import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import type { LevelKey } from "@/core/accounts/levels";
import type { RequestOf } from "@/core/api/contract";
import type { ProfitFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import { openTestChannel } from "@/core/channel/testing";
import { tonedAmount } from "@/core/format/numbers";
import type { Fields } from "@/core/read";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { onSignal } from "@/core/signals";
import { canSquareOff, squareOffAccount } from "./actions";
import { type ChosenIds, PL_SCREENS, type PlDescriptor } from "./descriptors";
import { statementColumns } from "./documents";
import { type PlEntry, readEntries } from "./entries";
import { figuresOf, sharingRatio } from "./figures";
import { readUserReport, reportTotals } from "./report/user-report";
import { useLiveBook } from "./useLiveBook";

// Vitest moves this call above the imports, so `./actions` already gets the replaced dialog when
// it loads. The answer is immediate, and its password "2468" comes back in the requests expected
// below.
vi.mock("@/core/overlay/QuestionDialog", () => ({
  askQuestion: async ({ what }: { what: string }) => ({ what, tpassword: "2468" }),
}));

/**
 * Opened once for the whole module; the live test sends its quote through it.
 */
const channel = await openTestChannel();
/**
 * One row in gives one entry out, which is what the cast relies on. The level decides which fields
 * supply the id and the username.
 */
const entryOf = (row: ProfitFields, level: LevelKey = "broker") =>
  readEntries([row], PL_SCREENS[level].fields)[0] as PlEntry;

// With `shouldAdvanceTime` the fake clock also moves along with real time, so awaited work that
// waits on a timer can still finish.
beforeEach(() => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  storeSession({ userType: "0" });
});
// Hooks are unmounted while the fake clock is still in place, and the session is emptied so that
// no login carries over into the next test.
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.useRealTimers();
});

// Row 2: self is -60 - 1000 × 30 / 100 = -360, and its live part alone is -300. Row 3 shows halves
// going away from zero: -10.5 gives -11, the net 14.5 gives 15, and -2.5 gives -3. In row 4 a
// percentage that is no number counts as 0, so self stays 7. `toEqual` tells 0 from -0, so the
// zeros here must be positive.
test.each<[ProfitFields, number, number[]]>([
  [{}, 0, [0, 0, 0, 0, 0]],
  [{ booked: "200", self: -60, self_sharing: "30" }, 1000, [200, 1000, 1200, -360, -300]],
  [{ booked: -10.5, self: 0.5, self_sharing: 10 }, 25, [-11, 25, 15, -2, -3]],
  [{ booked: -0.4, self: 7, self_sharing: "none" }, -5, [0, -5, -5, 7, 0]],
])("%j with a live result of %d", (row, live, expected) => {
  // `Object.values` follows the order in which `figuresOf` writes its keys: booked, live, net,
  // self, selfLive. Reordering that literal breaks the table above.
  expect(Object.values(figuresOf(entryOf(row), live))).toEqual(expected);
});

// The rule decides sign and tone separately. The master's row drops the minus and leaves the loss
// to the "sell" tone, while its footer keeps the minus. Zero takes the "buy" tone under each rule
// listed.
test.each<[LevelKey, keyof PlDescriptor["rules"], string[]]>([
  ["master", "row", ["1,50,000 sell", "0 buy", "200 buy"]],
  ["master", "footer", ["-1,50,000 sell", "0 buy", "200 buy"]],
  ["master", "cardSelf", ["1,50,000 sell", "+0 buy", "+200 buy"]],
  ["broker", "totalSelf", ["1,50,000 sell", "0 buy", "200 buy"]],
  ["broker", "cardSelf", ["-1,50,000 sell", "+0 buy", "+200 buy"]],
])("the %s screen writes '%s' amounts as %j", (level, rule, expected) => {
  const shown = [-150_000, 0, 200].map((amount) => tonedAmount(amount, PL_SCREENS[level].rules[rule]));
  expect(shown.map(({ value, tone }) => `${value} ${tone}`)).toEqual(expected);
});

// Account 5 moves from index 0 to index 1 when 9 comes before it, but its key stays "5".
test("an account keeps its row when another comes before it; a repeated or missing id gets a row too", () => {
  const keysOf = (...ids: unknown[]) =>
    readEntries(
      ids.map((id) => ({ id })),
      PL_SCREENS.broker.fields,
    ).map(({ id }) => id);
  expect([keysOf(5, 6), keysOf(9, 5, 6)]).toEqual([
    ["5", "6"],
    ["9", "5", "6"],
  ]);
  // The number 5 and the text "5" read as the same id, so the second one falls back to its index
  // 1, and the missing ids to 2 and 3. Fallback keys are numbers and ids are text, so the two
  // kinds cannot collide.
  expect(keysOf(5, "5", undefined, undefined)).toEqual(["5", 1, 2, 3]);
});

test("a broker sees the upper and the own percentage as one", () => {
  // In floating point 0.1 + 0.2 is 0.30000000000000004; `sharingRatio` rounds the sum to six
  // places before it is written. The lower percentage is left out of the row and reads as 0.
  const entry = entryOf({ upper_sharing: "0.1", self_sharing: "0.2" });
  expect([sharingRatio(entry), sharingRatio(entry, true)]).toEqual(["0.1% | 0.2% | 0%", "0.3% | 0%"]);
});

// Chosen ids and the viewer's own id can go together, as with admin 7 and master 4. The user
// screen has a single `user_id` for both: the chosen broker 5 goes before the chosen super 3 and
// the viewer 7.
test.each<[LevelKey, LevelKey | undefined, ChosenIds, RequestOf<`${LevelKey}_pl`>]>([
  ["super", undefined, {}, { admin_id: "7" }],
  ["master", "super", {}, { admin_id: "7" }],
  ["master", undefined, { admin: "2", super: "3" }, { admin_id: "2", super_id: "3" }],
  ["broker", undefined, {}, {}],
  ["broker", "admin", { master: "4" }, { admin_id: "7", master_id: "4" }],
  ["user", undefined, {}, {}],
  ["user", "master", {}, { user_id: "7" }],
  ["user", "admin", { super: "3", broker: "5" }, { user_id: "5" }],
])("the %s request of a viewer at %s who chose %j", (screen, level, chosen, expected) => {
  expect(PL_SCREENS[screen].request(chosen, { id: "7", level })).toEqual(expected);
});

test.each<[LevelKey, string, string[]]>([
  ["super", "1", ["Super Name", "Super ID", "Admin Name"]],
  ["broker", "2", ["Master Name", "Broker Name", "Broker ID"]],
])("the name columns of the %s statement for role %s", (level, userType, expected) => {
  storeSession({ userType });
  const titles = statementColumns(PL_SCREENS[level]).map(({ title }) => title);
  // The name columns are those before "Booked P&L". If that title changed, `indexOf` would give -1
  // and the slice would drop just the last column.
  expect(titles.slice(0, titles.indexOf("Booked P&L"))).toEqual(expected);
});

test("totals follow the quotes, add the rounded rows, and start afresh with another list", async () => {
  const position = { symbol_id: 1, buy_sell: 0, rate: 100, qty: 1 };
  // The same row is used twice and has no id, so its entries are keyed 0 and 1 and each keeps a
  // live sum of its own.
  const row = { booked: 0.5, self_sharing: 10, standing: [position] };
  const entries = readEntries([row, row], PL_SCREENS.broker.fields);
  const { result, rerender } = renderHook(useLiveBook, { initialProps: entries });
  const totals = () => result.current.totals();
  expect(totals()).toMatchObject({ booked: 2, live: 0 });
  channel.say("trade1", { Bid: 105, LTP: 104 });
  await act(async () => vi.advanceTimersByTimeAsync(200));
  // Each row gains 105 - 100 = 5, from the Bid and not the LTP. Its net 5.5 rounds to 6 and its
  // self -0.5 to -1, so two rows give 12 and -2. Rounding after adding would give 11 and -1.
  expect(totals()).toEqual({ booked: 2, live: 10, net: 12, self: -2, selfLive: -2 });
  // The new list has one account without positions. The 10 gained by the old list must not stay in
  // its total.
  rerender(readEntries([{ booked: 9 }], PL_SCREENS.broker.fields));
  expect(totals()).toMatchObject({ live: 0, net: 9 });
});

describe("square-off", () => {
  // The third position has an unusual side, yet the counts of 3 below require a request for it
  // too.
  const ROW = {
    id: 5,
    admin_id: 5,
    user_id: 5,
    username: "ravi",
    standing: [{ id: 1 }, { id: 2 }, { id: 3, buy_sell: 9 }],
  };
  const OK = { error: "False" };

  async function run(
    level: LevelKey,
    from: "table" | "card",
    respond: (fields: Fields) => unknown = () => OK,
  ) {
    const sent: [string, Fields][] = [];
    // The fields named here are taken out, so `sent` holds just what the square-off itself adds.
    stubBackend((operation, { server, id, username, token, ...fields }) => {
      sent.push([operation, fields]);
      return respond(fields);
    });
    const reload = vi.fn();
    const stop = onSignal("positions_changed", reload);
    const { message } = await squareOffAccount(PL_SCREENS[level], entryOf(ROW, level), from);
    // Stops listening before the check, so that a failed expectation leaves no listener behind.
    // The signal must come once per run, however many positions were sent or refused.
    stop();
    expect(reload).toHaveBeenCalledTimes(1);
    return { message, sent };
  }

  // The admin's card closes the account with one request that names no position. The other cases
  // send one request for each of the three positions.
  test.each<[LevelKey, "table" | "card", string, RequestOf<"sq_off">, number]>([
    ["admin", "table", "sq_off", { admin_id: 5, standing_id: 1 }, 3],
    ["admin", "card", "sq_off_all", {}, 1],
    ["broker", "card", "sq_off", { broker_id: 5, standing_id: 1 }, 3],
    ["user", "table", "sq_off", { standing_id: 1 }, 3],
  ])("of a %s from the %s", async (level, from, operation, fields, count) => {
    const { sent } = await run(level, from);
    expect(sent[0]).toEqual([operation, { user_id: 5, tpassword: "2468", ...fields }]);
    expect(sent).toHaveLength(count);
  });

  // A refusal for one position does not end the run: the ones after it are still tried, and the
  // refusal's text follows the count.
  test.each([1, 2])("whose position %d is refused says how many closed", async (id) => {
    const closed = { error: "True", message: "Market closed." };
    const { message } = await run("broker", "table", ({ standing_id }) => (standing_id === id ? closed : OK));
    expect(message).toBe("Squared off 2 of 3 positions. Market closed.");
  });

  // Unlike a closed market, a wrong password ends the run at the first request, and its message
  // stands without a count.
  test("tries a wrong password once, and loads the list again", async () => {
    const wrong = { error: "True", message: "Wrong transaction password." };
    const { sent, message } = await run("broker", "table", () => wrong);
    expect(sent).toHaveLength(1);
    expect(message).toBe("Wrong transaction password.");
  });

  test("is refused to a view-only login, and not offered for a row without an id", async () => {
    storeSession({ userType: "0", invester: "1" });
    // Nothing reaches the backend, but `run` still expects the reload signal.
    expect((await run("broker", "table")).sent).toEqual([]);
    expect(canSquareOff(entryOf(ROW, "master"))).toBe(false);
  });
});

test("the user report totals figures that come as text", () => {
  const users = [
    { profit_loss: "0.1", deposit_total: "500", commission: 2, active: "1" },
    { profit_loss: 0.2, deposit_total: "n/a", active: 1 },
    { profit_loss: -0.3, active: 0 },
  ];
  // 0.1 + 0.2 - 0.3 leaves a tiny remainder in floating point, which rounding turns into 0. "n/a"
  // adds nothing to the deposit, and both "1" and 1 count as active.
  expect(reportTotals(readUserReport({ users }))).toEqual({
    users: 3,
    profit: 0,
    deposit: 500,
    commission: 2,
    active: 2,
    profitable: 2,
  });
});
