/*
 * Checks the bills from the raw response up to the hook that the screens use. The table tests feed
 * single rows through the readers and compare the week test, the card figures and the interest
 * flag. Others pin down stable keys and the messenger link. The last two run `useBills` against a
 * stubbed backend and follow the current week and the chosen account through a series of changes,
 * where each step builds on the state left by the one before.
 */
import { act, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import type { BillFields } from "@/core/api/records";
import { stubBackend } from "@/core/api/testing";
import type { Fields } from "@/core/read";
import { storeSession } from "@/core/session/testing";
import { readBillBook } from "./bills";
import { BILL_LEVEL } from "./levels";
import { cardFigures } from "./panel/card-figures";
import { telegramLink } from "./panel/share";
import { bookOf } from "./testing";
import { useBills } from "./useBills";
import { isCurrentWeek, weekText } from "./weeks";

// Clock and globals are shared by the tests in this file, so a date or stub left in place would
// leak into the next one.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// Both ends of the range count in full, from the first midnight to the last millisecond of the
// closing day. A text without two readable dates is never current.
test.each([
  ["Dec 01, 2025 - Dec 07, 2025", "2025-12-01T00:00:00", true],
  ["Dec 01, 2025 - Dec 07, 2025", "2025-12-07T23:59:59.999", true],
  ["Dec 01, 2025 - Dec 07, 2025", "2025-12-08T00:00:00", false],
  ["Dec 01, 2025 - Dec 07, 2025", "2025-11-30T23:59:59", false],
  ["Dec 01, 2025", "2025-12-01T12:00:00", false],
  ["first - last", "2025-12-01T12:00:00", false],
])("%j at %s is current: %s", (weekRange, now, expected) => {
  // The explicit offset fixes the instant, so the result does not hang on the time zone of the
  // machine running the test.
  vi.setSystemTime(new Date(`${now}+05:30`));
  expect(isCurrentWeek(weekRange)).toBe(expected);
});

// Amounts are stored from the clients' side, so sharing and net change sign on an upline's card:
// 250 becomes "-250.00". A loss of 0.001 is rounded before its sign is judged and so counts as a
// profit of zero. The user rows expect 150 - 200 = -50 and 150 - 20 = 130.
test.each([
  ["master", { profit_loss: -1500 }, "Gross Trading P&L|Loss|-1,500.00|sell"],
  ["master", { profit_loss: -0.001 }, "Gross Trading P&L|Profit|+0.00|buy"],
  ["master", { sharing: 30 }, "Sharing (30%)|Credit|+0.00|buy"],
  ["broker", { sharing: 30, sharing_amount: "12.5" }, "Sharing|Debit|-12.50|sell"],
  ["master", { commission_return: -50 }, "Comm. Return|Rebate|-50.00|sell"],
  ["master", {}, "Net Settlement|Receivable (To Receive)|+0.00|buy"],
  ["master", { net_profit_loss: 250 }, "Net Settlement|Payable (To Pay)|-250.00|sell"],
  ["user", { profit_loss: 150, commission: 200 }, "Net Result (After Comm.)|Net Loss|-50.00|sell"],
  ["user", { profit_loss: 150, interest: 20 }, "Net Result (After Comm. & Interest)|Net Profit|+130.00|buy"],
] as const)("a %s card of %j shows %s", (key, row, expected) => {
  const { bills, form } = bookOf(key, [row]);
  const figures = bills.map((bill) => cardFigures(bill, form)).flatMap(({ tiles, net }) => [...tiles, net]);
  expect(figures.map(({ title, badge, amount, tone }) => [title, badge, amount, tone].join("|"))).toContain(
    expected,
  );
});

// Only supers go by `nse_cash`, and only the number 1 counts: the string "1" hides the interest
// even with an amount of 5. The other levels ignore the flag and need a nonzero amount in some
// bill.
test.each([
  ["super", {}, 1, true],
  ["super", { interest_amount: 5 }, "1", false],
  ["master", {}, 1, false],
  ["broker", { interest_amount: 5 }, 0, true],
  ["admin", { interest_amount_net: "5.00" }, undefined, true],
] as const)("%s bills of %j with nse_cash %j show the interest: %s", (key, row, nse_cash, expected) => {
  expect(bookOf(key, [row], { nse_cash }).form.showsInterest).toBe(expected);
});

// Bill 6 occurs under both accounts and moves from first to second place in its own. A key built
// from the position, or from the id alone, would fail to identify it.
test("a bill keeps its key when another account and a newer bill come before it", () => {
  const bill = { id: 6, weekRange: weekText(1) };
  const lastKeyOf = (...master_bills: BillFields[]) =>
    readBillBook({ data: { master_bills } }, BILL_LEVEL.master).accounts.at(-1)?.bills.at(-1)?.key;
  expect(
    lastKeyOf(
      { master_id: 1, weekly_bills: [bill] },
      { master_id: 2, weekly_bills: [{ id: 7, weekRange: weekText() }, bill] },
    ),
  ).toBe(lastKeyOf({ master_id: 2, weekly_bills: [bill] }));
});

// Reading the link back through `searchParams` decodes it, so an unescaped "&" in the period would
// cut the text short. Both queries have to go from the address, the one before the hash and the
// one inside it.
test("a messenger link carries the encoded text and the page without its query", () => {
  history.replaceState(null, "", "/?server=X#/AdminBill?tab=1");
  const { bills } = bookOf("admin", [{ weekRange: "a&b", net_profit_loss: 1234.5 }]);
  expect(bills.map((bill) => Object.fromEntries(new URL(telegramLink(bill)).searchParams))).toEqual([
    {
      url: `${location.origin}/#/AdminBill`,
      text: "*ADMIN INVOICE INV-70*\nPeriod: a&b\nNet Settlement: -1,234.50",
    },
  ]);
});

test("bills that stay open over the week's end then mark the new week's", async () => {
  const weeks = ["Dec 13, 2026 - Dec 19, 2026", "Dec 20, 2026 - Dec 26, 2026"];
  // Only `Date` is faked. `waitFor` relies on real timers and would stall if those were frozen
  // too.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2026-12-19T23:59+05:30") });
  storeSession({ userType: "2" });
  const master_bills = [{ master_id: 1, weekly_bills: weeks.map((weekRange) => ({ weekRange })) }];
  stubBackend(() => ({ error: "False", data: { master_bills } }));
  const { result } = renderHook(() => useBills(BILL_LEVEL.master));
  const current = () => result.current.chosenBills.find(({ isCurrent }) => isCurrent)?.weekRange;
  await waitFor(() => expect(current()).toBe(weeks[0]));
  vi.setSystemTime(new Date("2026-12-20T00:01+05:30"));
  // The clock has moved two minutes, past midnight, but `isCurrent` is set when a bill is read.
  // The event stands for the user returning to the page, and it alone must bring the mark to the
  // new week.
  act(() => void document.dispatchEvent(new Event("visibilitychange")));
  await waitFor(() => expect(current()).toBe(weeks[1]));
});

// Broker 1 has no bill of the current week, broker 2 has one of its two there, and broker 3 has
// none at all but can be found by its super's username.
test("the choice moves to the first shown account and stays there", async () => {
  storeSession({ userType: "0" });
  const requests: Fields[] = [];
  const broker_bills = [
    { broker_id: 1, weekly_bills: [{ weekRange: weekText(1) }] },
    { broker_id: 2, weekly_bills: [{ weekRange: weekText(1) }, { weekRange: weekText() }] },
    { broker_id: 3, super_username: "North" },
  ];
  stubBackend((_, data) => {
    requests.push(data);
    return { error: "False", data: { broker_bills } };
  });
  const { result } = renderHook(() => useBills(BILL_LEVEL.broker));
  const shown = () => [result.current.chosen?.id, result.current.chosenBills.length];
  await waitFor(() => expect(shown()).toEqual(["1", 1]));
  // One request has gone out, and it carries no filter.
  expect(requests.map((data) => Object.keys(data).sort())).toEqual([["id", "server", "token", "username"]]);

  // The filter drops broker 1, so the choice moves to 2 and shows one bill. Switching it off
  // brings back both bills, but the choice does not jump back to 1.
  act(() => result.current.setCurrentOnly(true));
  expect(shown()).toEqual(["2", 1]);
  act(() => result.current.setCurrentOnly(false));
  expect(shown()).toEqual(["2", 2]);
  // The order counts. "south" matches nothing and clears the choice, which is why the empty query
  // then lands on the first account instead of returning to 3.
  for (const [query, id] of [
    ["nor", "3"],
    ["nor ", "3"],
    ["south", undefined],
    ["", "1"],
  ] as const) {
    act(() => result.current.search.setQuery(query));
    expect(result.current.chosen?.id).toBe(id);
  }
});
