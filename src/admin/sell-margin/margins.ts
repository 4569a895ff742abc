/*
 * Turns the backend's sell margin answers into the lists shown on the page, and holds the rules
 * for displaying a margin and telling whether it was changed. The rows of a segment are split by
 * `symbolId` into margins for a whole underlying and margins for single strikes.
 */
import type { AnswerOf } from "@/core/api/contract";
import type { SellMarginFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import { numberText } from "@/core/format/decimal";
import { formatTrimmed } from "@/core/format/numbers";
import { num, type ReceivedId, readReceivedId, record, records, text } from "@/core/read";

export const OPTION_SELL_TYPES = [
  { type: "fo", label: "NSE options" },
  { type: "mcx_options", label: "MCX options" },
] as const;

/**
 * Comes out as "fo" | "mcx_options". A further entry in the list above stops `readSellMargins`
 * from compiling until it reads that segment too.
 */
export type OptionType = (typeof OPTION_SELL_TYPES)[number]["type"];

/** The `symbol_id` of the margin that covers all strikes of an underlying. */
export const ALL_STRIKES = "0";

export interface SellMargin {
  underlying: string;
  symbolId: ReceivedId;
  symbol: string;
  expiry: number | undefined;
  /** Per lot; 0 means that selling is off. */
  margin: number;
}

export interface OptionStrike {
  symbolId: ReceivedId;
  symbol: string;
  expiry: number | undefined;
  lotSize: string;
}

export interface SegmentMargins {
  underlyings: { name: string; margin: number }[];
  strikes: SellMargin[];
}

const readMargin = (row: SellMarginFields): SellMargin => ({
  underlying: text(row.underlying),
  symbolId: readReceivedId(row.symbol_id),
  symbol: text(row.symbol) || text(row.underlying),
  expiry: readTime(row.expiry_date),
  margin: num(row.margin),
});

function readSegment(answer: AnswerOf<"option_sell_margin_get">, type: OptionType): SegmentMargins {
  const margins = records(answer.rows)
    .filter((row) => row.type === type)
    .map(readMargin);
  const isMain = ({ symbolId }: SellMargin) => text(symbolId) === ALL_STRIKES;
  // If an underlying has several such rows, the last one wins.
  const main = new Map(margins.filter(isMain).map(({ underlying, margin }) => [underlying, margin]));
  const listed = record(answer.underlyings)[type];
  const names = Array.isArray(listed) ? listed.map(text).filter(Boolean) : [];
  // The listed names decide what is shown: a name without a margin gets 0, and a main margin whose
  // name is not listed appears in neither list.
  return {
    underlyings: names.map((name) => ({ name, margin: main.get(name) ?? 0 })),
    strikes: margins.filter((margin) => !isMain(margin)),
  };
}

export const readSellMargins = (
  answer: AnswerOf<"option_sell_margin_get">,
): Record<OptionType, SegmentMargins> => ({
  fo: readSegment(answer, "fo"),
  mcx_options: readSegment(answer, "mcx_options"),
});

export const readStrikes = ({ strikes }: AnswerOf<"option_sell_strikes">): OptionStrike[] =>
  records(strikes).map((row) => ({
    symbolId: readReceivedId(row.symbol_id),
    symbol: text(row.symbol),
    expiry: readTime(row.expiry_date),
    lotSize: text(row.lot_size),
  }));

export const marginText = (margin: number): string => (margin > 0 ? formatTrimmed(margin) : "");

/**
 * `undefined` means untouched and is no change. A text that is no number does count as one,
 * because `undefined` equals no string; Save is thus enabled and the submit can report it.
 */
export const isMarginChanged = (typed: string | undefined, stored: number): boolean =>
  typed !== undefined && numberText(typed) !== (stored > 0 ? text(stored) : "");
