import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { Refused } from "../server/answers.ts";

/** The account itself if it is a client, else all clients below it. */
export const clientsOf = (broker: Broker, account: Account): Account[] =>
  account.type === UserRole.client
    ? [account]
    : broker.below(account).filter(({ type }) => type === UserRole.client);

export function requireClient(account: Account): void {
  if (account.type !== UserRole.client) throw new Refused("Orders are placed from a client's own login.");
}
