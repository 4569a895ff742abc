import type { ApiAnswer } from "@/core/api/client";
import { formatTime, readTime } from "@/core/format/dates";
import { type Fields, firstOf, num, optionalNum, records, text } from "@/core/read";
import { sideOf } from "@/core/valuation/positions";

export interface LogEntry {
  /** Its place in the response, which keys its row even when ids are missing. */
  place: number;
  time: number | undefined;
}

/** An order event, with the message that the order was answered with. */
export interface TradeLogEntry extends LogEntry {
  symbol: string;
  isBuy: boolean;
  qty: string;
  rate: number;
  message: string;
}

export interface Location {
  latitude: number;
  longitude: number;
  label: string;
}

export interface LoginLogEntry extends LogEntry {
  ip: string;
  deviceId: string;
  device: string;
  userAgent: string;
  loggedIn: number | undefined;
  loggedOut: number | undefined;
  location: Location | undefined;
}

export const readTradeLog = (answer: ApiAnswer): TradeLogEntry[] =>
  records(answer.data).map((row, place) => ({
    place,
    time: readTime(row.date_created),
    symbol: text(row.symbol),
    isBuy: sideOf(row.buy_sell) === "buy",
    qty: text(row.qty),
    rate: num(row.rate),
    message: text(row.msg),
  }));

/** The coordinates come from another account's device and end up in an address: only numbers in range count. */
function readLocation(row: Fields): Location | undefined {
  const [latitude, longitude] = [optionalNum(row.latitude), optionalNum(row.longitude)];
  if (!latitude || !longitude || Math.abs(latitude) > 90 || Math.abs(longitude) > 180) return undefined;
  return { latitude, longitude, label: text(row.username) || "User" };
}

export const readLoginLog = (answer: ApiAnswer): LoginLogEntry[] =>
  records(answer.data).map((row, place) => ({
    place,
    time: readTime(firstOf(row, "date_created", "timestamp")),
    ip: text(firstOf(row, "ip_address", "ip")) || "0.0.0.0",
    deviceId: text(row.deviceid),
    device: text(row.device),
    userAgent: text(row.user_agent),
    loggedIn: readTime(text(row.login_date) || row.date_created),
    loggedOut: readTime(row.log_out_date),
    location: readLocation(row),
  }));

export const timestampOf = ({ time }: LogEntry): string => formatTime(time, "DD MMM YYYY | hh:mm A") || "--";

export const clockText = (time: number | undefined): string => formatTime(time, "hh:mm A") || "--";
