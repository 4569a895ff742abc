import dayjs, { type Dayjs } from "dayjs";
import { exchangeNow, formatTime, readTime } from "./dates";

/** A range of the backend's days as "YYYY-MM-DD", so they can be compared as strings. */
export interface Period {
  start: string;
  end: string;
}

const now = (): Dayjs => dayjs(exchangeNow());
const dayText = (date: Dayjs): string => date.format("YYYY-MM-DD");
const period = (start: Dayjs, end: Dayjs): Period => ({ start: dayText(start), end: dayText(end) });

/** From `ago` days ago until today; 0 is today only. */
export const lastDays = (ago: number): Period => period(now().subtract(ago, "day"), now());

export const pastSevenDays = (): Period => lastDays(6);

export const today = (): string => lastDays(0).end;

export function yesterday(): Period {
  const { start } = lastDays(1);
  return { start, end: start };
}

/** Sunday to Saturday, `back` weeks ago. */
export function week(back = 0): Period {
  const day = now().subtract(back, "week");
  return period(day.startOf("week"), day.endOf("week"));
}

/** From this week's Sunday until today. */
export const weekToDate = (): Period => lastDays(now().day());

/** From this week's Monday until today; a Sunday still belongs to the Monday before it. */
export const weekFromMonday = (): Period => lastDays((now().day() + 6) % 7);

export const month = (): Period => period(now().startOf("month"), now().endOf("month"));

/** The usual week is requested up to its Saturday, but neither a date input nor a heading or document goes beyond today. */
export const untilToday = ({ start, end }: Period): Period => ({ start, end: end < today() ? end : today() });

export interface Preset {
  label: string;
  period: Period;
}

/** The preset matching a period. A preset that ends in the future also matches when its end was clamped to today. */
export function presetOf({ start, end }: Period, presets: readonly Preset[]): Preset | undefined {
  const endsToday = end === today();
  const fits = (preset: Preset, isExact: boolean) =>
    start === preset.period.start &&
    (end === preset.period.end || (!isExact && endsToday && preset.period.end > end));
  return presets.find((preset) => fits(preset, true)) ?? presets.find((preset) => fits(preset, false));
}

/** Reads and formats a backend date in one step; "" when it is missing or invalid. */
export const dateText = (value: unknown, pattern: string): string => formatTime(readTime(value), pattern);

/** "05 Feb 2026" */
export const formatDay = (day: string, pattern = "DD MMM YYYY"): string => dateText(day, pattern);

/** "01 Mar – 31 Mar 2025", or "28 Dec 2026 – 03 Jan 2027" */
export const formatPeriod = ({ start, end }: Period): string =>
  `${formatDay(start, start.slice(0, 4) === end.slice(0, 4) ? "DD MMM" : undefined)} – ${formatDay(end)}`;

export const isSamePeriod = (one: Period, other: Period): boolean =>
  one.start === other.start && one.end === other.end;
