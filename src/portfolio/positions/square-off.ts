import type { ApiAnswer } from "@/core/api/client";
import { Refusal, SessionOver } from "@/core/api/request";
import { records, text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import { look, sendOnce, squareOff } from "@/trading";
import type { Position } from "./positions";

/** Those of the positions that the account still has. */
async function stillOpen(positions: readonly Position[]): Promise<Position[]> {
  const { standing } = await look("load_position", { user_id: getSession().id });
  const open = new Set(records(standing).map(({ id }) => text(id)));
  return positions.filter(({ id }) => open.has(text(id)));
}

/** A browser sends no more at a time: the time for an answer would run out while the others wait their turn. */
const AT_ONCE = 6;

/**
 * Closes each by a request of its own. One that the backend refuses fails the whole, when all have ended; without an
 * answer, or without a session, the rest would fare no better and stays open.
 */
async function closeEach(positions: readonly Position[]): Promise<ApiAnswer> {
  const waiting = [...positions];
  let hasFailed = false;
  const closeNext = async (): Promise<void> => {
    const next = waiting.shift();
    if (!next) return;
    try {
      await squareOff({ id: next.id, symbol_id: next.symbolId });
    } catch (failure) {
      hasFailed = true;
      if (!(failure instanceof Refusal && failure.answer.error)) waiting.length = 0;
      if (failure instanceof SessionOver) throw failure;
    }
    return closeNext();
  };
  await Promise.all(Array.from({ length: AT_ONCE }, closeNext));
  if (hasFailed) throw new Refusal({});
  return {};
}

/** One request for everything. When the backend refuses it or does not answer, what is still open is closed singly. */
async function closeAll(positions: readonly Position[]): Promise<ApiAnswer> {
  const isDone = async () => (await stillOpen(positions)).length === 0;
  try {
    return await sendOnce("sq_off_all_user", { user_id: getSession().id }, isDone);
  } catch (failure) {
    if (failure instanceof SessionOver) throw failure;
    return closeEach(await stillOpen(positions));
  }
}

/** Closes the client's own positions: all of them, or just these. The lists load again whatever came of it. */
export async function squareOffAll(positions: readonly Position[], isAll: boolean): Promise<ApiAnswer> {
  if (getSession().viewOnly) throw new Refusal({ message: "This login cannot trade." });
  try {
    return await (isAll ? closeAll(positions) : closeEach(positions));
  } finally {
    emit("positions_changed");
  }
}
