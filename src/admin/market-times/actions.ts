import { request, requireRole } from "@/core/api/request";
import { OWNER } from "@/core/roles";
import { type Hours, hoursOf, type MarketTimeRow, readTimetable } from "./timetable";

/** The request carries the whole day, so what is not in `changes` is read again first. */
export async function saveHours(row: MarketTimeRow, changes: Partial<Hours>) {
  requireRole(OWNER);
  const days = readTimetable(await request("market_time")).flatMap(({ schedule }) => schedule);
  const now = days.find(({ id, day }) => id === row.id && day === row.day) ?? row;
  const { opens, closes, trades } = { ...hoursOf(now), ...changes };
  return request("edit_market_time", {
    day: row.day,
    id_market: row.id,
    start_time: opens,
    end_time: closes,
    status: Number(trades),
  });
}
