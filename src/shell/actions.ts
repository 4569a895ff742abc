/*
 * Sends the account's own security changes: a new login password, a new transaction password and a
 * lock. The two password changes share one handler for failures, which turns a lost answer into
 * advice to try the new password.
 */
import { updateRememberedPassword } from "@/auth";
import type { ApiAnswer } from "@/core/api/contract";
import {
  repeatable,
  request,
  requestWithPassword,
  requireRole,
  SessionOver,
  UnknownOutcome,
} from "@/core/api/request";
import { OWNER } from "@/core/roles";
import { getSession } from "@/core/session/session";

/** After a lost answer the new password is tried: sent again, the old one would be refused. */
const orTry = (advice: string) => (failure: unknown) => {
  // A session that ended counts as lost only if the request may have got through; other failures
  // are passed on unchanged.
  const isLost = failure instanceof SessionOver ? failure.mayHavePassed : failure instanceof UnknownOutcome;
  throw isLost ? new UnknownOutcome(`No answer came. ${advice}: it may hold already.`) : failure;
};

interface NewPassword {
  password: string;
  old_password: string;
}

export async function changePassword({ password, old_password }: NewPassword): Promise<ApiAnswer> {
  // Read before the wait, so the password is remembered for the account that asked.
  const { server, username } = getSession();
  const answer = await requestWithPassword("change_password", { password, old_password }).catch(
    orTry("Try to sign in with the new password"),
  );
  // Reached only on success: a failed change leaves the remembered password alone.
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
  return requestWithPassword("tpassword_set", { login_password, new_tpassword }).catch(
    orTry("Try the new password"),
  );
}

export const lockOwnAccount = (): Promise<ApiAnswer> =>
  repeatable(request("lock_my_account", {}, { keepSession: true, isLast: true }));
