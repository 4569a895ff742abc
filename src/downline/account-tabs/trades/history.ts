/*
 * Turns the answer of "load_trade" into a book of totals plus its trades, and derives the results
 * and time text that the screen and the exported statements share. Each trade keeps both the
 * numbers used for sums and a record of which figures really came, so that a missing amount can be
 * told from a zero.
 */
import type { AnswerOf } from "@/core/api/contract";
import type { TradeFields } from "@/core/api/records";
import { roundTo } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { optionalNum, records } from "@/core/read";
import { computeNetM2m, readTrade, readTradeBook, type Trade, type TradeBook } from "@/portfolio";

export interface HistoryTrade extends Trade {
  /** Undefined where the backend sent no figure: the list shows "--" there, while sums count it as 0. */
  given: Record<"rate" | "balance" | "volume" | "commission", number | undefined>;
}

export interface TradeHistory extends TradeBook {
  trades: readonly HistoryTrade[];
}

/**
 * Object.assign extends the very object that readTrade made. A row without brokerage_user_amt gets
 * given.commission undefined, which the table shows as "--".
 */
const readHistoryTrade = (row: TradeFields, index: number): HistoryTrade =>
  Object.assign(readTrade(row, index), {
    given: {
      rate: optionalNum(row.rate),
      balance: optionalNum(row.new_deposit),
      volume: optionalNum(row.amount),
      commission: optionalNum(row.brokerage_user_amt),
    },
  });

/**
 * Hands readTradeBook just the totals, since the rows are mapped here with their `given` figures;
 * the later `trades` key replaces whatever the spread brought.
 */
export const readTradeHistory = ({
  trade,
  booked,
  brokerage,
  weekly_interest,
}: AnswerOf<"load_trade">): TradeHistory => ({
  ...readTradeBook({ booked, brokerage, weekly_interest }),
  trades: records(trade).map(readHistoryTrade),
});

/**
 * An answer with no fields, read once when the module loads, so the readers above must accept
 * missing values.
 */
export const NO_HISTORY = readTradeHistory({});

/** Of the whole response, whatever the search. */
export const resultsOf = ({ booked, brokerage, interest }: TradeBook) => ({
  gross: roundTo(booked - interest),
  commission: -brokerage,
  net: computeNetM2m(booked, brokerage),
});

/** "14:05:09 (12m)"; empty without a date. */
export function tradeTime({ createdAt, minutesHeld }: Trade): string {
  // An empty time text is returned as it is, whatever the minutes; 0 minutes held leaves the time
  // without brackets.
  const time = dateText(createdAt, "HH:mm:ss");
  return time && minutesHeld ? `${time} (${minutesHeld}m)` : time;
}
