import type { AnswerOf } from "@/core/api/contract";
import type { TradeFields } from "@/core/api/records";
import { grouped, roundTo, sumOf } from "@/core/format/numbers";
import { firstOf, num, optionalNum, records, text } from "@/core/read";
import { type Deal, readDeal } from "../records";

/** An executed trade. */
export interface Trade extends Deal {
  /** A second name of the symbol, which some lists prefer. */
  searchName: string;
  /** What it did to its position: "NEW" or "ADDED"; any other word reduced or closed it. */
  type: string;
  positionId: string;
  rate: number;
  /** The entry rate of the position that it reduced; 0 for an opening trade. */
  openRate: number;
  volume: number;
  pnl: number;
  commission: number;
  /** The account's balance after the trade. */
  balance: number;
  remark: string;
  /** How long the closed units were held. */
  minutesHeld: number | undefined;
}

/**
 * A new column of trades starts here. Each table, card and document of trades is a `TradeColumns`, so the compiler names all
 * that lack it. The tables' column choice is stored under these keys: do not rename them.
 */
export type TradeColumn =
  | "symbol"
  | "qty"
  | "open"
  | "rate"
  | "balance"
  | "volume"
  | "type"
  | "comm"
  | "pl"
  | "other"
  | "date"
  | "time";

/**
 * The columns of a table or document, or the fields of a card, in their order there. `Without` names those that it leaves
 * out or shows in another place. It may have more of its own.
 */
export type TradeColumns<Column, Without extends TradeColumn = never> = Record<
  Exclude<TradeColumn, Without>,
  Column
> &
  Record<string, Column>;

export const readTrade = (row: TradeFields, index = 0): Trade =>
  Object.assign(readDeal(row, firstOf(row, "id", "trade_id") ?? `#${index}`), {
    segment: "",
    searchName: text(firstOf(row, "symbol_name", "symbol")),
    type: text(firstOf(row, "type", "status")),
    positionId: text(row.standing_id),
    qty: num(firstOf(row, "qty", "quantity", "qty_order")),
    rate: num(firstOf(row, "rate", "price")),
    openRate: num(row.standing_rate),
    volume: num(row.amount),
    pnl: num(firstOf(row, "profit_loss", "pl")),
    commission: num(firstOf(row, "brokerage_user_amt", "comm", "brokerage")),
    balance: num(row.new_deposit),
    remark: text(row.other),
    minutesHeld: optionalNum(row.trade_duration_minutes),
  });

export const isOpening = ({ type }: Trade): boolean => type === "NEW" || type === "ADDED";

export const volumeOf = (trades: readonly Trade[]): number => sumOf(trades, ({ volume }) => volume, 2);

/** The response of `load_trade`. */
export interface TradeBook {
  trades: readonly Trade[];
  booked: number;
  brokerage: number;
  interest: number;
}

export const readTradeBook = (answer: AnswerOf<"load_trade">): TradeBook => ({
  trades: records(firstOf(answer, "trade", "data")).map(readTrade),
  booked: num(answer.booked),
  brokerage: num(answer.brokerage),
  interest: num(answer.weekly_interest),
});

export const NO_TRADES = readTradeBook({});

/** The net figure of every trade summary: the commission comes off a profit and is added to anything else. */
export const computeNetM2m = (booked: number, brokerage: number): number =>
  roundTo(booked > 0 ? booked - brokerage : booked + brokerage);

/** Grouped like money, but a forex rate keeps all its decimals. */
export const rateText = (rate: number): string => grouped(Math.abs(rate), 2, 8);

/** The same without grouping, for documents. */
export const plainRate = (rate: number): string => rateText(rate).replaceAll(",", "");
