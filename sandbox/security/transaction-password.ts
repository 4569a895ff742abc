import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { forgetTries, requirePassword } from "./attempts.ts";
import { seal } from "./passwords.ts";

/** Throws unless `typed` is the account's transaction password, or after too many wrong tries. */
export const requireTransactionPassword = (broker: Broker, account: Account, typed: unknown): void =>
  requirePassword(broker, account, "transaction", typed, account.transactionPassword);

/** An empty one means that the account has to choose a new one. */
export function setTransactionPassword(broker: Broker, account: Account, password: string): void {
  account.transactionPassword = seal(password);
  forgetTries(broker, account, "transaction");
}
