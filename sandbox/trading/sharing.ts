import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";

/** What an upline and everybody between it and the client take of the client's result together, in percent. */
function takenUpTo(upline: Account, client: Account): number {
  if (upline.type === 0) return 100;
  return upline.type === 5 ? num(client.bb_sharing) || num(upline.sharing) : num(upline.sharing);
}

/** The part of a client's result that falls to an account above him, in percent. */
export function shareOf(broker: Broker, viewer: Account, client: Account): number {
  const chain = broker.uplinesOf(client);
  const place = chain.findIndex(({ id }) => id === viewer.id);
  if (place < 0) return 0;
  const nextBelow = chain[place - 1];
  const taken = nextBelow ? takenUpTo(nextBelow, client) : 0;
  return Math.max(0, takenUpTo(viewer, client) - taken);
}
