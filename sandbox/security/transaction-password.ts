import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { Refused } from "../server/answers.ts";
import { requirePassword } from "./attempts.ts";
import { hashPassword } from "./passwords.ts";

/** Throws if `typed` is not the account's transaction password, or during a lockout. */
export function requireTransactionPassword(broker: Broker, account: Account, typed: unknown): void {
  const { transactionPassword } = account;
  if (!transactionPassword)
    throw new Refused("Your transaction password was reset. Please log in again to set a new one.");
  requirePassword(broker, account, "transaction", typed, transactionPassword);
}

/** An empty password makes the account choose a new one. */
export function setTransactionPassword(account: Account, password: string): void {
  account.transactionPassword = hashPassword(password);
}
