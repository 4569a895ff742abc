import dayjs, { type Dayjs } from "dayjs";
import { text } from "../read";

/** Two days of the device's calendar as "YYYY-MM-DD", which compare in the order of time. */
export interface Period {
  start: string;
  end: string;
}

const dayText = (date: Dayjs): string => date.format("YYYY-MM-DD");
const period = (start: Dayjs, end: Dayjs): Period => ({ start: dayText(start), end: dayText(end) });

/** From so many days ago until today; 0 is today alone. */
export const lastDays = (ago: number): Period => period(dayjs().subtract(ago, "day"), dayjs());

export const today = (): string => lastDays(0).end;

export function yesterday(): Period {
  const { start } = lastDays(1);
  return { start, end: start };
}

/** Sunday to Saturday, so many weeks back. */
export function week(back = 0): Period {
  const day = dayjs().subtract(back, "week");
  return period(day.startOf("week"), day.endOf("week"));
}

/** From this week's Monday until today; a Sunday still belongs to the Monday before it. */
export const weekFromMonday = (): Period => lastDays((dayjs().day() + 6) % 7);

export const month = (): Period => period(dayjs().startOf("month"), dayjs().endOf("month"));

export interface Preset {
  label: string;
  period: Period;
}

/** The preset that a period is. One that ends after today is still found when a date field has cut it to today. */
export function presetOf({ start, end }: Period, presets: readonly Preset[]): Preset | undefined {
  const isCut = end === today();
  const fits = (preset: Preset, isExact: boolean) =>
    start === preset.period.start &&
    (end === preset.period.end || (!isExact && isCut && preset.period.end > end));
  return presets.find((preset) => fits(preset, true)) ?? presets.find((preset) => fits(preset, false));
}

/** A day or moment from outside; "" when it names none. */
export function dateText(value: unknown, pattern: string): string {
  const written = text(value).trim();
  const date = dayjs(written);
  return written && !written.startsWith("0000") && date.isValid() ? date.format(pattern) : "";
}

/** "05 Feb 2026" */
export const formatDay = (day: string, pattern = "DD MMM YYYY"): string => dayjs(day).format(pattern);

/** "01 Mar – 31 Mar 2025" */
export const formatPeriod = ({ start, end }: Period): string =>
  `${formatDay(start, "DD MMM")} – ${formatDay(end)}`;
