/*
 * Checks what lists show and ask for when the channel reports a change, when a connection returns
 * and when another period is picked. The tests stub the backend, render a view and move a fake
 * clock on; all but the last also speak through one shared test channel. The number of requests
 * and the texts still in the document show the outcome.
 */
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import type { ReactNode } from "react";
import { MemoryRouter } from "react-router";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { LEVEL } from "@/core/accounts/levels";
import type { Operation } from "@/core/api/contract";
import { stubBackend } from "@/core/api/testing";
import { openTestChannel } from "@/core/channel/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import PositionPanel from "@/downline/account-tabs/positions/PositionPanel";
import UserWisePending from "@/downline/levels/pending/UserWisePending";
import PositionsByLevel from "@/downline/levels/positions/PositionsByLevel";
import PendingOrdersScreen from "@/downline/pending/PendingOrdersScreen";
import PositionsScreen from "@/downline/positions/PositionsScreen";
import ShortTradesScreen from "@/downline/short-trades/ShortTradesScreen";
import TradesScreen from "@/downline/trades/TradesScreen";
import CashBookPanel from "@/finance/books/cash/CashBookPanel";
import Ledger from "@/finance/books/ledger/Ledger";
import ProfitByLevel from "@/finance/profit/ProfitByLevel";
import SettlementPanel from "@/finance/settlements/SettlementPanel";
import Sharing from "@/finance/sharing/Sharing";
import WithdrawalList from "@/funds/requests/WithdrawalList";
import Holding from "@/portfolio/holdings/Holding";

const ACCOUNT = { user_id: "7", username: "asha", name: "Asha", type: 4 };
const channel = await openTestChannel();

