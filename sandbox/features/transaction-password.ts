/*
 * Manages the second password that guards sensitive actions: entering it after login, asking for
 * its state, verifying, changing and resetting it. Whether `transactionPassword` is set on the
 * account steers the flow, since without one the login check accepts a new password, while
 * verifying answers that setup is needed.
 */
import { text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Feature } from "../feature.ts";
import { lockedUntil, requirePassword } from "../security/attempts.ts";
import { requireTransactionPassword, setTransactionPassword } from "../security/transaction-password.ts";
import { Refused, refusal, success } from "../server/answers.ts";

/**
 * Any character other than an ASCII letter or digit counts as the symbol. "abc123!" fails with 7
 * characters, "abcd123!" passes.
 */
const isStrong = (password: string) =>
  password.length >= 8 && [/[A-Za-z]/, /[0-9]/, /[^A-Za-z0-9]/].every((rule) => rule.test(password));

export default {
  operations: {
    /** Called once after a staff login. */
    check_tpassword({ caller, viewOnly, record }, broker) {
      const typed = text(record.password);
      // A view-only login may confirm an existing password here, but not choose the first one.
      if (caller.transactionPassword) {
        requireTransactionPassword(broker, caller, typed);
        return success("", { tpassword: 0 });
      }
      // After a reset by the upline, the first password entered becomes the new one.
      if (viewOnly) throw new Refused("The full login has to set a transaction password first.");
      if (typed.length < 6) throw new Refused("The transaction password needs 6 characters.");
      setTransactionPassword(caller, typed);
      // This handler can change the account although it is listed under `operations`, so it saves
      // by itself.
      broker.save();
      return success("Your transaction password is set.", { tpassword: 0 });
    },

    tpassword_status: ({ caller }, broker) =>
      success("", {
        required: caller.type === UserRole.owner,
        needs_setup: !caller.transactionPassword,
        locked_until: lockedUntil(broker, caller, caller.transactionPassword)?.toISOString(),
      }),

    tpassword_verify({ caller, record }, broker) {
      // Returned rather than thrown, so that `needs_setup` can go along with the message.
      if (!caller.transactionPassword)
        return refusal("Please set a transaction password first.", { needs_setup: true });
      requireTransactionPassword(broker, caller, record.tpassword);
      return success();
    },
  },

  changes: {
    tpassword_set({ caller, record }, broker) {
      // Asks for the login password, not the old transaction password, and does so before looking
      // at the new one.
      requirePassword(broker, caller, "login", record.login_password, caller.password);
      const typed = text(record.new_tpassword);
      if (!isStrong(typed))
        throw new Refused("The new password needs 8 characters with a letter, a number and a symbol.");
      setTransactionPassword(caller, typed);
      return success("Your transaction password is set.");
    },

    tpassword_reset({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      // Resetting oneself would bypass the login password that `tpassword_set` demands.
      if (account === caller) throw new Refused("Only your upline can reset your transaction password.");
      setTransactionPassword(account, "");
      return success(`The transaction password of ${account.username} was reset.`);
    },
  },
} satisfies Feature;
