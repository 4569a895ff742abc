import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { Refused } from "../server/answers.ts";
import { passwordMatches } from "./passwords.ts";

const MAX_ATTEMPTS = 5;
const LOCK_TIME = 15 * 60_000;

interface Attempts {
  wrong: number;
  lockedUntil: number;
}

type Kind = "login" | "transaction";

const attemptsOf = (broker: Broker) => broker.table<Attempts, string>("password_tries");
const keyOf = (account: Account, kind: Kind) => `${account.id}/${kind}`;

/** When the lockout after failed attempts ends; undefined if there is none. */
export function lockedUntil(broker: Broker, account: Account, kind: Kind): Date | undefined {
  const until = attemptsOf(broker).get(keyOf(account, kind))?.lockedUntil ?? 0;
  return until > Date.now() ? new Date(until) : undefined;
}

export const resetAttempts = (broker: Broker, account: Account, kind: Kind) =>
  attemptsOf(broker).delete(keyOf(account, kind));

/**
 * Throws unless `typed` matches the hash. Failed attempts are counted across all operations that check this kind of
 * password, so that an open session cannot be used to guess it.
 */
export function requirePassword(
  broker: Broker,
  account: Account,
  kind: Kind,
  typed: unknown,
  hash: string,
): void {
  if (lockedUntil(broker, account, kind)) throw new Refused("Too many wrong tries. Please try again later.");
  const attempts = attemptsOf(broker);
  const key = keyOf(account, kind);
  if (passwordMatches(typed, hash)) {
    resetAttempts(broker, account, kind);
    return;
  }
  const wrong = (attempts.get(key)?.wrong ?? 0) + 1;
  const locked = wrong >= MAX_ATTEMPTS;
  attempts.set(key, { wrong: locked ? 0 : wrong, lockedUntil: locked ? Date.now() + LOCK_TIME : 0 });
  broker.save();
  throw new Refused(kind === "login" ? "Wrong password." : "Wrong transaction password.");
}
