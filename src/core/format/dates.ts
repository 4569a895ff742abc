import dayjs from "dayjs";

const MONTHS = ["jan", "feb", "mar", "apr", "may", "jun", "jul", "aug", "sep", "oct", "nov", "dec"];

const DAY_FORMS = [
  /^(?<year>\d{4})[-/.](?<month>\d{1,2})[-/.](?<day>\d{1,2})(?<clock>.*)$/,
  /^(?<day>\d{1,2})[-/ ](?<month>\d{1,2}|[a-z]{3,9})[-/ ](?<year>\d{4})(?<clock>.*)$/i,
  /^(?<month>[a-z]{3,9}) (?<day>\d{1,2}),? (?<year>\d{4})(?<clock>.*)$/i,
];
const CLOCK = /^[T, ]+(\d{1,2}):(\d{2})(?::(\d{2})(\.\d+)?)? ?(am|pm)? ?(z|[+-]\d{2}:?\d{2})?$/i;

/**
 * Reads a backend date as epoch milliseconds, the same way in every browser; undefined when it is missing, invalid or
 * "0000-00-00". Accepts "2026-02-05", "05-02-2026", "05 Feb 2026" and "Feb 05, 2026", each with an optional time
 * (local unless it names a zone), and epoch milliseconds.
 */
export function readTime(value: unknown): number | undefined {
  if (typeof value === "number") return value > 0 && value < 8.64e15 ? value : undefined;
  if (typeof value !== "string") return undefined;
  const written = value.trim();
  for (const form of DAY_FORMS) {
    const parts = form.exec(written)?.groups;
    if (parts) return timeOf(parts);
  }
  return /^\d{12,13}$/.test(written) ? Number(written) : undefined;
}

function timeOf({ year, month = "", day, clock }: Record<string, string | undefined>): number | undefined {
  const monthIndex = /^\d/.test(month) ? Number(month) - 1 : MONTHS.indexOf(month.slice(0, 3).toLowerCase());
  const date = new Date(Number(year), monthIndex, Number(day));
  // Date rolls 31 February over into March instead of rejecting it.
  if (date.getFullYear() !== Number(year) || date.getMonth() !== monthIndex) return undefined;
  if (!clock) return date.getTime();

  const match = CLOCK.exec(clock);
  if (!match) return undefined;
  const [, hour, minute, second = 0, fraction = 0, half, zone] = match;
  const hours = half ? (Number(hour) % 12) + (half.toLowerCase() === "pm" ? 12 : 0) : Number(hour);
  if (hours > 23 || Number(minute) > 59 || Number(second) > 59) return undefined;
  const time = [hours, Number(minute), Number(second), Math.round(Number(fraction) * 1000)] as const;
  if (!zone) return date.setHours(...time);
  return Date.UTC(Number(year), monthIndex, Number(day), ...time) - zoneMinutes(zone) * 60_000;
}

function zoneMinutes(zone: string): number {
  if (zone.length === 1) return 0;
  const minutes = Number(zone.slice(1, 3)) * 60 + Number(zone.slice(-2));
  return zone.startsWith("-") ? -minutes : minutes;
}

/** Formats epoch milliseconds in local time with a Day.js pattern and English month names; "" without a time. */
export const formatTime = (time: number | undefined, pattern: string): string =>
  time === undefined || !Number.isFinite(time) ? "" : dayjs(time).format(pattern);

/** "just now", "5 min ago", "3 h ago", "12 d ago"; "" without a time. */
export function timeAgo(time: number | undefined, now = Date.now()): string {
  if (time === undefined) return "";
  const minutes = Math.floor((now - time) / 60_000);
  if (minutes < 1) return "just now";
  if (minutes < 60) return `${minutes} min ago`;
  if (minutes < 1440) return `${Math.floor(minutes / 60)} h ago`;
  return `${Math.floor(minutes / 1440)} d ago`;
}
