import {
  PERMISSION_LABELS,
  type Permission,
  permissionRefusal,
} from "../../src/core/accounts/permission-labels.ts";
import type { Broker } from "../broker.ts";
import { Refused } from "../server/answers.ts";
import type { Account, Role } from "./account.ts";

export type { Permission };

export const permissionKeys = Object.keys(PERMISSION_LABELS) as Permission[];

const staff: Role[] = [1, 2, 3, 5];

/** Accounts can only be created at a lower level. */
const creators: Partial<Record<Permission, Role[]>> = {
  create_super: [1],
  create_master: [1, 2],
  create_broker: [1, 2, 3],
};

/** Revoked permissions by account. A revocation also applies to the account's downline. */
export const revoked = (broker: Broker) => broker.table<Permission[]>("withdrawn_permissions");

export const isStaff = (account: Account) => staff.includes(account.type);

export function holds(broker: Broker, account: Account, permission: Permission): boolean {
  if (account.type === 0) return true;
  return (
    (creators[permission] ?? staff).includes(account.type) &&
    ![account, ...broker.uplinesOf(account)].some(({ id }) => revoked(broker).get(id)?.includes(permission))
  );
}

export function requirePermission(broker: Broker, account: Account, permission: Permission): void {
  if (!holds(broker, account, permission)) throw new Refused(permissionRefusal(permission));
}
