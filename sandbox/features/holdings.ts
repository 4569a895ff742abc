/*
 * Merges the positions of a viewer's clients into one line per symbol, then derives averages, net
 * quantities and totals from those lines. Each line keeps the full quantity, the viewer's share of
 * it and the value for both sides. Values stay in the currency of the contract until the totals
 * are formed. One function answers all four operations, so the result depends on the caller and
 * not on the operation's name.
 */
import type { HoldingAnswer, HoldingFields } from "../../src/core/api/records.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Call, Feature } from "../feature.ts";
import { mayTradeSegment } from "../market/flags.ts";
import { segments } from "../market/segments.ts";
import { type Answer, success } from "../server/answers.ts";
import { heldBy } from "../trading/books.ts";
import { clientsOf } from "../trading/clients.ts";
import { units } from "../trading/money.ts";
import { shareOf } from "../trading/sharing.ts";
import { conversion, dollarRateOf } from "../trading/terms.ts";

/** Segments that have their own totals, with their field prefix in the response. */
const words = new Map<string, "nse" | "nsecash" | "mcx" | "options" | "comex" | "crypto" | "forex">([
  ["nse", "nse"],
  ["nse_cash", "nsecash"],
  ["mcx", "mcx"],
  ["fo", "options"],
  ["comex_future", "comex"],
  ["crypto_future", "crypto"],
  ["forex_future", "forex"],
]);

interface Line {
  fields: HoldingFields;
  type: string;
  buy: { qty: number; shared: number; value: number };
  sell: { qty: number; shared: number; value: number };
  /** Converts the line's values to the viewer's currency. */
  rate: number;
}

function linesOf(broker: Broker, viewer: Account): Line[] {
  const lines = new Map<number, Line>();
  for (const client of clientsOf(broker, viewer)) {
    // A share of 25 percent becomes 0.25, so a client's 10 units add 10 to qty and 2.5 to shared.
    // A viewer's own positions count in full.
    const share = client === viewer ? 1 : shareOf(broker, viewer, client) / 100;
    for (const { symbol_id, symbol, type, expiry_date, buy_sell, qty, rate } of heldBy(broker, client)) {
      // The first position of a symbol creates its line, and later ones, of the same or another
      // client, add to it.
      const line: Line = lines.get(symbol_id) ?? {
        fields: { symbol_id, symbol, expiry_date, type: type === "nse_cash" ? "nsecash" : type },
        type,
        buy: { qty: 0, shared: 0, value: 0 },
        sell: { qty: 0, shared: 0, value: 0 },
        rate: conversion(viewer, type),
      };
      const side = buy_sell === 0 ? line.buy : line.sell;
      side.qty = units(side.qty + qty);
      side.shared = units(side.shared + qty * share);
      // Summing quantity times rate gives a weighted average later: 10 at 100 and 30 at 120 make
      // 4,600, which over 40 units is 115.
      side.value += qty * rate;
      lines.set(symbol_id, line);
    }
  }
  return [...lines.values()];
}

function holdings({ caller }: Call, broker: Broker): Answer<HoldingAnswer> {
  const lines = linesOf(broker, caller);
  // Without a type, all lines count. Rounding follows the summing, so the rounded segment totals
  // may not add up exactly to the overall one.
  const total = (side: "buy" | "sell", type?: string) =>
    Math.round(
      lines
        .filter((line) => type === undefined || line.type === type)
        .reduce((sum, line) => sum + line[side].value * line.rate, 0),
    );
  const bySegment: HoldingAnswer = {};
  for (const segment of segments) {
    const word = words.get(segment.type);
    // A segment without a prefix gets no fields of its own, but its lines still count in the
    // overall totals.
    if (!word) continue;
    bySegment[`${word}buy`] = total("buy", segment.type);
    bySegment[`${word}sell`] = total("sell", segment.type);
    bySegment[`${word}active`] = mayTradeSegment(caller, segment) ? 1 : 0;
  }
  return success("", {
    holding: lines.map(
      ({ fields, buy, sell }): HoldingFields => ({
        ...fields,
        buyqty: buy.qty,
        sellqty: sell.qty,
        buyqtySharing: buy.shared,
        sellqtySharing: sell.shared,
        netqtySharing: units(buy.shared - sell.shared),
        qty: units(buy.qty - sell.qty),
        buyavg: buy.qty > 0 ? buy.value / buy.qty : 0,
        sellavg: sell.qty > 0 ? sell.value / sell.qty : 0,
        rupee_dollar: 0,
        dollar_rate: dollarRateOf(caller),
      }),
    ),
    buy: total("buy"),
    sell: total("sell"),
    ...bySegment,
  });
}

export default {
  operations: {
    holding_admin: holdings,
    holding_super: holdings,
    holding_master: holdings,
    holding_broker: holdings,
  },
} satisfies Feature;
