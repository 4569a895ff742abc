import { getSession } from "../session/session";
import type { ApiAnswer } from "./contract";
import { isCurrentSession, Refusal, SessionOver, UnknownOutcome } from "./request";

/** Every item ends up in exactly one of the four lists. */
export interface BatchResult<T> {
  done: T[];
  failed: { item: T; failure: unknown }[];
  /** Sent, but no response came. Do not send these again without asking the user. */
  unknown: T[];
  /** Not sent, or not yet. */
  unsent: T[];
}

interface BatchOptions<T> {
  atOnce?: number;
  /** Called with a snapshot after each item. */
  onProgress?: (result: BatchResult<T>) => void;
}

/** Below the six connections that a browser opens to a host, so that loads still get through. */
const AT_ONCE = 4;

/** So that a mistyped password counts as one wrong try, not as one for every item. */
const isAboutPassword = (failure: unknown): boolean =>
  failure instanceof Refusal && /password/i.test(failure.message);

/**
 * Whether the device slept since: otherwise a request is answered or given up within a minute. Its owner may come back
 * hours later, and not want any more what was to follow.
 */
export const hasSleptSince = (sentAt: number): boolean => Date.now() - sentAt > 60_000;

/**
 * Sends one request per item: alone until one has gone through, then a few at a time. A refusal does not stop the batch;
 * an unknown outcome does, since the rest would fare no better, and so does a device that slept. It rejects when nothing
 * went through because of the password, and with `SessionOver`.
 */
export async function runBatch<T>(
  items: readonly T[],
  send: (item: T) => Promise<unknown>,
  { atOnce = AT_ONCE, onProgress }: BatchOptions<T> = {},
): Promise<BatchResult<T>> {
  const session = getSession();
  const result: BatchResult<T> = { done: [], failed: [], unknown: [], unsent: [...items] };
  const { done, failed, unknown, unsent } = result;
  let hasSlept = false;
  const canSend = () => unsent.length > 0 && unknown.length === 0 && !hasSlept && isCurrentSession(session);

  const sendNext = async () => {
    const item = unsent.shift() as T;
    const sentAt = Date.now();
    try {
      await send(item);
      done.push(item);
    } catch (failure) {
      if (failure instanceof UnknownOutcome) unknown.push(item);
      else failed.push({ item, failure });
    }
    hasSlept ||= hasSleptSince(sentAt);
    onProgress?.({ done: [...done], failed: [...failed], unknown: [...unknown], unsent: [...unsent] });
  };
  const work = async () => {
    while (canSend()) await sendNext();
  };

  // A refusal for another reason does not tell whether the password is right.
  while (canSend() && done.length === 0) {
    await sendNext();
    const refused = failed.find(({ failure }) => isAboutPassword(failure));
    if (refused) throw refused.failure;
  }
  await Promise.all(Array.from({ length: atOnce }, work));
  const ended = failed.map(({ failure }) => failure).filter((failure) => failure instanceof SessionOver);
  if (ended.length > 0)
    throw new SessionOver(
      done.length + unknown.length > 0 || ended.some(({ mayHavePassed }) => mayHavePassed),
    );
  return result;
}

/** A batch of which only some items went through. */
export class PartlyDone extends Refusal {}

/**
 * Turns a batch into one outcome for `submit`: success only when every item went through. When none did, the first
 * failure is thrown as it is; otherwise the message is `summary` followed by the first refusal's. `nameOf` names the items
 * whose answer was lost.
 */
export function requireAllDone<T>(
  { done, failed, unknown, unsent }: BatchResult<T>,
  summary: (done: number, total: number) => string,
  nameOf?: (item: T) => string,
): ApiAnswer {
  const total = done.length + failed.length + unknown.length + unsent.length;
  if (done.length === total) return {};
  const failures = failed.map(({ failure }) => failure);
  const counted = summary(done.length, total);
  if (unknown.length > 0)
    throw new UnknownOutcome(
      `${counted}. No answer came for ${nameOf ? unknown.map(nameOf).join(", ") : unknown.length}: check before you try again.`,
    );
  if (done.length === 0 && failures.length > 0) throw failures[0];
  const reason = failures.find((failure) => failure instanceof Refusal)?.message;
  throw new PartlyDone({ message: reason ? `${counted}. ${reason}` : counted });
}
