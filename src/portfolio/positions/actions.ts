import { type BatchResult, requireAllDone, runBatch } from "@/core/api/batch";
import { reloadOperations } from "@/core/api/cache";
import type { ApiAnswer } from "@/core/api/contract";
import { Refusal, SessionOver } from "@/core/api/request";
import { records, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import { lookUp, sendOnce, squareOff } from "@/trading";
import { dealLabel, ofClient } from "../records";
import type { Position } from "./positions";

/** Those of the positions that the account still has. */
async function stillOpen(positions: readonly Position[]): Promise<Position[]> {
  const { standing } = await lookUp("load_position", { user_id: getSession().id });
  const open = new Set(records(standing).map(({ id }) => text(id)));
  return positions.filter(({ id }) => open.has(text(id)));
}

/** Success only when every position of a batch has been closed. */
export const requireAllClosed = (result: BatchResult<Position>): ApiAnswer =>
  requireAllDone(
    result,
    (done, total) => `Squared off ${done} of ${total} positions`,
    (position) => `${dealLabel(position)}${ofClient(position)}`,
  );

/** Closes each position with a request of its own. */
const closeEach = async (positions: readonly Position[]): Promise<ApiAnswer> =>
  requireAllClosed(await runBatch(positions, squareOff));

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

/** Closes the client's own positions: all of them, or just these. */
export async function squareOffAll(positions: readonly Position[], isAll: boolean): Promise<ApiAnswer> {
  if (getSession().viewOnly) throw new Refusal({ message: "This login cannot trade." });
  return isAll ? closeAll(positions) : closeEach(positions);
}

/** Loads the positions again wherever they are shown; resolves when the lists have. */
export function reloadPositions(): Promise<void> {
  emit("positions_changed");
  return reloadOperations(["load_position"]);
}
