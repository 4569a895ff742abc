import { requireAllDone, runBatch } from "@/core/api/batch";
import type { ApiAnswer } from "@/core/api/contract";
import { Refusal, SessionOver } from "@/core/api/request";
import { records, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import { lookUp, sendOnce, squareOff } from "@/trading";
import type { Position } from "./positions";

/** Those of the positions that the account still has. */
async function stillOpen(positions: readonly Position[]): Promise<Position[]> {
  const { standing } = await lookUp("load_position", { user_id: getSession().id });
  const open = new Set(records(standing).map(({ id }) => text(id)));
  return positions.filter(({ id }) => open.has(text(id)));
}

/** Closes each position with a request of its own. */
async function closeEach(positions: readonly Position[]): Promise<ApiAnswer> {
  const result = await runBatch(positions, (position) => squareOff(position));
  // No message, so that the sheet shows its own failure text.
  if (result.unknown.length === 0 && result.failed.some(({ failure }) => failure instanceof Refusal))
    throw new Refusal({});
  return requireAllDone(result, (done, total) => `Squared off ${done} of ${total} positions`);
}

/** One request for everything. When the backend refuses it or does not respond, what is still open is closed singly. */
async function closeAll(positions: readonly Position[]): Promise<ApiAnswer> {
  const isDone = async () => (await stillOpen(positions)).length === 0;
  try {
    return await sendOnce("sq_off_all_user", { user_id: getSession().id }, isDone, {
      name: "the closing of all positions",
    });
  } catch (failure) {
    if (failure instanceof SessionOver) throw failure;
    const rest = await stillOpen(positions).catch(() => {
      throw failure;
    });
    return closeEach(rest);
  }
}

/** Closes the client's own positions: all of them, or just these. The lists reload whatever the outcome. */
export async function squareOffAll(positions: readonly Position[], isAll: boolean): Promise<ApiAnswer> {
  if (getSession().viewOnly) throw new Refusal({ message: "This login cannot trade." });
  try {
    return await (isAll ? closeAll(positions) : closeEach(positions));
  } finally {
    emit("positions_changed");
  }
}
