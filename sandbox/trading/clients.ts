import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { Refused } from "../server/answers.ts";

/** The account itself if it is a client, else all clients below it. */
export const clientsOf = (broker: Broker, account: Account): Account[] =>
  account.type === 4 ? [account] : broker.below(account).filter(({ type }) => type === 4);

export function requireClient(account: Account): void {
  if (account.type !== 4) throw new Refused("Orders are placed from a client's own login.");
}
