import { request, requireRole } from "@/core/api/request";
import type { ReceivedId } from "@/core/read";
import { STAFF } from "@/core/roles";

export type StatusFlag = "STATUS" | "ONLY_SQ";

/**
 * The backend relies on both forms of `update_status`: the client list sends the new position as 1 or 0, every other
 * list the previous position as true or false.
 */
export type StatusForm = "previous" | "next";

export async function updateStatus(userId: ReceivedId, flag: StatusFlag, wasOn: boolean, form: StatusForm) {
  requireRole(STAFF);
  const status = form === "previous" ? wasOn : Number(!wasOn);
  return request("update_status", { status_name: flag, status, user_id: userId });
}
