/*
 * Checks the preset periods against a fixed clock, since all of them are counted from the current
 * day. That day is India's whatever the device's zone, which the cases around midnight verify.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { readTime, timeAgo } from "./dates";
import { formatPeriod, lastDays, month, presetOf, today, week, weekFromMonday, yesterday } from "./periods";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());
/**
 * 13:00 in India is 07:30 UTC, far enough from midnight that both have the same date.
 */
const on = (day: string) => vi.setSystemTime(new Date(`${day}T13:00:00+05:30`));

test("counts weeks from Sunday, and from Monday where a screen says so", () => {
  on("2026-03-01"); // a Sunday
  expect(week()).toEqual({ start: "2026-03-01", end: "2026-03-07" });
  expect(week(1)).toEqual({ start: "2026-02-22", end: "2026-02-28" });
  expect(weekFromMonday()).toEqual({ start: "2026-02-23", end: "2026-03-01" });
  on("2026-03-02");
  // This period ends today, so on a Monday it is a single day, whereas `week` runs on to Saturday.
  expect(weekFromMonday()).toEqual({ start: "2026-03-02", end: "2026-03-02" });
  expect(yesterday()).toEqual({ start: "2026-03-01", end: "2026-03-01" });
  expect(formatPeriod(month())).toBe("01 Mar – 31 Mar 2026");
  expect(formatPeriod({ start: "2026-12-28", end: "2027-01-03" })).toBe("28 Dec 2026 – 03 Jan 2027");
});

test.each(["UTC", "Asia/Dubai", "Asia/Kolkata", "America/New_York"])("in %s a day is India's", (zone) => {
  vi.stubEnv("TZ", zone);
  vi.setSystemTime(new Date("2026-03-31T23:59:59+05:30"));
  expect(today()).toBe("2026-03-31");
  // The age is 10 minutes and 59 seconds, rounded down. It holds in each zone because both times
  // carry India's clock in their local fields.
  expect(timeAgo(readTime("2026-03-31 23:49:00"))).toBe("10 min ago");
  vi.setSystemTime(new Date("2026-04-01T00:00:00+05:30"));
  expect([today(), month().start, yesterday().end]).toEqual(["2026-04-01", "2026-04-01", "2026-03-31"]);
  vi.unstubAllEnvs();
});

test("recognises a preset, also after its end was clamped to today", () => {
  on("2026-03-04");
  const presets = [
    { label: "Today", period: lastDays(0) },
    { label: "This week", period: week() },
    { label: "This month", period: month() },
  ];
  const named = (start: string, end: string) => presetOf({ start, end }, presets)?.label;
  expect(named("2026-03-04", "2026-03-04")).toBe("Today");
  expect(named("2026-03-01", "2026-03-31")).toBe("This month");
  // The week and the month both start on 1 March here, so a period cut off at today fits either,
  // and the week is expected.
  expect(named("2026-03-01", "2026-03-04")).toBe("This week");
  // The 3rd is neither a preset's own end nor today, so nothing matches.
  expect(named("2026-03-01", "2026-03-03")).toBeUndefined();
});
