/*
 * Checks the reading of backend dates and the wording of ages. Where no zone is given, reading and
 * formatting both use local time, so the device's zone cancels out.
 */
import { expect, test } from "vitest";
import { formatTime, readTime, timeAgo } from "./dates";

test.each([
  ["2026-02-05", "2026-02-05 00:00:00"],
  ["2026-02-05 14:03:09", "2026-02-05 14:03:09"],
  ["2026.02.05 14:03", "2026-02-05 14:03:00"],
  ["05-02-2026 02:03:09 PM", "2026-02-05 14:03:09"],
  ["05-Feb-2026 12:30 am", "2026-02-05 00:30:00"],
  ["Feb 05, 2026", "2026-02-05 00:00:00"],
  ["0000-00-00 00:00:00", ""],
  ["2026-02-31", ""],
  ["2026-02-05 25:00", ""],
  ["Week 1", ""],
  [null, ""],
])("reads %s as local time", (value, expected) => {
  expect(formatTime(readTime(value), "YYYY-MM-DD HH:mm:ss")).toBe(expected);
});

// Both name the same moment: 14:00 less 5:30 is 08:30 UTC, and the fraction .25 is 250 ms, not 25.
test.each(["2026-02-05T08:30:00.250Z", "2026-02-05T14:00:00.25+05:30"])("honours the zone of %s", (value) => {
  expect(readTime(value)).toBe(Date.UTC(2026, 1, 5, 8, 30, 0, 250));
});

test("a date without a zone can be read in another one than the device's", () => {
  const moment = Date.UTC(2026, 1, 5, 8, 30);
  // The second argument is only a default, so the "Z" in the next case overrides it.
  expect(readTime("2026-02-05 14:00:00", "+05:30")).toBe(moment);
  expect(readTime("2026-02-05 08:30:00Z", "+05:30")).toBe(moment);
});

test.each([
  [-500, "just now"],
  [59, "just now"],
  [3599, "59 min ago"],
  [3660, "1 h ago"],
  [86_400, "1 d ago"],
])("formats an age of %d seconds", (seconds, expected) => {
  expect(timeAgo(1e12 - seconds * 1000, 1e12)).toBe(expected);
});
