import type { ContactFields } from "../../src/core/api/records.ts";
import { num, text } from "../../src/core/read.ts";
import { ABOVE_SUPER, UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { hasRole } from "../accounts/levels.ts";
import type { Broker } from "../broker.ts";

/** The roles that may set contacts once an upline allows it. */
export const NEEDS_PERMISSION = [UserRole.super, UserRole.master, UserRole.broker];

export const contactsOf = (account: Account | undefined) =>
  ({
    whatsapp: text(account?.whatsapp),
    telegram: text(account?.telegram),
    phone: text(account?.cs),
  }) satisfies ContactFields;

/** An account's own switch decides; without one, its parent's choice for the level below. */
export function maySetContacts(broker: Broker, account: Account): boolean {
  if (hasRole(account, ABOVE_SUPER)) return true;
  if (!hasRole(account, NEEDS_PERMISSION)) return false;
  const [parent] = broker.uplinesOf(account);
  if (account.support_allowed !== undefined) return num(account.support_allowed) === 1;
  return parent !== undefined && num(parent.support_allow_below) === 1 && maySetContacts(broker, parent);
}

/** The nearest account, from this one upwards, that has support contacts and the right to them. */
export const contactHolder = (broker: Broker, account: Account): Account | undefined =>
  [account, ...broker.uplinesOf(account)].find(
    (one) => (one.whatsapp || one.telegram || one.cs) && maySetContacts(broker, one),
  );
