/*
 * Decides whether an account may use a permission, and refuses the request if not. Its role must
 * be allowed to have the permission, and neither the account nor an upline may have had it
 * revoked. Only revocations are stored, so an account without an entry has all that its role
 * allows.
 */
import { PERMISSIONS, type Permission, permissionRefusal } from "../../src/core/accounts/permission-list.ts";
import { BELOW_OWNER, UserRole } from "../../src/core/roles.ts";
import type { Broker } from "../broker.ts";
import { Refused } from "../server/answers.ts";
import type { Account } from "./account.ts";
import { ADMIN_TO_MASTER, hasRole } from "./levels.ts";

export type { Permission };

export const permissionKeys = Object.keys(PERMISSIONS) as Permission[];

/** Accounts can only be created at a lower level. */
const creators: Partial<Record<Permission, readonly UserRole[]>> = {
  create_super: [UserRole.admin],
  create_master: [UserRole.admin, UserRole.super],
  create_broker: ADMIN_TO_MASTER,
};

/** Revoked permissions by account. A revocation also applies to the account's downline. */
export const revoked = (broker: Broker) => broker.table<Permission[]>("withdrawn_permissions");

export const hasPermissionList = (account: Account) => hasRole(account, BELOW_OWNER);

/**
 * A permission missing from `creators` is open to all roles in `BELOW_OWNER`. Revoking one for a
 * super also stops his masters, though they have no entry themselves.
 */
export function holds(broker: Broker, account: Account, permission: Permission): boolean {
  if (account.type === UserRole.owner) return true;
  return (
    hasRole(account, creators[permission] ?? BELOW_OWNER) &&
    ![account, ...broker.uplinesOf(account)].some(({ id }) => revoked(broker).get(id)?.includes(permission))
  );
}

export function requirePermission(broker: Broker, account: Account, permission: Permission): void {
  if (!holds(broker, account, permission)) throw new Refused(permissionRefusal(permission));
}
