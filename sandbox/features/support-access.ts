/*
 * Lets a caller look up and change whether another account may have its own support contacts. One
 * request serves both: the right to toggle is worked out first, a change is made when `allowed` is
 * sent, and the answer is read back from the account afterwards.
 */
import { num } from "../../src/core/read.ts";
import { ABOVE_SUPER, UserRole } from "../../src/core/roles.ts";
import { hasRole } from "../accounts/levels.ts";
import type { Feature } from "../feature.ts";
import { Refused, success } from "../server/answers.ts";

export default {
  changes: {
    /** Reads whether an account may set its own support contacts or, with `allowed`, changes it. */
    support_channel_perm({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      const mayGrant = hasRole(caller, ABOVE_SUPER) || num(caller.support_allowed) === 1;
      const can_toggle =
        mayGrant &&
        account !== caller &&
        hasRole(account, [UserRole.super, UserRole.master, UserRole.broker]);
      if (record.allowed !== undefined) {
        if (!can_toggle) throw new Refused("You cannot change this account's support channel.");
        // Just the boolean `true` grants; a sent 1 or "true" is stored as 0.
        account.support_allowed = record.allowed === true ? 1 : 0;
      }
      return success("", { allowed: num(account.support_allowed) === 1, can_toggle });
    },
  },
} satisfies Feature;
