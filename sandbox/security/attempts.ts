import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { Refused } from "../server/answers.ts";
import { passwordMatches } from "./passwords.ts";

const MAX_TRIES = 5;
const LOCK_TIME = 15 * 60_000;

interface Tries {
  wrong: number;
  lockedUntil: number;
}

type Kind = "login" | "transaction";

const triesOf = (broker: Broker) => broker.table<Tries, string>("password_tries");
const keyOf = (account: Account, kind: Kind) => `${account.id}/${kind}`;

/** The end of the lock-out after wrong tries; nothing when there is none. */
export function lockedUntil(broker: Broker, account: Account, kind: Kind): Date | undefined {
  const until = triesOf(broker).get(keyOf(account, kind))?.lockedUntil ?? 0;
  return until > Date.now() ? new Date(until) : undefined;
}

/** A new password starts with a clean slate. */
export const forgetTries = (broker: Broker, account: Account, kind: Kind) =>
  triesOf(broker).delete(keyOf(account, kind));

/**
 * Throws unless `typed` is the password that `sealed` was made of. Wrong tries are counted over all operations that
 * ask for the same kind, so that nobody with an open session can find a password out by trying.
 */
export function requirePassword(
  broker: Broker,
  account: Account,
  kind: Kind,
  typed: unknown,
  sealed: string,
): void {
  if (lockedUntil(broker, account, kind)) throw new Refused("Too many wrong tries. Please try again later.");
  const tries = triesOf(broker);
  const key = keyOf(account, kind);
  if (passwordMatches(typed, sealed)) {
    forgetTries(broker, account, kind);
    return;
  }
  const wrong = (tries.get(key)?.wrong ?? 0) + 1;
  const locked = wrong >= MAX_TRIES;
  tries.set(key, { wrong: locked ? 0 : wrong, lockedUntil: locked ? Date.now() + LOCK_TIME : 0 });
  broker.save();
  throw new Refused(kind === "login" ? "Wrong password." : "Wrong transaction password.");
}
