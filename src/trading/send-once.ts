import type { AnswerOf, ApiAnswer, Operation, RequestOf } from "@/core/api/contract";
import { isCurrentSession, Refusal, request, SessionOver, UnknownOutcome } from "@/core/api/request";
import { UserRole } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { emit } from "@/core/signals";
import { sleep } from "@/core/sleep";

const TRADE_TIME_LIMIT = 20_000;
const LOOKUP_TIME_LIMIT = 8000;
/** The pause before each lookup. A request whose response was lost may still be on its way. */
const LOOKUP_PAUSES = [1000, 2000, 3000, 4000];
/** For all lookups together. When the backend answers nothing at all, the user is told so in half a minute. */
const CHECK_TIME_LIMIT = 12_000;

/** How the warning about an unknown outcome names a trade: the warning stays, also after other trades and logins. */
interface Trade {
  /** "the buy order for GOLD" */
  name: string;
  /** The user name of the account; by default the session's. */
  account?: string;
}

const unknownText = ({ name, account }: Trade): string =>
  `No answer came for ${name} in the account ${account || getSession().username}. ` +
  "Look at its positions and pending orders before you send this again.";

/** Whether the account shows that the request went through; undefined when that cannot be determined. */
type Check = () => Promise<boolean | undefined>;

function requireTrader(): void {
  const { viewOnly, role } = getSession();
  if (viewOnly || role === undefined || role === UserRole.sharingBroker)
    throw new Refusal({ message: "This login cannot trade." });
}

export function reloadLists(): void {
  emit("positions_changed");
  emit("pending_changed");
}

/** False is no proof of failure: the backend may still carry the request out. */
async function confirmByLookup(isDone: Check): Promise<boolean> {
  const session = getSession();
  const timeUp = sleep(CHECK_TIME_LIMIT);
  for (const pause of LOOKUP_PAUSES) {
    await sleep(pause);
    if (!isCurrentSession(session)) throw new SessionOver(true);
    try {
      const outcome = await Promise.race([isDone(), timeUp]);
      if (outcome !== false) return outcome === true;
    } catch (failure) {
      if (failure instanceof SessionOver) throw new SessionOver(true);
    }
  }
  return false;
}

/** When this window last sent the closing of one's own positions. */
export let lastClosingAt = 0;

/**
 * Sends a trade and never repeats it. When the response is lost, `isDone` checks the account: a trade that went through
 * resolves like a success without a message, and any other stays unknown.
 */
export async function sendOnce<O extends Operation>(
  operation: O,
  fields: RequestOf<O>,
  isDone: Check,
  trade: Trade,
): Promise<ApiAnswer> {
  requireTrader();
  if (operation.startsWith("sq_")) lastClosingAt = Date.now();
  try {
    const answer = await request(operation, fields, { signal: AbortSignal.timeout(TRADE_TIME_LIMIT) });
    reloadLists();
    return answer;
  } catch (failure) {
    // A refused closing or cancellation may mean that the position or order is gone already.
    if (failure instanceof Refusal && operation !== "buy_sell") reloadLists();
    if (!(failure instanceof UnknownOutcome)) throw failure;
    const isConfirmed = await confirmByLookup(isDone);
    reloadLists();
    if (isConfirmed) return {};
    throw new UnknownOutcome(unknownText(trade));
  }
}

/** A load with a short time limit, for the check of `sendOnce`. */
export const lookUp = <O extends Operation>(operation: O, fields: RequestOf<O>): Promise<AnswerOf<O>> =>
  request(operation, fields, { signal: AbortSignal.timeout(LOOKUP_TIME_LIMIT) });
