/*
 * Reads the raw rows of the trade and login logs into typed entries and formats their times. Both
 * readers follow one path: pick each value from its possible field names, convert it, then attach
 * keys that the lists use to tell rows apart. Times stay numeric or undefined in the entries and
 * become text only when shown.
 */
import type { AnswerOf } from "@/core/api/contract";
import type { LoginFields } from "@/core/api/records";
import { formatTime, readTime } from "@/core/format/dates";
import { firstOf, num, records, text } from "@/core/read";
import { type Keyed, withKeys } from "@/core/table/keyed";
import { sideOf } from "@/core/valuation/positions";
import { type Coordinates, hasPosition, readCoordinates } from "../map";

export interface LogEntry {
  /**
   * Undefined when the row's date is missing or unreadable; the formatters below then show a
   * placeholder.
   */
  time: number | undefined;
}

/** An order event, with the server's response message. */
export interface TradeLogEntry extends LogEntry {
  symbol: string;
  isBuy: boolean;
  qty: string;
  rate: number;
  message: string;
  /** The symbol and rate in documents, which prefer these fields when a row has both. */
  script: string;
  price: number;
}

export interface Location extends Coordinates {
  label: string;
}

export interface LoginLogEntry extends LogEntry {
  hasFailed: boolean;
  ip: string;
  deviceId: string;
  device: string;
  userAgent: string;
  loggedIn: number | undefined;
  loggedOut: number | undefined;
  location: Location | undefined;
  /** Address, agent, place and date as received. */
  searchTexts: string[];
}

export const readTradeLog = ({ data }: AnswerOf<"trade_logs">): Keyed<TradeLogEntry>[] => {
  // The paired fields look up the same two names in opposite order. A row with symbol "A" and
  // script "B" keeps both; a row with just one of them fills both fields with it.
  const entries = records(data).map((row) => ({
    time: readTime(firstOf(row, "date_created", "timestamp")),
    symbol: text(firstOf(row, "symbol", "script")),
    isBuy: sideOf(row.buy_sell) === "buy",
    qty: text(firstOf(row, "qty", "quantity")),
    rate: num(firstOf(row, "rate", "price")),
    message: text(row.msg),
    script: text(firstOf(row, "script", "symbol")),
    price: num(firstOf(row, "price", "rate")),
  }));
  // Two events of one symbol at the same time give the same text, so it is not unique by itself.
  return withKeys(entries, ({ time, symbol }) => `${time} ${symbol}`);
};

function readLocation(row: LoginFields): Location | undefined {
  const coordinates = readCoordinates(row);
  return hasPosition(coordinates) ? { ...coordinates, label: text(row.username) || "User" } : undefined;
}

/**
 * Each inner list yields one search text, from the first name that has a value. A row with a
 * device is therefore not searchable by its user agent.
 */
const SEARCHED_FIELDS: readonly (keyof LoginFields)[][] = [
  ["ip_address", "ip"],
  ["device", "user_agent", "deviceid"],
  ["location", "remarks"],
  ["date_created", "timestamp"],
];

export const readLoginLog = ({ data }: AnswerOf<"login_logs">): Keyed<LoginLogEntry>[] => {
  // Only a status of "0" or "failed", in whichever case, marks a failure.
  const entries = records(data).map((row) => ({
    time: readTime(firstOf(row, "date_created", "timestamp")),
    hasFailed: ["0", "failed"].includes(text(row.status).toLowerCase()),
    ip: text(firstOf(row, "ip_address", "ip")) || "0.0.0.0",
    deviceId: text(row.deviceid),
    device: text(row.device),
    userAgent: text(row.user_agent),
    loggedIn: readTime(firstOf(row, "login_date", "date_created", "timestamp")),
    loggedOut: readTime(row.log_out_date),
    location: readLocation(row),
    searchTexts: SEARCHED_FIELDS.map((names) => text(firstOf(row, ...names))),
  }));
  return withKeys(entries, ({ time, ip }) => `${time} ${ip}`);
};

export const NO_ENTRIES: never[] = [];

/**
 * Callers may choose their own placeholder, as the phone's login card does with a long dash.
 */
export const timestampOf = ({ time }: LogEntry, missing = "--"): string =>
  formatTime(time, "DD MMM YYYY | hh:mm A") || missing;

export const clockText = (time: number | undefined): string => formatTime(time, "hh:mm A") || "--";
