/*
 * Checks the totals of a trade history, the text for a price move and the lookup of a trade's
 * instrument.
 */
import { expect, test } from "vitest";
import { setSymbol } from "@/core/symbols/symbols";
import type { Trade } from "@/portfolio";
import { priceMove, tradeTotals } from "./deals";
import { instrumentOf } from "./instruments";
import { tradesOf } from "./testing";

// Net is 100 + 50 = 150 and the commission paid is 15, so gross is 165. One profit is given as
// text on purpose.
test("the history's gross profit is the net with the commission added back", () => {
  const trades = tradesOf(
    { profit_loss: 100, brokerage_user_amt: 10 },
    { profit_loss: "50", brokerage_user_amt: 5 },
  );
  expect(tradeTotals(trades)).toEqual({ gross: 165, commission: -15, net: 150 });
  expect(tradeTotals([])).toEqual({ gross: 0, commission: 0, net: 0 });
});

// From 200 to 201.15 is 1.15, or 115 points at 2 digits, and 0.575% of the opening price.
test.each([
  ["buy", 200, 201.15, "Δ = 115 (0.58%)"],
  ["sell", 200, 201, "Δ = -100 (-0.50%)"],
  ["buy", 200, undefined, "Δ = 0 (0.00%)"],
  ["sell", 0, 201, "Δ = 0 (0.00%)"],
] as const)("a %s from %d to %s", (side, open, close, text) =>
  expect(priceMove(side, open, close, 2).text).toBe(text),
);

test("a trade outside the market list takes its segment from the symbol lists", () => {
  setSymbol({ live_symbol_mcx: [{ symbol_id: 7, type: "mcx", lot_size: 100 }] });
  const trade = tradesOf({ symbol_id: "7" })[0] as Trade;
  // The empty market list forces the fallback to the symbol lists.
  expect(instrumentOf(trade, [])).toMatchObject({ id: "7", name: "GOLD", type: "mcx", lotSize: 100 });
});
