import { request, requireRole } from "@/core/api/request";
import { num, type ReceivedId, record } from "@/core/read";
import { STAFF } from "@/core/roles";

export type StatusFlag = "STATUS" | "ONLY_SQ";

/** The position of an account's switch as the backend holds it now. */
export async function readStatus(userId: ReceivedId, flag: StatusFlag): Promise<boolean> {
  const { data } = await request("single_user", { user_id: userId });
  const { status, only_sq } = record(data);
  return num(flag === "STATUS" ? status : only_sq) === 1;
}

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
