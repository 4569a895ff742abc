/*
 * Reads the daily results from an answer and sums them per day, week or month. Grouping takes a
 * key and a label function from the mode's entry, collects the records under their key and sums
 * each collection. The keys are date texts with the year first, so comparing them as strings
 * orders them by time.
 */
import dayjs from "dayjs";
import type { AnswerOf } from "@/core/api/contract";
import { fixed, roundTo } from "@/core/format/numbers";
import { dateText, formatDay } from "@/core/format/periods";
import { num, records } from "@/core/read";

/**
 * The grouping by month relies on this pattern: its first seven characters are the month's key.
 */
export const DAY_KEY = "YYYY-MM-DD";

interface Results {
  /** Positive is a gain. */
  net: number;
  pl: number;
  brokerage: number;
  trades: number;
}

/** A day with results; other days have no record. */
export interface DailyPlDay extends Results {
  day: string;
}

export interface DailyPlGroup extends Results {
  /** The day, the week's Monday, or the month as "YYYY-MM". */
  key: string;
  label: string;
  /** How many records it sums. */
  days: number;
}

export type DailyPlMode = "day" | "week" | "month";

/**
 * Rows whose day reads as an empty text are dropped, as they could not be put in any group.
 */
export const readDailyPl = (answer: AnswerOf<"daily_pl">): DailyPlDay[] =>
  records(answer.data)
    .map((row) => ({
      day: dateText(row.day, DAY_KEY),
      net: num(row.net),
      pl: num(row.pl),
      brokerage: num(row.brokerage),
      trades: num(row.trades),
    }))
    .filter(({ day }) => day);

/** 0 for a Monday, 6 for a Sunday. */
export const weekdayOf = (day: dayjs.Dayjs): number => (day.day() + 6) % 7;

/**
 * Sunday counts as the last day of its week: 2024-02-04 goes back 6 days to 2024-01-29.
 */
export const mondayOf = (day: dayjs.Dayjs): dayjs.Dayjs => day.subtract(weekdayOf(day), "day");

export const dayLabel = (day: string): string => formatDay(day, "ddd, DD MMM YYYY");

const GROUPINGS: Record<DailyPlMode, { keyOf: (day: string) => string; labelOf: (key: string) => string }> = {
  day: { keyOf: (day) => day, labelOf: dayLabel },
  week: {
    keyOf: (day) => mondayOf(dayjs(day)).format(DAY_KEY),
    labelOf: (monday) =>
      `${formatDay(monday, "DD MMM")} – ${dayjs(monday).add(6, "day").format("DD MMM YYYY")}`,
  },
  month: { keyOf: (day) => day.slice(0, 7), labelOf: (month) => formatDay(`${month}-01`, "MMMM YYYY") },
};

/**
 * Only `net` is rounded, to two decimals and after summing. Rounding to 6 places first removes
 * floating-point noise: 1.005 * 100 is 100.49999999999999, which must count as 100.5 to give 1.01.
 * No rows give zeros.
 */
export function sumResults(rows: readonly Results[]): Results {
  const sum = (field: keyof Results) => rows.reduce((total, row) => total + row[field], 0);
  // Halves go up, also below 0: -0.125 gives -0.12. Adding 0 turns -0 into 0.
  const net = Math.round(roundTo(sum("net") * 100, 6)) / 100 + 0;
  return { net, pl: sum("pl"), brokerage: sum("brokerage"), trades: sum("trades") };
}

/** One row per day, week or month that has records, newest first. */
export function groupDailyPl(days: readonly DailyPlDay[], mode: DailyPlMode): DailyPlGroup[] {
  const { keyOf, labelOf } = GROUPINGS[mode];
  const groups = new Map<string, DailyPlDay[]>();
  for (const record of days) {
    const key = keyOf(record.day);
    groups.set(key, [...(groups.get(key) ?? []), record]);
  }
  // Keys in a Map are unique, so the comparison needs no case for equal ones.
  return [...groups]
    .map(([key, members]) => ({ key, label: labelOf(key), days: members.length, ...sumResults(members) }))
    .sort((a, b) => (a.key < b.key ? 1 : -1));
}

/**
 * If a day occurs twice, the later record wins.
 */
export const indexByDay = (days: readonly DailyPlDay[]): Map<string, DailyPlDay> =>
  new Map(days.map((record) => [record.day, record]));

/**
 * The leading 0 makes an empty list give 0 instead of -Infinity. Callers that divide by the result
 * must handle that 0.
 */
export const largestNet = (rows: readonly Results[]): number =>
  Math.max(0, ...rows.map(({ net }) => Math.abs(net)));

/** With the typographic minus. */
export const signOf = (amount: number): string => (amount < 0 ? "−" : "+");

/** For calendar cells: "+950", "+15k", "−2.0L". */
export function formatPlShort(amount: number): string {
  const magnitude = Math.abs(amount);
  if (magnitude >= 100_000)
    return `${signOf(amount)}${fixed(magnitude / 100_000, magnitude < 1_000_000 ? 1 : 0)}L`;
  if (magnitude >= 1000) return `${signOf(amount)}${fixed(magnitude / 1000, 0)}k`;
  // The sign comes from the rounded amount, so -0.2 gives "+0" and not a minus before a zero.
  return signOf(roundTo(amount, 0)) + fixed(magnitude, 0);
}
