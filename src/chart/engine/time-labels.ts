import { exchangeTime } from "@/core/format/dates";
import { twoDigits } from "@/core/format/text";
import { DAY, WEEK } from "./timeframes";

const MONTHS = ["Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"];

/** Days and longer bars begin at the exchange's midnight and carry its date; shorter ones show the device's time. */
const dateOf = (time: number, seconds = 0) =>
  seconds >= DAY ? exchangeTime(time * 1000) : new Date(time * 1000);
const dayText = (date: Date) => `${date.getDate()} ${MONTHS[date.getMonth()]}`;
const clockText = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;

export const isNewDay = (time: number, previous: number | undefined): boolean =>
  previous !== undefined && dateOf(time).getDate() !== dateOf(previous).getDate();

/** A label of the time axis. Intraday labels name the day when it changed since the previous one. */
export function axisLabel(time: number, previous: number | undefined, seconds: number): string {
  const date = dateOf(time, seconds);
  if (seconds >= WEEK) return `${dayText(date)} ${twoDigits(date.getFullYear() % 100)}`;
  return seconds >= DAY || isNewDay(time, previous) ? dayText(date) : clockText(date);
}

export function crosshairLabel(time: number, seconds: number): string {
  const date = dateOf(time, seconds);
  return `${dayText(date)} ${seconds >= DAY ? date.getFullYear() : clockText(date)}`;
}
