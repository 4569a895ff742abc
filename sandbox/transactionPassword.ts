import { Refused } from "./answers.ts";
import type { Broker } from "./broker.ts";
import { passwordMatches } from "./passwords.ts";
import type { Account } from "./types.ts";

const MAX_TRIES = 5;
const LOCK_TIME = 15 * 60_000;

interface Tries {
  wrong: number;
  lockedUntil: number;
}

const triesOf = (broker: Broker) => broker.table<Tries>("transaction_tries");

/** The end of the lock-out after wrong tries; nothing when there is none. */
export function lockedUntil(broker: Broker, account: Account): Date | undefined {
  const until = triesOf(broker).get(account.id)?.lockedUntil ?? 0;
  return until > Date.now() ? new Date(until) : undefined;
}

/** Throws unless `typed` is the account's transaction password. Wrong tries are counted over all operations. */
export function requireTransactionPassword(broker: Broker, account: Account, typed: unknown): void {
  if (lockedUntil(broker, account)) throw new Refused("Too many wrong tries. Please try again later.");
  const tries = triesOf(broker);
  if (passwordMatches(typed, account.transactionPassword)) {
    tries.delete(account.id);
    return;
  }
  const wrong = (tries.get(account.id)?.wrong ?? 0) + 1;
  const locked = wrong >= MAX_TRIES;
  tries.set(account.id, { wrong: locked ? 0 : wrong, lockedUntil: locked ? Date.now() + LOCK_TIME : 0 });
  throw new Refused("Wrong transaction password.");
}
