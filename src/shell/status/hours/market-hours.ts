/*
 * Holds the trading hours of the exchanges, tells whether a given moment falls within them and
 * formats them for display. Times are plain minutes after midnight, so comparing and formatting
 * need no dates.
 */
import { exchangeNow } from "@/core/format/dates";
import { twoDigits } from "@/core/format/text";

/** Minutes after midnight in exchange time, both included. */
type Hours = readonly [from: number, to: number];

/**
 * In minutes this is 556 to 940.
 */
const INDIAN_SHARES: Hours = [9 * 60 + 16, 15 * 60 + 40];
const COMMODITIES: Hours = [9 * 60 + 1, 23 * 60 + 30];

/** From the first market's opening to the last one's close. */
export const TRADING_DAY = COMMODITIES;

export interface Exchange {
  name: string;
  segments: readonly string[];
  hours: Hours;
}

export const EXCHANGES: readonly Exchange[] = [
  {
    name: "NSE (National Stock Exchange)",
    segments: ["NSE-FUTURE", "NSE-EQUITY", "NSE-OPTIONS"],
    hours: INDIAN_SHARES,
  },
  {
    name: "BSE (Bombay Stock Exchange)",
    segments: ["BSE-FUTURE", "BSE-EQUITY", "BSE-OPTIONS"],
    hours: INDIAN_SHARES,
  },
  {
    name: "MCX (Multi Commodity Exchange)",
    segments: ["MCX-FUTURE", "MCX-OPTIONS", "MCX-EQUITY"],
    hours: COMMODITIES,
  },
];

/** Monday to Friday; holidays are not known here. */
export function isOpen([from, to]: Hours, at = exchangeNow()): boolean {
  // `getDay` gives 0 for Sunday and 6 for Saturday. The date's local fields are read, so `at` must
  // hold exchange time in them.
  const isWeekday = at.getDay() >= 1 && at.getDay() <= 5;
  // Seconds are dropped, which keeps the market open throughout its closing minute.
  const minute = at.getHours() * 60 + at.getMinutes();
  return isWeekday && minute >= from && minute <= to;
}

/**
 * 556 gives 9 and 16, hence "09:16".
 */
const clockText = (minutes: number): string =>
  [Math.floor(minutes / 60), minutes % 60].map(twoDigits).join(":");

/** "09:16 - 15:40" */
export const hoursText = (hours: Hours): string => hours.map(clockText).join(" - ");
