/*
 * Pins down the arithmetic of the books: how a response row becomes an entry, how totals and
 * running balances follow, and which account or period a screen starts with. Rows go through the
 * real readers, so field names and number strings are covered together with the sums. Statement
 * tests reduce each body to bare cells, with the Grand Total as the last row.
 */
import { afterEach, expect, test, vi } from "vitest";
import { readAccount } from "@/core/accounts/directory";
import type { BookFields } from "@/core/api/records";
import { firstAccount } from "./cash/cash-book";
import { runningBalance, type StatementBody, settlementBalance } from "./documents/statement-lines";
import { amountOf, isInflow, kindOf, readCashBook, readLedger, totalsOf } from "./entries";
import { chargeText, readInterest, thisWeek } from "./interest/interest";
import { applyQuickFilter } from "./ledger/ledger";

// Some tests fix the clock, and without this their date would leak into the tests after them.
afterEach(() => void vi.useRealTimers());

/**
 * Takes bare rows and wraps them as a response body, so each test lists only the fields it is
 * about.
 */
const ledger = (...data: BookFields[]) => readLedger({ data }).entries;
/** The Debit, Credit and Balance cells of the lines and of the Grand Total. */
const cells = ({ lines, ...totals }: StatementBody) => [
  ...lines.map(({ debit, credit, balance }) => [debit, credit, balance]),
  [totals.debit, totals.credit, totals.net],
];
/**
 * Marks a blank cell in the expected tables.
 */
const _ = undefined;

// The rows fix the precedence: a deposit beats a settlement, a cash deposit beats a cash
// withdrawal, and "0" counts as absent. A settlement keeps its sign, so -2500 is no inflow.
// `amount` and `khata_deposit` do not count in a ledger row.
test.each([
  [{ deposit: "500", weekly_amt: -20 }, "credit", 500, true],
  [{ deposit: "0", withdraw: 300 }, "debit", 300, false],
  [{ cash_deposit: 40, cash_withdraw: 1 }, "cashDeposit", 40, true],
  [{ cash_withdraw: 40 }, "cashWithdraw", 40, false],
  [{ weekly_amt: -2500 }, "settlement", -2500, false],
  [{ deposit: null, amount: 9, khata_deposit: 5 }, "none", 0, false],
])("the ledger entry %j is a %s", (row, ...expected) => {
  expect(ledger(row).map((entry) => [kindOf(entry), amountOf(entry), isInflow(entry)])).toEqual([expected]);
});

// A net balance of 0 is treated as not given, so the net becomes 800 - 300 = 500. A non-zero one
// is taken as it is.
test.each([
  [{ total_deposit: 800, total_withdraw: 300, net_balance: -40 }, -40],
  [{ total_deposit: 800, total_withdraw: 300, net_balance: 0 }, 500],
  [undefined, 0],
])("the net of the summary %j is %d", (summary, net) => {
  expect(readCashBook({ summary }).summary.net).toBe(net);
});

test("a cash book's balance runs in date order, and entries of the same time keep their order", () => {
  const { entries } = readCashBook({
    data: [
      { date_created: "2026-02-01 10:00:00", weekly_amt: -250 },
      { date_created: "2026-01-05 10:00:00", khata_deposit: 500 },
      { date_created: "2026-01-05 10:00:00", khata_withdraw: -500 },
    ],
  });
  // The February row came first but is counted last: 500, then 500 - 500 = 0, then 0 - 250 = -250.
  // With `magnitudes`, the withdrawal stored as -500 shows as a debit of 500.
  expect(cells(runningBalance(entries, { magnitudes: true }))).toEqual([
    [_, 500, 500],
    [500, _, 0],
    [250, _, -250],
    [750, 500, -250],
  ]);
});

test("every kind moves a ledger's balance, without binary noise", () => {
  const entries = ledger(
    { deposit: 0.1 },
    { cash_deposit: 0.2 },
    { withdraw: 0.3 },
    {},
    { weekly_amt: 2.125 },
    { cash_withdraw: 5 },
  );
  // In floating point 0.1 + 0.2 is 0.30000000000000004, so these exact values fail if the sums are
  // not rounded. Rounding to two places would fail too, because 2.125 must survive.
  expect(cells(runningBalance(entries))).toEqual([
    [_, 0.1, 0.1],
    [_, 0.2, 0.3],
    [0.3, _, 0],
    [_, _, 0],
    [_, 2.125, 2.125],
    [5, _, -2.875],
    [5.3, 2.425, -2.875],
  ]);
});

