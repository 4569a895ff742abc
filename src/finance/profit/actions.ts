import type { Level } from "@/core/accounts/levels";
import { requireAllDone, runBatch } from "@/core/api/batch";
import type { ApiAnswer } from "@/core/api/contract";
import { request, requireRole } from "@/core/api/request";
import { type Outcome, submit } from "@/core/api/submit";
import { counted } from "@/core/format/text";
import { emit } from "@/core/signals";
import type { PlDescriptor } from "./descriptors";
import type { PlEntry } from "./entries";

async function closeEach(level: Level, entry: PlEntry, tpassword: string): Promise<ApiAnswer> {
  requireRole(level.viewers);
  const { id } = entry.account;
  const result = await runBatch(
    entry.positionIds,
    (standing_id) => request("sq_off", { user_id: id, [level.idField]: id, tpassword, standing_id }),
    { tpassword },
  );
  return requireAllDone(result, (closed, all) => `Squared off ${closed} of ${all} positions`);
}

async function closeAll(level: Level, entry: PlEntry, tpassword: string): Promise<ApiAnswer> {
  requireRole(level.viewers);
  return request("sq_off_all", { user_id: entry.account.id, tpassword });
}

/** Without an id the backend could take the request to mean every position below the caller. */
export const canSquareOff = ({ account, positionIds }: PlEntry): boolean =>
  account.id !== "" && positionIds.length > 0;

export const squareOffLock = ({ account }: PlEntry): string => `sq_off_all:${account.id}`;

/** Asks for the transaction password, closes the account's open positions and reports the outcome. */
export async function squareOffAccount(
  { level, squareOff }: PlDescriptor,
  entry: PlEntry,
  from: "table" | "card",
): Promise<Outcome> {
  const { id, username } = entry.account;
  const isEach = squareOff[from] === "each";
  const word = level.key === "user" && from === "table" ? "user" : level.word;
  return submit(
    squareOffLock(entry),
    (tpassword) => (isEach ? closeEach : closeAll)(level, entry, tpassword),
    {
      password: {
        title: "Confirm Square Off",
        subtitle: `Square off ${counted(entry.positionIds.length, "position")} of ${level.word} ${username || `#${id}`}?`,
      },
      done: isEach
        ? () => `Square off executed for ${word} ${username}`
        : "All positions squared off successfully",
      refused: "Failed to square off positions",
      network: "Failed to execute square off",
      reload: () => emit("positions_changed"),
      reloadIfRefused: true,
    },
  );
}
