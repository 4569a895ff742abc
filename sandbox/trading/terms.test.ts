/*
 * Checks margin and brokerage on one fill per row, from the lookup of a listed instrument to the
 * amount in cents. A row gives the account, the segment's type, the symbol, the side (0 buys, 1
 * sells), quantity and rate, then the symbol's own terms and the two expected amounts. For the
 * first row, 75 × 24,000 is 1,800,000, and a margin of 36,000 means a leverage of 50.
 */
import { expect, test } from "vitest";
import { type Account, newTerms } from "../accounts/account.ts";
import { startOf } from "../market/calendar.ts";
import { Market } from "../market/market.ts";
import { brokerage, marginOf } from "./terms.ts";

const market = new Market({ clock: () => startOf(2026, 2, 18) });
const rupees = { ...newTerms, dollar_rate: 84 } as unknown as Account;
/**
 * With `isDollar` set the dollar rate of 84 no longer counts: the same gold fill blocks 1300
 * instead of 109,200.
 */
const dollars = { ...rupees, isDollar: 1 } as Account;

const terms = { margin: 0, margin_buy: 0, margin_sell: 0, brokerage: 0 };

test.each([
  [
    "a future needs its value divided by the leverage",
    rupees,
    "nse",
    "INDIA50",
    0,
    75,
    24_000,
    {},
    36_000,
    360,
  ],
  [
    "equity has its own leverage and a percentage brokerage",
    rupees,
    "nse_cash",
    "ARUVEXSTEEL",
    0,
    100,
    60,
    {},
    1200,
    3,
  ],
  [
    "dollars are converted for an account in rupees",
    rupees,
    "comex_future",
    "XAUUSD",
    1,
    50,
    2600,
    {},
    109_200,
    2.5,
  ],
  ["an account in dollars pays dollars", dollars, "comex_future", "XAUUSD", 1, 50, 2600, {}, 1300, 2.5],
  ["a bought option costs its price", rupees, "fo", "INDIA50 24300 CE", 0, 150, 200, {}, 30_000, 40],
  ["a sold option is margined like its future", rupees, "fo", "INDIA50 24300 CE", 1, 75, 200, {}, 36_450, 20],
  [
    "a fixed margin per lot overrides the leverage",
    rupees,
    "mcx",
    "GOLD",
    0,
    200,
    76_000,
    { margin: 90_000 },
    180_000,
    80,
  ],
  [
    "each side can have its own margin",
    rupees,
    "mcx",
    "GOLD",
    1,
    50,
    76_000,
    { margin: 9, margin_sell: 80_000 },
    40_000,
    20,
  ],
  [
    "a symbol can have its own brokerage",
    rupees,
    "mcx",
    "GOLD",
    0,
    100,
    76_000,
    { brokerage: 7 },
    152_000,
    7,
  ],
] as const)("%s", (_, account, type, name, buy_sell, qty, rate, own, margin, cost) => {
  const instrument = market.named(type, name);
  if (!instrument) throw new Error(`${name} is not listed.`);
  // The order matters: zeros replace the record's margins and brokerage, so that the account's
  // rates count unless the row sets its own.
  const all = { ...instrument.record, ...terms, ...own };
  expect(marginOf(account, instrument, all, { buy_sell, qty, rate })).toBe(margin * 100);
  expect(brokerage(account, instrument, all, { buy_sell, qty, rate })).toBe(cost * 100);
});
