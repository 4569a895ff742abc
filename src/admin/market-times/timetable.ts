/*
 * Turns the backend's market times into typed rows and works out from them whether an exchange is
 * open. readTimetable builds one Exchange per key of the answer, with readRow converting each
 * weekday. marketState then walks those rows from today onwards, using isOnDay to match weekdays
 * and toMinutes to cut the seconds. Times stay strings throughout: zero-padded 24-hour times sort
 * alphabetically in time order, so plain comparison works.
 */
import type { AnswerOf } from "@/core/api/contract";
import type { ScheduleFields } from "@/core/api/records";
import { formatTime } from "@/core/format/dates";
import type { ReceivedId } from "@/core/read";
import { num, readReceivedId, record, records, text } from "@/core/read";
import { SEGMENTS } from "@/core/segments";

/** Times of day are "09:15" or "09:15:00", in exchange time. */
export interface Hours {
  opens: string;
  closes: string;
  trades: boolean;
}

/** One weekday of one exchange. */
export interface MarketTimeRow extends Hours {
  id: ReceivedId;
  day: string;
}

export interface Exchange {
  key: string;
  label: string;
  name: string;
  schedule: MarketTimeRow[];
}

/**
 * Looks the key up as a segment's type or flag and falls back to the key itself. An unknown
 * "sgx_future" becomes "SGX-FUTURE".
 */
export function exchangeLabel(key: string): string {
  if (key === "usstock") return "US-STOCK";
  const segment = SEGMENTS.find(({ type, flag }) => key === type || key === flag);
  return (segment?.longLabel ?? key).replace(/[_ ]/g, "-").toUpperCase();
}

const readRow = (row: ScheduleFields): MarketTimeRow => ({
  id: readReceivedId(row.id),
  day: text(row.day),
  opens: text(row.start_time),
  closes: text(row.end_time),
  trades: num(row.status) === 1,
});

export const readTimetable = ({ exchanges }: AnswerOf<"market_time">): Exchange[] =>
  Object.entries(record(exchanges)).map(([key, exchange]) => {
    const { name, schedule } = record(exchange);
    const label = exchangeLabel(key);
    return { key, label, name: text(name) || label, schedule: records(schedule).map(readRow) };
  });

/**
 * Cuts "09:15:00" to "09:15"; an empty time stays empty.
 */
export const toMinutes = (time: string): string => time.slice(0, 5);

export const hoursOf = ({ opens, closes, trades }: Hours): Hours => ({
  opens: toMinutes(opens),
  closes: toMinutes(closes),
  trades,
});

/** Whether a day closes after midnight, on the next one. */
export const isOvernight = ({ opens, closes }: Hours): boolean => closes <= opens;

/** Changed hours in words: "opens 09:15, inactive". */
export const describeHours = ({ opens, closes, trades }: Partial<Hours>): string =>
  [
    opens !== undefined && `opens ${opens || "--:--"}`,
    closes !== undefined && `closes ${closes || "--:--"}`,
    trades !== undefined && (trades ? "active" : "inactive"),
  ]
    .filter(Boolean)
    .join(", ");

/**
 * The order must match Date.getDay, where Sunday is 0.
 */
const WEEK = ["sunday", "monday", "tuesday", "wednesday", "thursday", "friday", "saturday"];

/**
 * The remainder wraps the week: Saturday is 6, so one day ahead gives 7 % 7 = 0, Sunday.
 */
export const isOnDay = ({ day }: MarketTimeRow, now: Date, daysAhead = 0): boolean =>
  day.toLowerCase() === WEEK[(now.getDay() + daysAhead) % WEEK.length];

/** Whether the exchange is open, and when that changes next. Hours that run past midnight never count as open. */
export function marketState(
  schedule: readonly MarketTimeRow[],
  now: Date,
): { isOpen: boolean; next: string } {
  const time = formatTime(now.getTime(), "HH:mm");
  // The bound is inclusive, so the eighth pass reaches today's weekday again, a week later.
  // Without it, an exchange that trades on Thursdays alone would have no next opening once
  // Thursday's session is over.
  for (let ahead = 0; ahead <= WEEK.length; ahead++) {
    const row = schedule.find((one) => isOnDay(one, now, ahead));
    if (!row?.trades) continue;
    const [opens, closes] = [toMinutes(row.opens), toMinutes(row.closes)];
    if (ahead > 0) return { isOpen: false, next: `Opens ${ahead === 1 ? "tomorrow" : row.day} at ${opens}` };
    if (time < opens) return { isOpen: false, next: `Opens today at ${opens}` };
    // The closing minute already counts as closed. After closing no branch returns, and the loop
    // goes on to the following days.
    if (time < closes) return { isOpen: true, next: `Closes today at ${closes}` };
  }
  return { isOpen: false, next: "" };
}
