/*
 * Checks the opening state, the exchange labels and the saving of changed hours. The first two
 * tables call pure functions; the last one runs saveHours against a stubbed backend and records
 * what it sends. That table needs a stored session and a stubbed backend before the save, and
 * afterEach removes both so no case leaks into the next.
 */
import { afterEach, expect, test, vi } from "vitest";
import { stubBackend } from "@/core/api/testing";
import { emptyDevice, storeSession } from "@/core/session/testing";
import { saveHours } from "./actions";
import { exchangeLabel, marketState } from "./timetable";

afterEach(() => {
  emptyDevice();
  vi.unstubAllGlobals();
});

const day = (name: string, opens = "09:15:00", closes = "15:30:00") => ({
  id: name,
  day: name,
  opens,
  closes,
  trades: true,
});
/**
 * Mixed case checks that day names match regardless of case. Tuesday, Wednesday and Sunday have no
 * row, and Saturday has one that does not trade, so Friday evening has to skip ahead to Monday.
 */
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

// The first pair is the hours the row was showing, the second what the backend holds by now. In
// the first case the new opening 11:00 is saved with the backend's 16:00, not the outdated 17:00.
test.each([
  [
    "a time that goes with today's other one",
    ["10:00", "17:00"],
    ["10:00", "16:00"],
    { opens: "11:00" },
    "11:00 16:00",
  ],
  ["a time after today's close", ["10:00", "17:00"], ["10:00", "12:00"], { opens: "13:00" }, undefined],
  ["a time before today's opening", ["10:00", "17:00"], ["14:00", "17:00"], { closes: "13:00" }, undefined],
  [
    "a day that is to close after midnight",
    ["10:00", "17:00"],
    ["10:00", "17:00"],
    { closes: "02:00" },
    "10:00 02:00",
  ],
])("%s", async (_, [opened, closed], [opens, closes], changes, saved) => {
  storeSession({ userType: "0" });
  const sent = vi.fn();
  const schedule = [{ id: "Monday", day: "Monday", start_time: opens, end_time: closes, status: 1 }];
  stubBackend((operation, { start_time, end_time }) => {
    if (operation === "edit_market_time") sent(`${start_time} ${end_time}`);
    return { error: "False", exchanges: { mcx: { schedule } } };
  });
  const saving = saveHours(day("Monday", opened, closed), changes);
  if (saved) await saving;
  else await expect(saving).rejects.toThrow(`Monday is now set to ${opens} to ${closes}.`);
  // A rejected save must also have sent no edit.
  expect(sent.mock.calls).toEqual(saved ? [[saved]] : []);
});
