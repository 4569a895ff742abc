import { type BatchResult, hasSleptSince, requireAllDone, runBatch } from "@/core/api/batch";
import { reloadOperations } from "@/core/api/cache";
import type { ApiAnswer } from "@/core/api/contract";
import { Refusal, SessionOver } from "@/core/api/request";
import { records, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import { toast } from "@/core/toast";
import { lookUp, sendOnce, squareOff } from "@/trading";
import { dealLabel, ofClient } from "../records";
import type { Criterion } from "./criteria";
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

export const closedText = (count: number, criterion: Criterion): string =>
  `Squared off ${count} ${criterion} position(s) successfully`;

/** `requireAllClosed` for what was chosen in a sheet. Where some were refused, those that closed get their own toast. */
export function reportClosed(result: BatchResult<Position>, criterion: Criterion): ApiAnswer {
  const { done, failed, unknown } = result;
  if (done.length === 0 || failed.length === 0 || unknown.length > 0) return requireAllClosed(result);
  // Long enough to be read after the error, where there is room for one toast only.
  toast.success(closedText(done.length, criterion), { duration: 9000 });
  return requireAllDone(
    result,
    (closed, total) => `${total - closed} of ${total} position(s) not squared off`,
  );
}

/** Closes each position with a request of its own. */
const closeEach = async (positions: readonly Position[], criterion: Criterion): Promise<ApiAnswer> =>
  reportClosed(await runBatch(positions, squareOff), criterion);

/** One request for everything. When the backend refuses it or does not respond, what is still open is closed singly. */
async function closeAll(positions: readonly Position[]): Promise<ApiAnswer> {
  const isDone = async () => (await stillOpen(positions)).length === 0;
  const sentAt = Date.now();
  try {
    return await sendOnce("sq_off_all_user", { user_id: getSession().id }, isDone, {
      name: "the closing of all positions",
    });
  } catch (failure) {
    if (failure instanceof SessionOver) throw failure;
    const rest = await stillOpen(positions).catch(() => {
      throw failure;
    });
    if (hasSleptSince(sentAt)) throw failure;
    return closeEach(rest, "all");
  }
}

/** Closes the client's own positions that were chosen in a sheet. */
export async function squareOffChosen(
  positions: readonly Position[],
  criterion: Criterion,
): Promise<ApiAnswer> {
  if (getSession().viewOnly) throw new Refusal({ message: "This login cannot trade." });
  return criterion === "all" ? closeAll(positions) : closeEach(positions, criterion);
}

/** Loads the positions again wherever they are shown; resolves when the lists have. */
export function reloadPositions(): Promise<void> {
  emit("positions_changed");
  return reloadOperations(["load_position"]);
}
