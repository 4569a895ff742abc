/*
 * Pins down the arithmetic behind the staff's figures: position quantities, trade totals and short
 * trades. The raw records mix numbers, numeric strings, alternative field names and gaps, so the
 * readers are tested together with the sums.
 */
import { expect, test } from "vitest";
import { documentText } from "@/core/documents/columns";
import { readPositions, readTradeBook } from "@/portfolio";
import { quantitiesOf } from "./positions/quantities";
import { shortTradesWorkbook } from "./short-trades/documents";
import { arrange, readShortTrades, shortTradeTotals } from "./short-trades/short-trades";
import { totalsOf } from "./trades/totals";

test("quantities keep their fractions, and the top symbol is the first of equals", () => {
  const positions = readPositions([
    { symbol: "BTC", buy_sell: 0, qty: 0.1 },
    { symbol: "ETH", buy_sell: "0", qty: "0.2" },
    { symbol: "SOL", buy_sell: 1, quantity: 0.2 },
  ]);
  // Plain floating point would give 0.30000000000000004 for 0.1 + 0.2, so the exact 0.3 requires
  // rounded sums. ETH and SOL tie at 0.2, and ETH wins by coming first.
  expect(quantitiesOf(positions)).toEqual({
    buy: { count: 2, qty: 0.3 },
    sell: { count: 1, qty: 0.2 },
    net: 0.1,
    top: { symbol: "ETH", qty: 0.2 },
  });
  expect(quantitiesOf([]).top).toEqual({ symbol: "-", qty: 0 });
});

test("trade totals sum the shown rows; only an empty response supplies its own", () => {
  const response = { booked: 900, brokerage: 90 };
  const book = readTradeBook({
    ...response,
    trade: [{ profit_loss: "0.1", brokerage_user_amt: 2 }, { pl: 0.2, comm: 1 }, { profit_loss: 500 }],
  });
  // Two of three rows are shown: 0.1 + 0.2 and 2 + 1, without the 500 of the third.
  expect(totalsOf(book, book.trades.slice(0, 2))).toEqual({ booked: 0.3, brokerage: 3 });
  // Here the book has trades but none is shown, so the totals are 0, not the response's 900 and
  // 90.
  expect(totalsOf(book, [])).toEqual({ booked: 0, brokerage: 0 });
  expect(totalsOf(readTradeBook(response), [])).toEqual(response);
});

const shortTrades = readShortTrades({
  data: [
    {
      symbol: "C",
      trade_duration_minutes: 5.04,
      profit_loss: 120,
      booked: 0,
      qty: 2.7,
      rate: 1.0845,
      brokerage: 4,
    },
    { symbol: "A", trade_duration_minutes: "5", profit_loss: 120, booked: 80, qty: 1 },
    { symbol: "B", profit_loss: -40, qty: 0.5, brokerage: "1.5" },
  ],
});

// B has no duration and counts as 0 minutes, so it passes each limit. C at 5.04 falls outside "5".
// By P&L, C and A tie at 120 and keep their original order.
test.each([
  ["all", "duration", "BAC"],
  ["5", "symbol", "AB"],
  ["1", "duration", "B"],
  ["all", "pnl", "CAB"],
] as const)("short trades up to %s minutes by %s are %s", (maxTime, order, symbols) => {
  expect(
    arrange(shortTrades, maxTime, order)
      .map(({ symbol }) => symbol)
      .join(""),
  ).toBe(symbols);
});

// C's booked 0 counts as missing too, so booked is 120 + 80 - 40 = 160. The average is (5.04 + 5 +
// 0) / 3, shown as 3.3.
test("a short trade without a booked amount counts with its result", () => {
  expect(shortTradeTotals(shortTrades)).toEqual({
    count: 3,
    pnl: 200,
    qty: 4.2,
    booked: 160,
    brokerage: 5.5,
    averageMinutes: "3.3",
  });
});

// The rate keeps four decimals and the quantity one, while P&L is fixed to two and 5.04 minutes
// becomes 5.0.
test("documents keep the decimals of rates and quantities", () => {
  const { columns, rows } = shortTradesWorkbook(shortTrades);
  const [first] = rows.map((row) => columns.map((column) => documentText(column, row)));
  expect(first).toEqual(["1", "C", "SELL", "1.0845", "2.7", "120.00", "5.0", "N/A"]);
});
