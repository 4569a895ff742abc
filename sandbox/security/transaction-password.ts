import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { requirePassword } from "./attempts.ts";
import { hashPassword } from "./passwords.ts";

/** Throws if `typed` is not the account's transaction password, or during a lockout. */
export const requireTransactionPassword = (broker: Broker, account: Account, typed: unknown): void =>
  requirePassword(broker, account, "transaction", typed, account.transactionPassword);

/** An empty password makes the account choose a new one. */
export function setTransactionPassword(account: Account, password: string): void {
  account.transactionPassword = hashPassword(password);
}
