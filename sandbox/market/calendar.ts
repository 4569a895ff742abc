/** The exchanges' own clock: Indian time, wherever this machine stands. */
export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
/** The close of a day is the price at which this time begins. */
export const LAST_HALF_HOUR = 30 * MINUTE;
const OFFSET = 5.5 * HOUR;

/** The beginning of the exchanges' day that holds a moment. */
export const dayStart = (time: number): number => Math.floor((time + OFFSET) / DAY) * DAY - OFFSET;

/** A moment as a date whose UTC fields read as the exchanges' calendar. */
export const exchangeDate = (time: number): Date => new Date(time + OFFSET);

/** The moment at which a date of the exchanges' calendar begins. */
export const startOf = (year: number, month: number, day: number): number =>
  Date.UTC(year, month, day) - OFFSET;

/** "YYYY-MM-DD" on the exchanges' calendar. */
export const dateText = (time: number): string => exchangeDate(time).toISOString().slice(0, 10);
