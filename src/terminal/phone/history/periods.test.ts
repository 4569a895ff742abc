/*
 * Checks that customRange limits custom dates to today and swaps them when they are out of order.
 */
import { afterEach, expect, test, vi } from "vitest";
import { customRange } from "./periods";

afterEach(() => vi.useRealTimers());

test.each([
  ["2030-01-10", "2029-12-01", "2029-12-01", "2029-12-05"],
  ["2029-11-01", "", "2029-11-01", "2029-12-05"],
])("custom dates from %s to %s end by today and are in order", (from, to, start, end) => {
  // Months count from 0 in this constructor, so 11 is December and today is 2029-12-05 in both
  // cases.
  vi.setSystemTime(new Date(2029, 11, 5, 12));
  expect(customRange({ start: from, end: to })).toEqual({ key: "custom", start, end });
});
