/*
 * Feeds raw answers to `readHoldings` and checks the records by valuing them at fixed prices, then
 * the segments and the number texts.
 */
import { expect, test } from "vitest";
import { computeLivePnl } from "@/core/valuation/positions";
import { figureText, readHoldings } from "./holdings";

/**
 * The average given as a text must be read as a number.
 */
const LINE = { symbol: "GOLD", symbol_id: 1, type: "mcx", buyavg: 90, sellavg: "100" };
const DOLLARS = { buyqtySharing: 1, type: "COMEX_FUTURE", dollar_rate: 80 };

test.each([
  ["a long line at the bid", { buyqtySharing: 7, sellqtySharing: "5" }, 14],
  ["a short line at the last price without an ask", { sellqtySharing: 5 }, 10],
  ["a flat line", { buyqtySharing: 5, sellqtySharing: 5 }, 0],
  ["dollars, whatever the case of the type", { ...DOLLARS, rupee_dollar: "0" }, 560],
  ["dollars that are not converted", DOLLARS, 7],
])("values %s", (_, fields, result) => {
  // The first case nets 7 - 5 = 2 bought at 90, and at a bid of 97 that makes 2 * 7 = 14.
  const { records } = readHoldings({ holding: [{ ...LINE, ...fields }] });
  expect(records.map((line) => computeLivePnl(line, { Bid: 97, LTP: 98 }))).toEqual([result]);
});

test("two expiries of one symbol are two entries of the tally", () => {
  const { records } = readHoldings({ holding: [LINE, { ...LINE, symbol_id: 2 }] });
  expect(new Set(records.map(({ id }) => id)).size).toBe(2);
});

test("only segments whose flag is 1 get a card", () => {
  // An `mcxactive` of 2 opens no card, and missing sums read as 0.
  const { segments } = readHoldings({
    buy: 9,
    optionsactive: "1",
    optionsbuy: "4",
    mcxactive: 2,
    nseactive: 0,
  });
  expect(segments).toEqual([
    { label: "TOTAL ALL", type: undefined, buy: 9, sell: 0 },
    { label: "NSE OPTIONS", type: "fo", buy: 4, sell: 0 },
  ]);
});

test("small figures keep the decimals that matter", () => {
  // From 10 upwards two decimals are kept, below that up to five.
  expect([75, 77576.4333, 1.05095, -0.004, 0].map(figureText)).toEqual([
    "75.00",
    "77576.43",
    "1.05095",
    "-0.004",
    "0.00",
  ]);
});
