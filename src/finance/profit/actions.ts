/*
 * Closes an account's open positions and reports the outcome. `squareOffAccount` is the way in:
 * from the descriptor and the place of the click it picks one request per position or one for the
 * whole account, and hands that to `submit` with the texts and the reload. The button checks
 * `canSquareOff` beforehand and watches the key from `squareOffLock`, under which the submission
 * runs.
 */
import type { Level } from "@/core/accounts/levels";
import { runBatch } from "@/core/api/batch";
import { reloadOperations } from "@/core/api/cache";
import type { ApiAnswer } from "@/core/api/contract";
import { request, requireRole } from "@/core/api/request";
import { type Outcome, submit } from "@/core/api/submit";
import { counted } from "@/core/format/text";
import { readPositions, reloadPositions, requireAllClosed } from "@/portfolio";
import { waitingOrdersNote } from "@/trading";
import type { PlDescriptor } from "./descriptors";
import type { PlEntry } from "./entries";

/**
 * The account's id is sent both as `user_id` and under the level's own field name.
 * `requireAllClosed` then turns the batch's result into the single answer that `submit` needs.
 */
async function closeEach(level: Level, entry: PlEntry, tpassword: string): Promise<ApiAnswer> {
  requireRole(level.viewers);
  const id = entry.receivedId;
  const result = await runBatch(readPositions(entry.standing), (position) =>
    request("sq_off", { user_id: id, [level.idField]: id, tpassword, standing_id: position.id }),
  );
  return requireAllClosed(result);
}

/**
 * The request names no positions: the backend decides which ones to close, not `entry.standing`.
 */
async function closeAll(level: Level, entry: PlEntry, tpassword: string): Promise<ApiAnswer> {
  requireRole(level.viewers);
  return request("sq_off_all", { user_id: entry.receivedId, tpassword });
}

/** Without an id the backend could take the request to mean every position below the caller. */
export const canSquareOff = ({ account, standing }: PlEntry): boolean =>
  account.id !== "" && standing.length > 0;

/**
 * The key holds neither the table or card nor the method, so both places share one lock per
 * account.
 */
export const squareOffLock = ({ account }: PlEntry): string => `sq_off_all:${account.id}`;

/** Asks for the transaction password, closes the account's open positions and reports the outcome. */
export async function squareOffAccount(
  { level, squareOff }: PlDescriptor,
  entry: PlEntry,
  from: "table" | "card",
): Promise<Outcome> {
  const { id, username } = entry.account;
  const name = username || `#${id}`;
  const isEach = squareOff[from] === "each";
  const word = level.key === "user" && from === "table" ? "user" : level.word;
  return submit(
    squareOffLock(entry),
    (tpassword) => (isEach ? closeEach : closeAll)(level, entry, tpassword),
    {
      what: `Square off ${counted(entry.standing.length, "position")} of ${level.word} ${name}`,
      where: `the positions of ${name}`,
      password: { title: "Confirm Square Off", note: waitingOrdersNote(undefined, id) },
      done: isEach
        ? () => `Square off executed for ${word} ${username}`
        : "All positions squared off successfully",
      refused: "Failed to square off positions",
      network: "Failed to execute square off",
      // Both the positions and this level's list are out of date after closing. They are reloaded
      // after a refusal too, because part of a batch may have gone through before another request
      // failed.
      reload: () => Promise.all([reloadPositions(), reloadOperations([`${level.key}_pl`])]),
      reloadIfRefused: true,
    },
  );
}
