import { num } from "../../src/core/read.ts";
import type { Feature } from "../feature.ts";
import { Refused, success } from "../server/answers.ts";

export default {
  changes: {
    /** Reads whether an account may set its own support contacts or, with `allowed`, changes it. */
    support_channel_perm({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      const mayGrant = caller.type <= 1 || num(caller.support_allowed) === 1;
      const can_toggle = mayGrant && account !== caller && [2, 3, 5].includes(account.type);
      if (record.allowed !== undefined) {
        if (!can_toggle) throw new Refused("You cannot change this account's support channel.");
        account.support_allowed = record.allowed === true ? 1 : 0;
      }
      return success("", { allowed: num(account.support_allowed) === 1, can_toggle });
    },
  },
} satisfies Feature;
