/*
 * Checks how raw rows of the `home` answer become entries, and how the helpers for filters, fund
 * cards and upline chains treat those entries. The rows go through `readHomeSummary` first, so
 * reading and helper are tested together. Nothing is rendered and no session is needed.
 */
import { expect, test } from "vitest";
import type { HomeFundFields } from "@/core/api/records";
import { describeFunds } from "./cards/fund-texts";
import { uplineChain } from "./cards/uplines";
import { filterFunds, filterTrades } from "./filters";
import { readHomeSummary } from "./summary";

/**
 * Sides and results come both as strings and as numbers, and have to be read alike. A and C tie at
 * 10 to show what sorting does with equal results.
 */
const { trades } = readHomeSummary({
  trade: [
    { symbol: "A", buy_sell: "0", profit_loss: "10" },
    { symbol: "B", buy_sell: 1, profit_loss: -5 },
    { symbol: "C", buy_sell: 0, profit_loss: 10 },
  ],
});

// Joining the symbols checks the order as well as the selection. The two TOP filters drop nothing:
// the gainers run 10, 10, -5 and the losers -5, 10, 10, with A before C in both.
test.each([
  ["BUY", "AC"],
  ["SELL", "B"],
  ["TOP GAINER", "ACB"],
  ["TOP LOSER", "BAC"],
  ["ALL", "ABC"],
] as const)("the filter %s leaves %s", (filter, symbols) => {
  expect(
    filterTrades(trades, filter)
      .map(({ symbol }) => symbol)
      .join(""),
  ).toBe(symbols);
});

// The rows carry neither a username nor a time, so the text that their keys are made from is the
// same for all three.
test("trades of one client in the same second get different keys", () => {
  expect(new Set(trades.map(({ key }) => key)).size).toBe(3);
});

const funds = (...rows: HomeFundFields[]) => readHomeSummary({ recentTransactions: rows }).funds;

// Only the listed fields are compared. The cases cover the digit grouping of 150000 as
// "+1,50,000", a reference of 20 characters cut to its first eight and last six, an unknown type
// shown without a sign, and a ledger entry whose remark supplies the name after "by".
test.each([
  [
    { transaction_type: "PayIn", amount: "150000", status: "1", payment_id: "ABCDEFGHIJKLMNOPQRST" },
    { amount: "+1,50,000", status: "Verified", reference: "ABCDEFGH...OPQRST", route: "/DepositList" },
  ],
  [
    { transaction_type: "payout", amount: 10.5, status: 2 },
    { amount: "-10.50", status: "Rejected", reference: "N/A", route: "/WithdrawalList" },
  ],
  [
    { transaction_type: "bonus", amount: 5 },
    { amount: "5", kind: "bonus", status: "Pending" },
  ],
  [
    {
      transaction_type: "deposit",
      source: "ledger",
      ledger_id: 9,
      ledger_kind: "cash",
      remarks: "FUND Deposited by ravi",
    },
    { kind: "Cash Deposit", status: "by ravi", reference: "L9", route: "/Ledger" },
  ],
])("the card of %o", (row, shown) => {
  expect(funds(row).map(describeFunds)).toMatchObject([shown]);
});

test("an entry of another kind is neither a deposit nor a withdrawal", () => {
  const all = funds({ transaction_type: "bonus" }, { transaction_type: "Withdrawal" });
  expect((["all", "deposit", "withdrawal"] as const).map((kind) => filterFunds(all, kind).length)).toEqual([
    2, 0, 1,
  ]);
});

// Bare base64 gets a PNG prefix and a ready JPEG data URL passes unchanged; the SVG and the script
// URL give the empty text that means no receipt.
test.each([
  ["iVBORw0K", "data:image/png;base64,iVBORw0K"],
  ["data:image/jpeg;base64,/9j/", "data:image/jpeg;base64,/9j/"],
  ["data:image/svg+xml,<svg/>", ""],
  ["javascript:alert(1)", ""],
])("the receipt %s is shown as %o", (base64, receipt) => {
  expect(funds({ base64 })).toMatchObject([{ receipt }]);
});

// The row has no super, so that level is missing from each chain. "ravi" is also the row's broker,
// and then the chain ends at Broker without naming him again as User.
test.each([
  [0, "asha", ["Admin", "Master", "Broker", "User"]],
  [2, "asha", ["Master", "Broker", "User"]],
  [2, "ravi", ["Master", "Broker"]],
  [3, "ravi", []],
  [5, "asha", []],
])("role %i sees the chain of %s as %o", (role, username, words) => {
  const row = { username, admin_username: "top", master_username: "mia", broker_username: "ravi" };
  const { squareOffs } = readHomeSummary({ recentfsq: [row] });
  expect(squareOffs.flatMap((entry) => uplineChain(entry, role)).map(({ level }) => level.word)).toEqual(
    words,
  );
});
