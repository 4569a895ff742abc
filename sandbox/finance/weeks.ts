import dayjs from "dayjs";
import { timestamp, withinDays } from "../server/days.ts";

/** Sunday to Saturday, in exchange time. */
export interface Week {
  /** "YYYY-MM-DD". */
  start: string;
  end: string;
  /** "Dec 13, 2026 - Dec 19, 2026". */
  label: string;
  includes(moment: string): boolean;
}

/** Cached by day. Every day of a week gives the same object, so weeks can be compared and used as keys. */
const weeks = new Map<string, Week>();

export function weekOf(moment: string): Week {
  const day = moment.slice(0, 10);
  const known = weeks.get(day);
  if (known) return known;
  const sunday = dayjs(day).day(0);
  const saturday = sunday.day(6);
  const [start, end] = [sunday.format("YYYY-MM-DD"), saturday.format("YYYY-MM-DD")];
  const label = `${sunday.format("MMM DD, YYYY")} - ${saturday.format("MMM DD, YYYY")}`;
  const week = weeks.get(start) ?? { start, end, label, includes: withinDays(start, end) };
  weeks.set(start, week).set(day, week);
  return week;
}

export const currentWeek = (): Week => weekOf(timestamp());

export const weeksAgo = (count: number): Week => weekOf(timestamp(dayjs().subtract(count, "week").toDate()));
