/*
 * Checks how a deal is named in messages: dealLabel for kind, symbol, expiry, size and price, and
 * ofClient for the owner, which depends on the role in the session.
 */
import { expect, test } from "vitest";
import { storeSession } from "@/core/session/testing";
import { readPendingOrder } from "./pending/orders";
import { readPosition } from "./positions/positions";
import { dealLabel, ofClient } from "./records";
import { readTrade } from "./trades/trades";

/**
 * A `buy_sell` of 0 reads as a buy, 1 as a sell.
 */
const GOLD = { id: 1, symbol: "GOLD", expiry_date: "2026-08-05", qty: 30, buy_sell: 0, username: "asha" };

// The expiry is left out when the symbol already carries it or the date is all zeros. Without a
// price only the size stays in brackets, and `lot` supplies it when `qty` is absent.
test.each([
  [readPosition({ ...GOLD, rate: 95432.5 }), "BUY GOLD 05 Aug (30 at 95432.5)"],
  [readPendingOrder({ ...GOLD, price: 95100, limit_sl: 0 }), "BUY LIMIT GOLD 05 Aug (30 at 95100)"],
  [readPendingOrder({ ...GOLD, price: 95100, limit_sl: 1 }), "BUY STOP LOSS GOLD 05 Aug (30 at 95100)"],
  [readTrade({ ...GOLD, buy_sell: 1, rate: 95100, type: "NEW" }), "SELL GOLD 05 Aug (30 at 95100)"],
  [readPosition({ ...GOLD, symbol: "GOLD05AUGFUT", rate: 1 }), "BUY GOLD05AUGFUT (30 at 1)"],
  [readPosition({ symbol: "TCS", expiry_date: "0000-00-00", qty: 5, buy_sell: 1 }), "SELL TCS (5)"],
  [readPosition({ symbol: "TCS", lot: 5, buy_sell: 1 }), "SELL TCS (5)"],
])("a deal is told from its neighbours: %#", (deal, label) => {
  expect(dealLabel(deal)).toBe(label);
});

test.each([
  ["3", GOLD, " of asha"],
  ["3", { user_id: 8 }, " of User 8"],
  ["3", {}, ""],
  ["4", GOLD, ""],
])("for role %s, the deal %j is named%s", (userType, row, expected) => {
  // Must precede ofClient, which reads the role from the session; "4" is the client's own login
  // and gets no name.
  storeSession({ userType });
  expect(ofClient(readPosition(row))).toBe(expected);
});
