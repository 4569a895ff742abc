/*
 * Sends a new notice text to the backend, after the staff role check.
 */
import type { ApiAnswer } from "@/core/api/contract";
import { repeatable, request, requireRole } from "@/core/api/request";
import { STAFF } from "@/core/roles";

export async function publishNotice(msg: string): Promise<ApiAnswer> {
  requireRole(STAFF);
  return repeatable(request("add_marquee", { msg }));
}
