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
/** A new password starts with no wrong tries. */
const keyOf = ({ id, password, transactionPassword }: Account, kind: Kind) =>
  [id, kind, kind === "login" ? password : transactionPassword].join("/");

/** When the lockout after failed attempts ends; undefined if there is none. */
export function lockedUntil(broker: Broker, account: Account, kind: Kind): Date | undefined {
  const until = attemptsOf(broker).get(keyOf(account, kind))?.lockedUntil ?? 0;
  return until > Date.now() ? new Date(until) : undefined;
}

/**
 * Returns which of the hashes `typed` matches; throws during a lockout. Failed attempts are counted across all operations
 * that check this kind of password, so that an open session cannot be used to guess it.
 */
export function matchingPassword(
  broker: Broker,
  account: Account,
  kind: Kind,
  typed: unknown,
  hashes: readonly string[],
): string | undefined {
  const until = lockedUntil(broker, account, kind);
  if (until) {
    const minutes = Math.ceil((until.getTime() - Date.now()) / 60_000);
    throw new Refused(`Too many wrong tries. Please try again in ${minutes} min.`);
  }
  const attempts = attemptsOf(broker);
  const key = keyOf(account, kind);
  const matching = hashes.find((hash) => passwordMatches(typed, hash));
  if (matching) {
    attempts.delete(key);
    return matching;
  }
  const wrong = (attempts.get(key)?.wrong ?? 0) + 1;
  const locked = wrong >= MAX_ATTEMPTS;
  attempts.set(key, { wrong: locked ? 0 : wrong, lockedUntil: locked ? Date.now() + LOCK_TIME : 0 });
  broker.save();
}

/** Throws unless `typed` matches the hash. */
export function requirePassword(
  broker: Broker,
  account: Account,
  kind: Kind,
  typed: unknown,
  hash: string,
): void {
  if (!matchingPassword(broker, account, kind, typed, [hash]))
    throw new Refused(kind === "login" ? "Wrong password." : "Wrong transaction password.");
}
