/*
 * Turns a history period, preset or custom, into a start and an end day, and names the range for
 * display. Days are YYYY-MM-DD texts, which sort in the same order as the dates, so plain text
 * comparison is enough.
 */
import dayjs from "dayjs";
import { type Period, today } from "@/core/format/periods";
import type { TerminalRange } from "../../state/useTerminalData";

/**
 * back and unit are what presetRange subtracts from today; a back of 0 makes the range start and
 * end today.
 */
export const HISTORY_PERIODS = [
  { key: "today", label: "Today", back: 0, unit: "day" },
  { key: "week", label: "Last week", back: 7, unit: "day" },
  { key: "month", label: "Last month", back: 1, unit: "month" },
  { key: "3m", label: "Last 3 months", back: 3, unit: "month" },
  { key: "6m", label: "Last 6 months", back: 6, unit: "month" },
  { key: "year", label: "Last year", back: 1, unit: "year" },
] as const;

/**
 * On 2029-12-05 the week preset starts on 2029-11-28 and ends on 2029-12-05.
 */
export const presetRange = ({ key, back, unit }: (typeof HISTORY_PERIODS)[number]): TerminalRange => ({
  key,
  start: dayjs(today()).subtract(back, unit).format("YYYY-MM-DD"),
  end: today(),
});

/** Days that are empty or in the future become today, and the two are put in order. */
export function customRange({ start, end }: Period): TerminalRange {
  // The check for an empty day must come first, because an empty text sorts before today and would
  // otherwise pass as a past day.
  const limit = (day: string) => (day && day < today() ? day : today());
  const [from, to] = [limit(start), limit(end)];
  return { key: "custom", ...(from <= to ? { start: from, end: to } : { start: to, end: from }) };
}

/**
 * The key "custom" matches no preset, so such a range is labelled with its two days.
 */
export const rangeLabel = ({ key, start, end }: TerminalRange): string =>
  HISTORY_PERIODS.find((period) => period.key === key)?.label ?? `${start} – ${end}`;
