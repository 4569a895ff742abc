import { twoDigits } from "@/core/format/text";
import { DAY, WEEK } from "./timeframes";

const MONTHS = ["Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"];

const dateOf = (time: number) => new Date(time * 1000);
const dayText = (date: Date) => `${date.getDate()} ${MONTHS[date.getMonth()]}`;
const clockText = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;

export const isNewDay = (time: number, previous: number | undefined): boolean =>
  previous !== undefined && dateOf(time).getDate() !== dateOf(previous).getDate();

/** A label of the time axis, in local time. Intraday labels name the day when it changed since the previous one. */
export function axisLabel(time: number, previous: number | undefined, seconds: number): string {
  const date = dateOf(time);
  if (seconds >= WEEK) return `${dayText(date)} ${twoDigits(date.getFullYear() % 100)}`;
  return seconds >= DAY || isNewDay(time, previous) ? dayText(date) : clockText(date);
}

export function crosshairLabel(time: number, seconds: number): string {
  const date = dateOf(time);
  return `${dayText(date)} ${seconds >= DAY ? date.getFullYear() : clockText(date)}`;
}
