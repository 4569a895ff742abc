/** Exchange time is Indian Standard Time, whatever the machine's time zone. */
export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
/** A day's close is the price this long before midnight. */
export const LAST_HALF_HOUR = 30 * MINUTE;
const OFFSET = 5.5 * HOUR;

/** The start of the exchange day that contains `time`. */
export const dayStart = (time: number): number => Math.floor((time + OFFSET) / DAY) * DAY - OFFSET;

/** A date whose UTC fields show exchange time. */
export const exchangeDate = (time: number): Date => new Date(time + OFFSET);

/** Midnight of a date in exchange time. */
export const startOf = (year: number, month: number, day: number): number =>
  Date.UTC(year, month, day) - OFFSET;

/** "YYYY-MM-DD" in exchange time. */
export const dateText = (time: number): string => exchangeDate(time).toISOString().slice(0, 10);
