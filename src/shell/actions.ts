import { updateRememberedPassword } from "@/auth";
import type { ApiAnswer } from "@/core/api/contract";
import { request, requireRole } from "@/core/api/request";
import { OWNER } from "@/core/roles";
import { getSession } from "@/core/session/session";

/** A wrong password comes back as a refusal that must not log the user out. */
const KEEP_SESSION = { keepSession: true };

interface NewPassword {
  password: string;
  old_password: string;
}

export async function changePassword({ password, old_password }: NewPassword): Promise<ApiAnswer> {
  const { server, username } = getSession();
  const answer = await request("change_password", { password, old_password }, KEEP_SESSION);
  await updateRememberedPassword({ server, username }, password);
  return answer;
}

interface NewTransactionPassword {
  login_password: string;
  new_tpassword: string;
}

export async function setTransactionPassword({
  login_password,
  new_tpassword,
}: NewTransactionPassword): Promise<ApiAnswer> {
  requireRole(OWNER);
  return request("tpassword_set", { login_password, new_tpassword }, KEEP_SESSION);
}

export const lockOwnAccount = (): Promise<ApiAnswer> => request("lock_my_account", {}, KEEP_SESSION);
