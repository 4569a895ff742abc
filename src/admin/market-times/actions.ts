import { requireStill } from "@/core/api/own-changes";
import { request, requireRole } from "@/core/api/request";
import { OWNER } from "@/core/roles";
import { type Hours, hoursOf, isOvernight, type MarketTimeRow, readTimetable } from "./timetable";

/** The request carries the whole day, so what is not in `changes` is read again first. */
export async function saveHours(row: MarketTimeRow, changes: Partial<Hours>) {
  requireRole(OWNER);
  const days = readTimetable(await request("market_time")).flatMap(({ schedule }) => schedule);
  const now = days.find(({ id, day }) => id === row.id && day === row.day) ?? row;
  const today = hoursOf(now);
  const hours = { ...today, ...changes };
  // One time typed to go with another that has changed since would make a day that never opens, or never closes.
  requireStill(
    isOvernight(hours) === isOvernight({ ...hoursOf(row), ...changes }),
    `Nothing was saved: ${row.day} is now set to ${today.opens} to ${today.closes}.`,
  );
  const { opens, closes, trades } = hours;
  return request("edit_market_time", {
    day: row.day,
    id_market: row.id,
    start_time: opens,
    end_time: closes,
    status: Number(trades),
  });
}