test("the phone statement's Balance column holds the settlements, which add up to its net", () => {
  const entries = ledger({ deposit: 500 }, { weekly_amt: 120 }, { cash_withdraw: -7, weekly_amt: -30 });
  // The third row fills two columns: its withdrawal is a debit of 7, while its settlement of -30
  // goes under Balance. The net is 120 - 30 = 90 and leaves the deposit out.
  expect(cells(settlementBalance(entries))).toEqual([
    [_, 500, _],
    [_, _, 120],
    [7, _, -30],
    [7, 500, 90],
  ]);
  // Cash withdrawals have a total of their own, so `debit` stays 0 although the statement shows 7
  // there.
  expect(totalsOf(entries)).toMatchObject({ credit: 500, debit: 0, cashWithdraw: 7, net: 90 });
});

test.each([
  ["all", [0, 1, 2, 3], "2026-03-01"],
  ["today", [0], "2026-03-20"],
  ["week", [0, 1, 2], "2026-03-13"],
] as const)("the filter '%s' keeps the entries %j", (filter, kept, start) => {
  // At noon on the 20th, the week reaches back to noon on the 13th. That exact second is dropped
  // and the next one is kept, which the last two times check.
  vi.setSystemTime(new Date("2026-03-20T12:00:00+05:30"));
  const times = ["2026-03-20 00:00:00", "2026-03-19 23:59:59", "2026-03-13 12:00:01", "2026-03-13 12:00:00"];
  const loaded = { start: "2026-03-01", end: "2026-03-20" };
  const all = ledger(...times.map((date_created) => ({ date_created })));
  const { entries, period } = applyQuickFilter(filter, all, loaded);
  // `indexOf` compares by identity, so the filter must hand back the same entry objects; copies
  // would give -1.
  expect([entries.map((entry) => all.indexOf(entry)), period]).toEqual([kept, { ...loaded, start }]);
});

// Default mode prefers account 7 and userwise mode avoids it, but both fall back to the first in
// the list. The numeric ids also check that `readAccount` makes strings of them, as 7 would not
// equal "7".
test.each([
  ["default", [1, 7], "7"],
  ["default", [1, 2], "1"],
  ["userwise", [7, 2], "2"],
  ["userwise", [7], "7"],
  ["userwise", [], undefined],
  ["all", [1, 7], undefined],
] as const)("in mode %s with the accounts %j, account 7 opens the cash book of %s", (mode, ids, expected) => {
  expect(
    firstAccount(
      mode,
      ids.map((id) => readAccount({ id })),
      "7",
    )?.id,
  ).toBe(expected);
});

// The rows alone give 5 + 7 = 12, with signs ignored and `int_amt` used where `interest_amount` is
// 0. A non-zero total in the summary beats the top-level one, which beats the rows. An empty
// `interest` list makes the total 0.00, without a minus sign.
test.each([
  [{}, "-12.00"],
  [{ interest_amount: 40 }, "-40.00"],
  [{ interest_amount: 40, summary: { total_interest: "250" } }, "-250.00"],
  [{ summary: { total_interest: 0 } }, "-12.00"],
  [{ interest: [] }, "0.00"],
])("the interest total with %j reads %s", (totals, expected) => {
  const data = [{ interest_amount: -5 }, { interest_amount: 0, int_amt: "7" }];
  expect(chargeText(readInterest({ data, ...totals }).totalInterest)).toBe(expected);
});

// 4 March 2026 is a Wednesday and goes back to Monday the 2nd. The 8th is a Sunday and starts on
// itself, not on the Monday before.
test.each([
  ["2026-03-04", "2026-03-02"],
  ["2026-03-08", "2026-03-08"],
])("on %s the interest statement starts on %s", (end, start) => {
  vi.setSystemTime(new Date(`${end}T12:00:00+05:30`));
  expect(thisWeek()).toEqual({ start, end });
});
