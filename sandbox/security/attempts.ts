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

const attemptsOf = (broker: Broker) => broker.table<Attempts, string>("password_tries");
/** Each password has its own count, and a new one starts with no wrong tries. */
const keyOf = ({ id }: Account, hash: string) => `${id}/${hash}`;

/** When the lockout after failed attempts ends; undefined if there is none. */
export function lockedUntil(broker: Broker, account: Account, hash: string): Date | undefined {
  const until = attemptsOf(broker).get(keyOf(account, hash))?.lockedUntil ?? 0;
  return until > Date.now() ? new Date(until) : undefined;
}

/**
 * Returns which of the hashes `typed` matches; throws during a lockout of the first. Failed attempts are counted across all
 * operations that check a password, so that an open session cannot be used to guess it. A right one clears its own count
 * and those after it: who knows the investor password must not go on guessing the full one.
 */
export function matchingPassword(
  broker: Broker,
  account: Account,
  typed: unknown,
  hashes: readonly [string, ...string[]],
): string | undefined {
  const attempts = attemptsOf(broker);
  const until = lockedUntil(broker, account, hashes[0]);
  const open = hashes.filter((hash) => !lockedUntil(broker, account, hash));
  const matching = open.find((hash) => passwordMatches(typed, hash));
  if (matching) {
    for (const hash of hashes.slice(hashes.indexOf(matching))) attempts.delete(keyOf(account, hash));
    return matching;
  }
  for (const hash of open) {
    const wrong = (attempts.get(keyOf(account, hash))?.wrong ?? 0) + 1;
    const locked = wrong >= MAX_ATTEMPTS;
    attempts.set(keyOf(account, hash), {
      wrong: locked ? 0 : wrong,
      lockedUntil: locked ? Date.now() + LOCK_TIME : 0,
    });
  }
  broker.save();
  if (until) {
    const minutes = Math.ceil((until.getTime() - Date.now()) / 60_000);
    throw new Refused(`Too many wrong passwords. Please try again in ${minutes} min.`);
  }
}

/** Throws unless `typed` matches the hash. */
export function requirePassword(
  broker: Broker,
  account: Account,
  kind: "login" | "transaction",
  typed: unknown,
  hash: string,
): void {
  if (!matchingPassword(broker, account, typed, [hash]))
    throw new Refused(kind === "login" ? "Wrong password." : "Wrong transaction password.");
}
