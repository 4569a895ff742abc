/*
 * Checks opening and closing minutes on a weekday, and that a Saturday stays closed, for the
 * overall day and each exchange.
 */
import { expect, test } from "vitest";
import { EXCHANGES, isOpen, TRADING_DAY } from "./market-hours";

const MONDAY = 7;
const SATURDAY = 5;

test.each([
  [MONDAY, "09:00", ""],
  [MONDAY, "09:01", "any MCX"],
  [MONDAY, "09:16", "any NSE BSE MCX"],
  [MONDAY, "15:40", "any NSE BSE MCX"],
  [MONDAY, "15:41", "any MCX"],
  [MONDAY, "23:30", "any MCX"],
  [MONDAY, "23:31", ""],
  [SATURDAY, "12:00", ""],
])("on day %i of the month at %s these trade: %s", (day, time, expected) => {
  const [hours = 0, minutes = 0] = time.split(":").map(Number);
  // Month 8 is September. The 59 seconds show that the closing minute counts to its end: 15:40:59
  // is still open.
  const at = new Date(2026, 8, day, hours, minutes, 59);
  const open = EXCHANGES.filter((exchange) => isOpen(exchange.hours, at)).map(({ name }) => name.slice(0, 3));
  expect([isOpen(TRADING_DAY, at) && "any", ...open].filter(Boolean).join(" ")).toBe(expected);
});
