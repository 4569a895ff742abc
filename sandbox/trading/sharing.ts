import { roundTo } from "../../src/core/format/numbers.ts";
import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";

/** An upline's sharing includes that of the levels below it. A client can have a broker's share of his own. */
function sharingOf(upline: Account, account: Account): number {
  if (upline.type === UserRole.owner) return 100;
  return (upline.type === UserRole.broker && num(account.bb_sharing)) || num(upline.sharing);
}

/**
 * How the result under `account` is divided, in percent: what the levels below the viewer take, and what the viewer
 * keeps. The rest goes to the levels above. Both are 0 unless the viewer is one of the account's uplines.
 */
export function sharesOf(broker: Broker, viewer: Account, account: Account): { lower: number; own: number } {
  let lower = account.type === UserRole.client ? 0 : num(account.sharing);
  for (const upline of broker.uplinesOf(account)) {
    const upToHere = Math.max(lower, sharingOf(upline, account));
    if (upline.id === viewer.id) return { lower, own: roundTo(upToHere - lower, 4) };
    lower = upToHere;
  }
  return { lower: 0, own: 0 };
}

/** The percentage of a client's result that an upline keeps. */
export const shareOf = (broker: Broker, viewer: Account, client: Account): number =>
  sharesOf(broker, viewer, client).own;
