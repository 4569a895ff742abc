import type { ApiAnswer } from "@/core/api/client";
import type { Operation } from "@/core/api/operations";
import { isStill, Refusal, request, SessionOver } from "@/core/api/request";
import type { Fields } from "@/core/read";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";

const ANSWER_TIME = 20_000;
const LOOK_TIME = 8000;
/** Pauses before each look at what became of a lost request: it may still be on its way. */
const PAUSES = [1000, 2000, 3000, 4000, 5000];
export const UNSURE = "No answer came. Look at your positions and pending orders before you send this again.";

/** A backend that has kept a request for so long may carry it out yet. */
const isLate = (failure: unknown): boolean => failure instanceof Error && failure.name === "TimeoutError";

/** Tested where the request leaves, whatever button was there. */
function requireTrader(): void {
  const { viewOnly, role } = getSession();
  if (viewOnly || role === undefined || role === UserRole.sharingBroker)
    throw new Refusal({ message: "This login cannot trade." });
}

/** Whoever shows positions or waiting orders loads them again. */
function tellLists(): void {
  emit("positions_changed");
  emit("pending_changed");
}

/**
 * Looks until the backend answers; undefined when it never does, or its answer leaves it open. A request that has done
 * nothing yet may still be on its way, so that a second look must confirm it.
 */
async function findOut(isDone: () => Promise<boolean | undefined>): Promise<boolean | undefined> {
  let isConfirming = false;
  const asker = getSession();
  for (const pause of PAUSES) {
    await new Promise((resolve) => setTimeout(resolve, pause));
    // Another account's positions say nothing of this one's order.
    if (!isStill(asker)) throw new SessionOver();
    try {
      const outcome = await isDone();
      if (outcome !== false || isConfirming) return outcome;
      isConfirming = true;
    } catch (failure) {
      if (failure instanceof SessionOver) throw failure;
    }
  }
  return undefined;
}

/**
 * Sends what must not happen twice. When no answer comes, `isDone` looks at the account before anything is called
 * failed: what did go through resolves like an accepted answer without a message.
 */
export async function sendOnce(
  operation: Operation,
  fields: Fields,
  isDone: () => Promise<boolean | undefined>,
): Promise<ApiAnswer> {
  requireTrader();
  try {
    const answer = await request(operation, fields, { signal: AbortSignal.timeout(ANSWER_TIME) });
    tellLists();
    return answer;
  } catch (failure) {
    if (failure instanceof Refusal || failure instanceof SessionOver) throw failure;
    const outcome = await findOut(isDone);
    tellLists();
    if (outcome) return {};
    if (outcome === false && !isLate(failure)) throw failure;
    throw new Refusal({ message: UNSURE });
  }
}

/** A look at the account that does not wait for ever. */
export const look = (operation: Operation, fields: Fields): Promise<ApiAnswer> =>
  request(operation, fields, { signal: AbortSignal.timeout(LOOK_TIME) });
