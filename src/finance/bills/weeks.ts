import dayjs from "dayjs";
import { exchangeNow, readTime } from "@/core/format/dates";
import { formatDay, week } from "@/core/format/periods";

export const BILL_DATE = "MMM DD, YYYY";

/** A week as bills name it: "Dec 13, 2026 - Dec 19, 2026". */
export function weekText(weeksBack = 0, pattern = BILL_DATE): string {
  const { start, end } = week(weeksBack);
  return `${formatDay(start, pattern)} - ${formatDay(end, pattern)}`;
}

/** Compares the dates, not the text: a backend's week may start on another day than ours. */
export function isCurrentWeek(weekRange: string): boolean {
  const [first, last] = weekRange.split(" - ").map((day) => readTime(day));
  if (first === undefined || last === undefined) return false;
  const today = dayjs(exchangeNow());
  return !today.isBefore(first, "day") && !today.isAfter(last, "day");
}

/** `isCurrentWeek` for one pass over many bills, which share a handful of weeks. */
export function currentWeekTest(): (weekRange: string) => boolean {
  const results = new Map<string, boolean>();
  return (weekRange) => {
    if (!results.has(weekRange)) results.set(weekRange, isCurrentWeek(weekRange));
    return results.get(weekRange) === true;
  };
}