beforeEach(() => {
  // With `shouldAdvanceTime` the fake clock also follows real time, so the waiting queries go on
  // polling, while a test can still jump ten seconds ahead.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  storeSession({ id: "1", userType: "1" });
});
// The views are unmounted first, while the session, the clock and the stubs they use are still in
// place.
afterEach(() => {
  cleanup();
  emptyDevice();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test.each<[string, Operation, ReactNode]>([
  ["profit and loss", "user_pl", <ProfitByLevel level={LEVEL.user} />],
  ["positions", "load_position", <PositionsScreen />],
  ["positions by level", "load_position", <PositionsByLevel level={LEVEL.user} />],
  ["accounts with positions", "load_users", <PositionsByLevel level={LEVEL.user} />],
  ["holdings", "holding_admin", <Holding />],
  ["positions in an account's workspace", "load_position", <PositionPanel {...ACCOUNT} />],
  ["settlement in an account's workspace", "load_settlement", <SettlementPanel {...ACCOUNT} />],
  ["shares", "sharing_broker_report", <Sharing />],
  ["waiting orders", "load_pending", <PendingOrdersScreen />],
  ["one client's waiting orders", "load_pending", <UserWisePending />],
  ["clients with waiting orders", "load_users", <UserWisePending />],
])("a change below the viewer loads the %s again", async (_, list, screen) => {
  const loads: Operation[] = [];
  // Only the operation named in the row is counted. `UserWisePending`, for one, is tested once for
  // `load_pending` and once for `load_users`, and the two must not be mixed up.
  stubBackend((operation) => {
    if (operation === list) loads.push(operation);
    return { error: "False", data: operation === "load_users" ? [{ id: 7, username: "asha" }] : [] };
  });
  render(<MemoryRouter>{screen}</MemoryRouter>);
  // The message is sent only after the first request, so that the second one can be put down to
  // it.
  await vi.waitUntil(() => loads.length === 1);
  channel.say("reload", { admin: 1, id: 7 });
  // The ten seconds leave time for a delayed reload. They also expose a surplus one, as a third
  // request within them would break the exact count below.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(loads).toHaveLength(2);
});

test("a list without rows stays as it is while it loads again", async () => {
  // The second answer never settles, so the last check sees the view while its reload is still
  // under way. A loading notice in place of the empty text would fail it.
  const answers = [() => ({ error: "False", standing: [] }), () => new Promise(() => {})];
  const backend = vi.fn(() => answers.shift()?.());
  stubBackend(backend);
  render(<PositionPanel {...ACCOUNT} />, { wrapper: MemoryRouter });
  await screen.findByText("Empty logs register");
  channel.say("reload", { admin: 1, id: 7 });
  await vi.advanceTimersByTimeAsync(10_000);
  // Proves that the reload has begun. Without it, the text would also be found if the message had
  // been ignored.
  expect(backend).toHaveBeenCalledTimes(2);
  screen.getByText("Empty logs register");
});

test.each<[string, Operation, ReactNode]>([
  ["settlement", "load_settlement", <SettlementPanel {...ACCOUNT} type={5} />],
  ["ledger on phones", "load_ledger", <Ledger />],
  ["cash book", "load_ledger", <CashBookPanel {...ACCOUNT} />],
])("the rows of the %s stay under their notice while a lost reload is repeated", async (_, list, view) => {
  // Each media query matches, whatever it asks. The `EventTarget` supplies the listener methods of
  // a real query list.
  vi.stubGlobal("matchMedia", () => Object.assign(new EventTarget(), { matches: true }));
  const answer = { error: "False", user_details: [{}], data: [{ remarks: "User 1" }] };
  const lose = () => {
    throw new TypeError("Failed to fetch");
  };
  // The list gets its rows, then a network failure, then an answer that stays open: the first
  // load, the lost reload and its repetition. Other operations get the plain answer and use up
  // none of these.
  const answers = [() => answer, lose, () => new Promise(() => {})];
  stubBackend((operation) => (operation === list ? answers.shift()?.() : answer));
  render(view, { wrapper: MemoryRouter });
  const row = await screen.findByText("User 1");
  channel.say("reload", { admin: 1, id: 7 });
  await vi.advanceTimersByTimeAsync(10_000);
  const retry = await screen.findByRole("button", { name: "Try again" });
  act(() => channel.say("connect"));
  // The button turns busy once the reconnection repeats the load, and the open third answer keeps
  // it so.
  await vi.waitUntil(() => retry.getAttribute("aria-busy"));
  // Zero answers left means that the third request went out. `isConnected` asks for the very
  // element found at the start, so rows that were removed and drawn anew would fail.
  expect([answers.length, row.isConnected]).toEqual([0, true]);
});

test("when another period has failed to load, a change leaves it at that, and a reconnection does not", async () => {
  const asked: unknown[] = [];
  stubBackend((operation, { start }) => {
    // `push` returns the new length: the first request gives 1 and is answered, the second and
    // third give 2 and 3 and fail.
    if (operation === "load_withdrawal" && asked.push(start) > 1) throw new TypeError("Failed to fetch");
    return { error: "False", netwithdrawal: 4200, withdrawal: [{ id: 1, username: "asha", status: 1 }] };
  });
  render(<WithdrawalList />, { wrapper: MemoryRouter });
  await screen.findByText("4,200");
  const [start] = document.querySelectorAll("input[type=date]");
  fireEvent.change(start as Element, { target: { value: "2025-03-01" } });
  const retry = await screen.findByText("Retry Connection");
  // The total belongs to the earlier period and must not stand beside the failure of the new one.
  expect(screen.queryByText("4,200")).toBeNull();
  channel.say("reload", { admin: 1, id: 7 });
  await vi.advanceTimersByTimeAsync(10_000);
  // Still two requests, one for each period: the reload message added none, and the same retry
  // element is in place.
  expect([asked.length, retry.isConnected]).toEqual([2, true]);
  act(() => channel.say("connect"));
  // The reconnection, unlike the change, sends the third request.
  await vi.waitUntil(() => asked.length === 3);
});

test.each<[string, ReactNode]>([
  ["trades", <TradesScreen />],
  ["waiting orders", <PendingOrdersScreen />],
  ["short trades", <ShortTradesScreen />],
])("the %s make room for another period's at once, also when those are refused", async (_, view) => {
  const rows = [{ id: 1, symbol: "GOLD" }];
  // `setTimeout` hands its last argument to `resolve`, so the refusal arrives 2500 ms later on the
  // fake clock.
  const refuseLate = (): unknown => new Promise((resolve) => setTimeout(resolve, 2500, { error: "True" }));
  const answer = { error: "False", trade: rows, pending: rows, data: rows };
  // The first request gets the rows, and those after it are refused late.
  stubBackend(vi.fn(refuseLate).mockReturnValueOnce(answer));
  render(view, { wrapper: MemoryRouter });
  await screen.findByText("GOLD");
  const [start] = document.querySelectorAll("input[type=date]");
  fireEvent.change(start as Element, { target: { value: "2025-03-01" } });
  fireEvent.click(screen.getByRole("button", { name: /^(Fetch Data|Apply)$/ }));
  await screen.findByText(/^(Fetching|Loading) /);
  // Checked while the refusal is still on its way: the old rows go as soon as the other period is
  // asked for.
  expect(screen.queryByText("GOLD")).toBeNull();
  await vi.advanceTimersByTimeAsync(2500);
  await screen.findByText("This could not be loaded");
  // The refusal must not bring the old rows back either.
  expect(screen.queryByText("GOLD")).toBeNull();
});
