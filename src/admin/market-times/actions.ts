import { request, requireRole } from "@/core/api/request";
import { OWNER } from "@/core/roles";
import type { Hours, MarketTimeRow } from "./timetable";

export async function saveHours({ id, day }: MarketTimeRow, { opens, closes, trades }: Hours) {
  requireRole(OWNER);
  return request("edit_market_time", {
    day,
    id_market: id,
    start_time: opens,
    end_time: closes,
    status: Number(trades),
  });
}
