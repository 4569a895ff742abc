/*
 * Chooses the rows and the summary for a mode from the full list of days. Day and week views take
 * the newest groups up to a fixed count, while the month view first filters the days to one month.
 */
import type { Dayjs } from "dayjs";
import { type DailyPlDay, type DailyPlGroup, type DailyPlMode, groupDailyPl, sumResults } from "./days";

export interface DailyPlSummary {
  title: string;
  net: number;
  brokerage: number;
  /** What `wins` and `losses` count. */
  unit: "days" | "weeks";
  wins: number;
  losses: number;
}

export const TRENDS = {
  day: { count: 14, title: "last 14 trading days", chartTitle: "Daily trend", tick: "D" },
  week: { count: 8, title: "last 8 weeks", chartTitle: "Weekly trend", tick: "D MMM" },
};

export const daysOfMonth = (days: readonly DailyPlDay[], month: Dayjs): DailyPlDay[] =>
  days.filter(({ day }) => day.startsWith(month.format("YYYY-MM")));

function summarise(
  title: string,
  unit: DailyPlSummary["unit"],
  rows: readonly DailyPlGroup[],
): DailyPlSummary {
  const { net, brokerage } = sumResults(rows);
  // A row with a net of 0 counts as neither, so wins and losses can add up to less than the number
  // of rows.
  const wins = rows.filter((row) => row.net > 0).length;
  const losses = rows.filter((row) => row.net < 0).length;
  return { title, unit, net, brokerage, wins, losses };
}

/** The rows of a view, newest first, and its summary. The month view lists weeks but counts days. */
export function viewOf(days: readonly DailyPlDay[], mode: DailyPlMode, month: Dayjs) {
  if (mode === "month") {
    const inMonth = daysOfMonth(days, month);
    const summary = summarise(month.format("MMMM YYYY"), "days", groupDailyPl(inMonth, "day"));
    return { rows: groupDailyPl(inMonth, "week"), summary };
  }
  // Cutting from the front keeps the newest rows. Only days or weeks with records count towards
  // the limit.
  const rows = groupDailyPl(days, mode).slice(0, TRENDS[mode].count);
  return { rows, summary: summarise(TRENDS[mode].title, `${mode}s`, rows) };
}
