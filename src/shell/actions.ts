import { updateRememberedPassword } from "@/auth";
import type { ApiAnswer } from "@/core/api/client";
import { request, requireRole } from "@/core/api/request";
import { OWNER } from "@/core/roles";
import { getSession } from "@/core/session/session";

/** A wrong password comes back as a refusal that must not log the user out. */
const KEEP_SESSION = { keepSession: true };

export async function changePassword(fields: { password: string; old_password: string }): Promise<ApiAnswer> {
  const { server, username } = getSession();
  const answer = await request("change_password", fields, KEEP_SESSION);
  await updateRememberedPassword({ server, username }, fields.password);
  return answer;
}

export async function setTransactionPassword(fields: {
  login_password: string;
  new_tpassword: string;
}): Promise<ApiAnswer> {
  requireRole(OWNER);
  return request("tpassword_set", fields, KEEP_SESSION);
}

export const lockOwnAccount = (): Promise<ApiAnswer> => request("lock_my_account", {}, KEEP_SESSION);
