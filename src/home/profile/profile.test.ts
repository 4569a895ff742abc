/*
 * Checks the profile page's logic without rendering its screens: which menu rows an account gets,
 * how balances and MCX terms are worded, the figures behind the gold card, and how notification
 * switches behave when loading and saving overlap. Platform, session and backend are set up inside
 * the tests that need them and cleared after each one.
 */
import { act, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { today } from "@/core/format/periods";
import { setPlatform } from "@/core/platform/platform";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { shownToasts } from "@/core/toast";
import { type ProfileAccount, profileBalances } from "./account";
import { brokerageMarginRows } from "./details/details";
import { screenSections } from "./menu/screens";
import { sparklinePoints, todayLine } from "./pages/daily";
import { useNotifySettings } from "./useNotifySettings";

// Platform, session and stubbed globals outlive a single test, so without this the iOS cases would
// affect the tests after them.
afterEach(() => {
  emptyDevice();
  setPlatform();
  vi.unstubAllGlobals();
});

/**
 * The profile used unless a case brings its own; the last menu case passes an empty one to switch
 * these features off.
 */
const ALL_FLAGS = { mtrade: 1, intraday_sq: 1, nse_cash: 1 };

test.each([
  [
    "the owner",
    { role: 0 },
    ["Create Admin", "MTrade Terminal", "Deposit History"],
    ["Settlement", "Daily P&L"],
  ],
  ["a master", { role: 3 }, ["Broker Bill", "Create User", "Option Sell Margin"], ["Master List"]],
  ["a broker", { role: 5 }, ["User Map", "Holdings"], ["Create User", "Option Sell Margin"]],
  [
    "a view-only admin",
    { role: 1, viewOnly: true },
    ["Super List"],
    ["Create Super", "MTrade", "MTrade Terminal"],
  ],
  [
    "a client",
    { role: 4 },
    ["Daily P&L", "Reports"],
    ["MTrade", "Holdings", "User List", "Interest Statement"],
  ],
  ["a client who pays interest", { role: 4, interest: 5 }, ["Interest Statement"], []],
  [
    "a client without wallet or equities",
    { role: 4, interest: 5, profile: {} },
    [],
    ["Interest Statement", "Deposit History"],
  ],
])("the menu of %s", (_, account, listed, missing) => {
  // The account is spread last, so a case can override the default profile and viewOnly.
  const sections = screenSections({ profile: ALL_FLAGS, viewOnly: false, ...account } as ProfileAccount);
  const titles = sections.flatMap(({ rows }) => rows.map(({ title }) => title));
  // Keeps the expected and the unwanted titles that the menu really has. The result equals
  // "listed" only if all of those are present and no unwanted one is; the menu's own order is not
  // tested.
  expect([...listed, ...missing].filter((title) => titles.includes(title))).toEqual(listed);
});

test.each([
  ["web", "VELMORA", ["Credit", "Realised P&L"]],
  ["ios", "VELMORA", ["Real Account", "Live P&L"]],
  ["ios", "DEMO", ["Virtual Practice Funds", "Simulated P&L"]],
] as const)("on %s a client of %s has %o", (system, server, labels) => {
  setPlatform({ system });
  storeSession({ server });
  // With an empty profile the values are unknown, so "--" is expected instead of a zero.
  expect(profileBalances(true, {})).toEqual(labels.map((label) => ({ label, value: "--" })));
});

// The first case shows that a margin of 0 stays "0x" and is not taken for a missing one, which the
// second case shows as "1x".
test.each([
  [{ margin_mcx: 0, lot_volume: "0", b_mcx: 20, b_mcx_volume: 900 }, "0x", "20 / Lot"],
  [{ b_mcx: 20, b_mcx_lot: 30, b_mcx_volume: "900" }, "1x", "900 / Vol"],
])("the MCX terms of %o", (profile, margin, brokerage) => {
  // For arrays toMatchObject also compares the length, so this proves that nse: 0 adds no second
  // row.
  expect(brokerageMarginRows({ mcx: 1, nse: 0, ...profile })).toMatchObject([{ margin, brokerage }]);
});

test("the gold card's sparkline and today's line", () => {
  const days = [
    { day: "2020-01-06", net: 100 },
    { day: today(), net: -200 },
  ];
  // The running sums are 100 and -100, so low is -100 and the span 200. The first y is 54 - 200 /
  // 200 * 48 = 6, the second 54 - 0 = 54; x runs from 1 to 119.
  expect(sparklinePoints(days)).toEqual([
    [1, 6],
    [119, 54],
  ]);
  expect(sparklinePoints(days.slice(1))).toEqual([]);
  expect(todayLine(days).text).toBe("▼ 200 today");
  // The last day left is a past one, so its gain of 100 must not be reported as today's.
  expect(todayLine(days.slice(0, 1)).text).toBe("No trades today");
});

test("a late load keeps a toggled switch, and a refused save takes its own back", async () => {
  storeSession();
  // The promise's executor runs at once and puts the real resolver here, which lets the test
  // decide when the load answers.
  let respond = (_: unknown) => {};
  const loaded = new Promise((resolve) => {
    respond = resolve;
  });
  // Saves answer with the strings "True" for an error and "False" for none; only the "move" key is
  // refused.
  stubBackend((operation, { key }) =>
    operation === "notify_settings" ? loaded : { error: key === "move" ? "True" : "False" },
  );
  const { result } = renderHook(() => useNotifySettings(true));
  await act(() => result.current.toggle("fsq", "force square-off"));
  expect(result.current.isOn("fsq")).toBe(false);
  respond({ error: "False", settings: { trade: 0, fsq: 1 } });
  // The load turns "trade" off, so waiting for that shows it has arrived before the next toggle.
  await waitFor(() => expect(result.current.isOn("trade")).toBe(false));
  await act(() => result.current.toggle("move", "price moves"));
  // "fsq" stays off although the load said 1, the refused "move" is on again, and "all", which the
  // load did not mention, counts as on.
  expect((["fsq", "move", "all"] as const).map(result.current.isOn)).toEqual([false, true, true]);
  expect(shownToasts.getState()).toMatchObject([
    { message: "Could not save", detail: "Turn off price moves" },
  ]);
});
