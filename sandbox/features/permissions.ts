/*
 * Shows and changes which permissions an account holds. The table behind it lists what was taken
 * away, not what was given, so granting removes a key from the account's list and revoking adds
 * it. Callers pass on or take away only permissions that they hold themselves, and cannot change
 * their own.
 */
import { PERMISSIONS } from "../../src/core/accounts/permission-list.ts";
import { text } from "../../src/core/read.ts";
import {
  hasPermissionList,
  holds,
  type Permission,
  permissionKeys,
  requirePermission,
  revoked,
} from "../accounts/permissions.ts";
import type { Feature, RowOf } from "../feature.ts";
import { Refused, success } from "../server/answers.ts";

export default {
  operations: {
    user_permissions_get({ caller, record }, broker) {
      const held = (key: Permission) => (holds(broker, caller, key) ? 1 : 0);
      const my = Object.fromEntries(permissionKeys.map((key) => [key, held(key)]));
      // Without a user_id only the caller's own permissions are sent, as 1 or 0 for each key.
      if (!record.user_id) return success("", { my });

      const account = broker.target(caller, record.user_id);
      if (!hasPermissionList(account))
        throw new Refused("Permissions are only for admin, super, master and broker.");
      // The can_change flag only informs the reader. The same conditions are tested again when a
      // change is requested.
      const target = permissionKeys.map(
        (key): RowOf<"user_permissions_get", "target"> => ({
          key,
          label: PERMISSIONS[key].label,
          allowed: holds(broker, account, key),
          can_change: account !== caller && my[key] === 1,
        }),
      );
      return success("", { my, target });
    },
  },

  changes: {
    user_permissions_set({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      const key = permissionKeys.find((known) => known === text(record.perm));
      if (!key || !hasPermissionList(account) || account === caller)
        throw new Refused("This cannot be changed.");
      requirePermission(broker, caller, key);
      // The key is taken out first in either case and put back unless allowed is exactly true, so
      // revoking twice still leaves a single entry.
      const others = (revoked(broker).get(account.id) ?? []).filter((lost) => lost !== key);
      revoked(broker).set(account.id, record.allowed === true ? others : [...others, key]);
      // Worked out again with holds instead of repeating the request, so the answer shows what
      // really applies now.
      return success("", { allowed: holds(broker, account, key) });
    },
  },
} satisfies Feature;
