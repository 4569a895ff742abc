import { cleanup, render, screen } from "@testing-library/react";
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
import ProfitByLevel from "@/finance/profit/ProfitByLevel";
import SettlementPanel from "@/finance/settlements/SettlementPanel";
import Sharing from "@/finance/sharing/Sharing";
import Holding from "@/portfolio/holdings/Holding";

const ACCOUNT = { user_id: "7", username: "asha", name: "Asha", type: 4 };
const channel = await openTestChannel();

beforeEach(() => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  storeSession({ id: "1", userType: "1" });
});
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
  stubBackend((operation) => {
    if (operation === list) loads.push(operation);
    return { error: "False", data: operation === "load_users" ? [{ id: 7, username: "asha" }] : [] };
  });
  render(<MemoryRouter>{screen}</MemoryRouter>);
  await vi.waitUntil(() => loads.length === 1);
  channel.say("reload", { admin: 1, id: 7 });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(loads).toHaveLength(2);
});

test("a list without rows stays as it is while it loads again", async () => {
  const answers = [() => ({ error: "False", standing: [] }), () => new Promise(() => {})];
  const backend = vi.fn(() => answers.shift()?.());
  stubBackend(backend);
  render(<PositionPanel {...ACCOUNT} />, { wrapper: MemoryRouter });
  await screen.findByText("Empty logs register");
  channel.say("reload", { admin: 1, id: 7 });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(backend).toHaveBeenCalledTimes(2);
  screen.getByText("Empty logs register");
});
