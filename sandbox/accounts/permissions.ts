import type { Broker } from "../broker.ts";
import { Refused } from "../server/answers.ts";
import type { Account, Role } from "./account.ts";

/** Permissions that an upline can revoke from its staff. */
export const permissions = {
  edit_balance: "Edit balance",
  exchange_status: "Exchange on / off",
  edit_limit: "Edit limit",
  edit_mid_limit: "Edit mid limit",
  edit_brokerage: "Edit brokerage",
  edit_margin: "Edit margin",
  edit_symbol_qty: "Edit symbol qty",
  sq_off: "Square off",
  sq_off_all: "Square off all",
  delete_trade: "Delete trade",
  delete_standing: "Delete standing",
  delete_pending: "Delete pending",
  mtrade: "MTrade (manual trade)",
  trade_status: "Trade allow / not allow",
  create_super: "Create super",
  create_master: "Create master",
  create_broker: "Create broker",
  create_user: "Create user",
  create_rules: "Create / delete rules",
  global_alert: "Global alert",
};

export type Permission = keyof typeof permissions;

export const permissionKeys = Object.keys(permissions) as Permission[];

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
  if (!holds(broker, account, permission)) {
    throw new Refused(`Permission not allowed: ${permissions[permission]}. Ask your upline to allow it.`);
  }
}
