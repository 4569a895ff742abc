import dayjs from "dayjs";

const MONTHS = ["jan", "feb", "mar", "apr", "may", "jun", "jul", "aug", "sep", "oct", "nov", "dec"];

const CLOCK = String.raw`(?:[T, ]+(\d{1,2}):(\d{2})(?::(\d{2})(\.\d+)?)? ?(am|pm)? ?(z|[+-]\d{2}:?\d{2})?)?`;
const withClock = (day: RegExp) => new RegExp(`^${day.source}${CLOCK}$`, "i");

/** The numbers are the groups of year, month and day. Named groups would be much slower on long lists. */
const FORMS = [
  { pattern: withClock(/(\d{4})[-/.](\d{1,2})[-/.](\d{1,2})/), year: 1, month: 2, day: 3 },
  { pattern: withClock(/(\d{1,2})[-/ ](\d{1,2}|[a-z]{3,9})[-/ ](\d{4})/), year: 3, month: 2, day: 1 },
  { pattern: withClock(/([a-z]{3,9}) (\d{1,2}),? (\d{4})/), year: 3, month: 1, day: 2 },
];

/**
 * Reads a backend date as epoch milliseconds, the same way in every browser; undefined when it is missing, invalid or
 * "0000-00-00". Accepts "2026-02-05", "05-02-2026", "05 Feb 2026" and "Feb 05, 2026", each with an optional time
 * (local unless it names a zone or `zone` is given), and epoch milliseconds.
 */
export function readTime(value: unknown, zone?: string): number | undefined {
  if (typeof value === "number") return value > 0 && value < 8.64e15 ? value : undefined;
  if (typeof value !== "string") return undefined;
  const written = value.trim();
  for (const { pattern, year, month, day } of FORMS) {
    const match = pattern.exec(written);
    if (match)
      return timeOf(Number(match[year]), monthIndex(match[month]), Number(match[day]), match.slice(4), zone);
  }
  return /^\d{12,13}$/.test(written) ? Number(written) : undefined;
}

const monthIndex = (month = ""): number =>
  month.length <= 2 ? Number(month) - 1 : MONTHS.indexOf(month.slice(0, 3).toLowerCase());

/** Date would roll 31 February over into March instead of rejecting it. */
const isRealDay = (year: number, month: number, day: number): boolean =>
  year >= 100 &&
  month >= 0 &&
  month < 12 &&
  day >= 1 &&
  (day <= 28 || Date.UTC(year, month, day) < Date.UTC(year, month + 1));

function timeOf(
  year: number,
  month: number,
  day: number,
  clock: readonly (string | undefined)[],
  defaultZone: string | undefined,
): number | undefined {
  const [hour = 0, minute = 0, second = 0, fraction = 0, half, zone = defaultZone] = clock;
  const hours = half ? (Number(hour) % 12) + (half.toLowerCase() === "pm" ? 12 : 0) : Number(hour);
  const minutes = Number(minute);
  const seconds = Number(second);
  if (!isRealDay(year, month, day) || hours > 23 || minutes > 59 || seconds > 59) return undefined;
  const time = zone
    ? Date.UTC(year, month, day, hours, minutes - zoneMinutes(zone), seconds)
    : new Date(year, month, day, hours, minutes, seconds).getTime();
  return time + Math.round(Number(fraction) * 1000);
}

function zoneMinutes(zone: string): number {
  if (zone.length === 1) return 0;
  const minutes = Number(zone.slice(1, 3)) * 60 + Number(zone.slice(-2));
  return zone.startsWith("-") ? -minutes : minutes;
}

/** The exchanges' time. The backend counts its days and writes its times in it. */
export const EXCHANGE_ZONE = "+05:30";

/** A time as the backend writes it: a date whose local fields show exchange time, like those that `readTime` reads. */
export const exchangeTime = (time: number): Date =>
  new Date(new Date(time + zoneMinutes(EXCHANGE_ZONE) * 60_000).toISOString().slice(0, -1));

export const exchangeNow = (): Date => exchangeTime(Date.now());

/** Formats epoch milliseconds in local time with a Day.js pattern and English month names; "" without a time. */
export const formatTime = (time: number | undefined, pattern: string): string =>
  time === undefined || !Number.isFinite(time) ? "" : dayjs(time).format(pattern);

/** "just now", "5 min ago", "3 h ago", "12 d ago"; "" without a time. */
export function timeAgo(time: number | undefined, now = exchangeNow().getTime()): string {
  if (time === undefined) return "";
  const minutes = Math.floor((now - time) / 60_000);
  if (minutes < 1) return "just now";
  if (minutes < 60) return `${minutes} min ago`;
  if (minutes < 1440) return `${Math.floor(minutes / 60)} h ago`;
  return `${Math.floor(minutes / 1440)} d ago`;
}
