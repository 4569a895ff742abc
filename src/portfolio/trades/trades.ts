import type { ApiAnswer } from "@/core/api/client";
import { roundTo } from "@/core/format/numbers";
import { num, text } from "@/core/read";
import { type Entry, readEntries } from "../records";

/** An executed trade. `type` says what it did to its position. */
export type Trade = Entry;

/** Names under which some answers carry a field, in the order in which they are looked for. */
const OTHER_NAMES = {
  symbol: ["symbol_name", "name"],
  buy_sell: ["order_type"],
  qty: ["quantity"],
  rate: ["price"],
  type: ["status"],
  brokerage_user_amt: ["comm", "brokerage"],
  profit_loss: ["pl"],
  date_created: ["created_at", "date"],
};

function underOwnNames(trade: Trade): Trade {
  const named: Trade = { ...trade };
  for (const [field, others] of Object.entries(OTHER_NAMES))
    named[field] ??= others.map((name) => trade[name]).find((value) => value !== undefined && value !== null);
  return named;
}

/** Whether a trade opened a position or added to it; any other reduced or closed one. */
export const isOpening = ({ type }: Trade): boolean => type === "NEW" || type === "ADDED";

export const volumeOf = (trades: readonly Trade[]): number =>
  roundTo(trades.reduce((sum, { amount }) => sum + num(amount), 0));

/** The trades of a period with what they came to. */
export interface TradeBook {
  trades: readonly Trade[];
  booked: number;
  brokerage: number;
  interest: number;
}

export const readTradeBook = (answer: ApiAnswer): TradeBook => ({
  trades: readEntries<Trade>(answer.trade).map(underOwnNames),
  booked: num(answer.booked),
  brokerage: num(answer.brokerage),
  interest: num(answer.weekly_interest),
});

/** The net figure of every trade summary: the commission comes off a profit and is added to anything else. */
export function computeNetM2m(booked: unknown, brokerage: unknown): number {
  const result = num(booked);
  return roundTo(result > 0 ? result - num(brokerage) : result + num(brokerage));
}

/** A price as it was received, without its sign. */
export const rateText = (rate: unknown): string => text(rate).replace(/^-/, "");
