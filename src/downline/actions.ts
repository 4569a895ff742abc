import { type LevelKey, levelOf } from "@/core/accounts/levels";
import { runBatch } from "@/core/api/batch";
import type { ApiAnswer } from "@/core/api/contract";
import { request, requireRole } from "@/core/api/request";
import type { Fields } from "@/core/read";
import { ABOVE_SUPER, STAFF } from "@/core/roles";
import { getSession } from "@/core/session/session";
import type { RowKey } from "@/core/table/columns";
import { type Criterion, type Position, reportClosed } from "@/portfolio";

/** The caller's level. The owner has none, and the word it sends instead differs by view. */
export const levelWord = (forOwner: LevelKey): LevelKey => levelOf(getSession().role)?.key ?? forOwner;

/** The level word replaces `user_id`, which requests otherwise carry by default. */
const sentAs = (word: LevelKey): Fields<"user_id" | LevelKey> => ({ user_id: undefined, [word]: "1" });

/** Closes a client's position at the market. Without a level word the request names the caller by `user_id`. */
export async function squareOffPosition(id: RowKey, tpassword: string, word?: LevelKey): Promise<ApiAnswer> {
  requireRole(STAFF);
  return request("sq_off", { standing_id: id, tpassword, ...(word && sentAs(word)) });
}

/** Closes the positions one by one and toasts how many closed. Rejects, with the count, when any stayed open. */
export async function squareOffBatch(
  positions: readonly Position[],
  criterion: Criterion,
  tpassword: string,
): Promise<ApiAnswer> {
  const close = ({ id }: Position) => squareOffPosition(id, tpassword, levelWord("master"));
  return reportClosed(await runBatch(positions, close), criterion);
}

export type SquareOffCriterion = "all" | "profit" | "loss" | "active_market" | "close_market";

/** Closes the positions at or below an account. The backend selects those that meet the criterion. */
export async function squareOffAll(
  accountId: string,
  criterion: SquareOffCriterion,
  tpassword: string,
): Promise<ApiAnswer> {
  requireRole(STAFF);
  return request("sq_off_all", { user_id: accountId, tpassword, option: criterion, type: criterion });
}

export async function cancelPendingOrder(id: RowKey, tpassword: string, word: LevelKey): Promise<ApiAnswer> {
  requireRole(STAFF);
  return request("cancel_pending", { pending_id: id, tpassword, ...sentAs(word) });
}

export async function deleteTrade(id: RowKey, tpassword: string): Promise<ApiAnswer> {
  requireRole(ABOVE_SUPER);
  return request("delete", { type: "TRADE", delete_select: [id], tpassword, ...sentAs(levelWord("user")) });
}
