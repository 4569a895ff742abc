/*
 * Checks the path of a trade from the backend's answer to what users read: parsing under
 * alternative field names, the text written to documents, the totals and the sort order. One
 * sample answer with a closing and an opening trade is parsed once and shared, so tests copy its
 * trades instead of changing them.
 */
import { expect, test } from "vitest";
import { documentText } from "@/core/documents/columns";
import { keyedColumns, sortRows } from "@/core/table/columns";
import { TRADE_COLUMNS } from "./columns";
import { computeNetM2m, readTradeBook, type Trade, volumeOf } from "./trades";

// At exactly zero the commission is added, as for a loss. The last row needs the rounding, since
// plain subtraction of 0.2 from 300.1 leaves a stray binary fraction.
test.each([
  [300, 20, 280],
  [-300, 20, -280],
  [0, 20, 20],
  [300.1, 0.2, 299.9],
])("booked %s and commission %s come to %s", (booked, brokerage, net) => {
  expect(computeNetM2m(booked, brokerage)).toBe(net);
});

/** The first trade uses the usual field names, the second their alternatives. */
const answer = {
  trade: [
    {
      symbol: "EURUSD",
      buy_sell: 1,
      qty: "0.5",
      rate: 1.0845,
      standing_rate: 1.08,
      type: "CLOSED",
      new_deposit: -1234.5,
      amount: "54225",
      profit_loss: -12.005,
      brokerage_user_amt: 0,
      date_created: "2026-02-05 09:30:01",
      trade_duration_minutes: 12,
      other: "",
    },
    {
      name: "GOLD",
      order_type: "BUY",
      quantity: 100,
      price: 76290,
      standing_rate: 5,
      status: "NEW",
      created_at: "2026-02-04 10:00:00",
      comm: 12,
      amount: 0.1,
    },
  ],
};
const { trades } = readTradeBook(answer);
const [closing, opening] = trades as [Trade, Trade];

test("reads trades under all their field names, and gives those without an id distinct keys", () => {
  expect(opening).toMatchObject({
    symbol: "GOLD",
    side: "buy",
    qty: 100,
    rate: 76290,
    type: "NEW",
    commission: 12,
    createdAt: "2026-02-04 10:00:00",
  });
  // Neither record has an id, so the row's index has to tell them apart; a constant fallback would
  // give both the same key.
  expect(opening.id).not.toBe(closing.id);
});

const columns = keyedColumns(TRADE_COLUMNS);

test("writes rates with all their decimals, money with its sign, and quantities with their fraction", () => {
  const written = (trade: Trade) =>
    Object.fromEntries(columns.map((column) => [column.key, documentText(column, trade)]));
  // -12.005 rounds away from zero to "-12.01", and the empty remark is written as dashes.
  expect(written(closing)).toMatchObject({
    symbol: "EURUSD",
    qty: "0.5",
    open: "1.08",
    rate: "1.0845",
    balance: "-1,234.50",
    volume: "54,225.00",
    type: "CLOSED",
    comm: "0.00",
    pl: "-12.01",
    other: "--",
    date: "05-02-2026",
    time: "09:30:01 (12m)",
  });
  // The opening record does carry a `standing_rate` of 5, which must not show as its open price.
  expect(written(opening)).toMatchObject({ open: "--", rate: "76,290.00", time: "10:00:00" });
  expect(volumeOf(trades)).toBe(54225.1);
});

test.each<[string, Partial<Trade>[]]>([
  ["pl", [{ pnl: 5 }, { pnl: 10 }, { pnl: -20 }]],
  ["open", [{ type: "NEW", openRate: 9 }, { openRate: 5 }, { openRate: 7 }]],
])("sorts %s by what the column shows", (key, changes) => {
  // Each case lists its trades in the expected ascending order. The rest comes from the closing
  // trade, so a row without its own type counts as closing.
  const sorted = changes.map((change) => ({ ...closing, ...change }));
  // Reversed first, so that a sort that does nothing would fail.
  expect(sortRows(sorted.toReversed(), columns, { key, direction: "asc" })).toEqual(sorted);
});
