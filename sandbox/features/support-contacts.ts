/*
 * Shows the support contacts that apply to a caller, stores the caller's own, and lets an upline
 * permit another account to have them. `contactHolder` picks whose contacts apply, while
 * `maySetContacts` decides on editing for the read, the save and the permission alike, so the
 * buttons offered and the changes accepted follow one rule.
 */
import { flag, num, text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import { hasRole } from "../accounts/levels.ts";
import type { Feature } from "../feature.ts";
import { Refused, success } from "../server/answers.ts";
import { contactHolder, contactsOf, maySetContacts, NEEDS_PERMISSION } from "../support/contacts.ts";

/** Admins may always set contacts, so the owner has nobody to allow. */
const LEVEL_BELOW: Partial<Record<UserRole, string>> = {
  [UserRole.admin]: "Supers",
  [UserRole.super]: "Masters",
  [UserRole.master]: "Brokers",
};

export default {
  operations: {
    support_channel_get({ caller }, broker) {
      const holder = contactHolder(broker, caller);
      // `contacts` are those in force and may belong to another account, which `from_self` tells
      // apart. `my` holds the caller's own entries, for the edit form.
      return success("", {
        contacts: { ...contactsOf(holder), from_self: holder === caller },
        can_edit: maySetContacts(broker, caller),
        my: { ...contactsOf(caller), allow_below: num(caller.support_allow_below) === 1 },
        below_label: LEVEL_BELOW[caller.type],
      });
    },
  },

  changes: {
    support_channel_set({ caller, record }, broker) {
      if (!maySetContacts(broker, caller))
        throw new Refused("Your upline has not allowed you to set contacts.");
      // A save replaces all four fields together, so a form has to send the unchanged ones as
      // well.
      caller.whatsapp = text(record.whatsapp).trim();
      caller.telegram = text(record.telegram).trim();
      caller.cs = text(record.phone).trim();
      caller.support_allow_below = Number(flag(record.allow_below));
      return success("Support contacts saved.");
    },

    /** Reads whether an account may set its own support contacts or, with `allowed`, changes it. */
    support_channel_perm({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      const can_toggle =
        maySetContacts(broker, caller) && account !== caller && hasRole(account, NEEDS_PERMISSION);
      // Without `allowed` this is a plain read, which succeeds even when the caller may not
      // toggle.
      if (record.allowed !== undefined) {
        if (!can_toggle) throw new Refused("You cannot change this account's support channel.");
        account.support_allowed = record.allowed === true ? 1 : 0;
      }
      // Asked again after the change, so the answer reflects the new permission.
      return success("", { allowed: maySetContacts(broker, account), can_toggle });
    },
  },
} satisfies Feature;
