import { expect, test } from "vitest";
import { exchangeLabel, marketState } from "./timetable";

const day = (name: string, opens = "09:15:00", closes = "15:30:00") => ({
  id: name,
  day: name,
  opens,
  closes,
  trades: true,
});
const week = [day("Monday"), day("THURSDAY"), day("friday"), { ...day("Saturday"), trades: false }];

// 5 March 2026 is a Thursday.
test.each([
  ["05T09:14", week, false, "Opens today at 09:15"],
  ["05T09:15", week, true, "Closes today at 15:30"],
  ["05T15:30", week, false, "Opens tomorrow at 09:15"],
  ["06T18:00", week, false, "Opens Monday at 09:15"],
  ["05T23:00", [day("Thursday", "22:00", "02:00")], false, "Opens Thursday at 22:00"],
  ["05T10:00", week.slice(3), false, ""],
])("the market state on March %s", (time, schedule, isOpen, next) => {
  expect(marketState(schedule, new Date(`2026-03-${time}`))).toEqual({ isOpen, next });
});

test.each([
  ["fo", "NSE-OPTIONS"],
  ["comex", "COMEX"],
  ["us_stock", "US-STOCK"],
  ["usstock", "US-STOCK"],
  ["sgx_future", "SGX-FUTURE"],
])("the exchange %s is labelled %s", (key, label) => expect(exchangeLabel(key)).toBe(label));
