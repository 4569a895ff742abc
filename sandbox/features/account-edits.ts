/*
 * Changes the settings of existing accounts. `edit_user` finds the account in the caller's tree,
 * picks an edit from one map by the request's `type`, runs it and then notifies the account. The
 * edits check their input before they assign it, so a refused request leaves the account as it
 * was. Two further operations set a client's broker and the sharing stored for that broker, and
 * they refuse callers of the broker role.
 */
import type { OwnAnswerOf } from "../../src/core/api/contract.ts";
import type { LimitName, RuleName } from "../../src/core/api/records.ts";
import { num, text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { clientBelow, requireBrokerFor } from "../accounts/clients.ts";
import { notifyAccount, termsUplineOf } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature, Received } from "../feature.ts";
import { hashPassword } from "../security/passwords.ts";
import { type Answer, Refused, success } from "../server/answers.ts";
import { newPassword, requiredText } from "../server/validation.ts";

type Edited = Answer<OwnAnswerOf<"edit_user">>;
type Edit = (account: Account, record: Received<"edit_user">, broker: Broker) => Edited;

/** A sharing percentage is part of the upline's, so it cannot be higher. */
function sharingUnder(upline: Account | undefined, value: unknown): number {
  // The fallback of -1 turns a missing percentage into a refusal instead of a silent 0. The cap
  // itself is allowed: under an upline with 40, a value of 40 passes and 41 does not.
  const [percent, cap] = [num(value, -1), num(upline?.sharing)];
  if (percent < 0 || percent > cap) throw new Refused(`The sharing must be between 0% and ${cap}%.`);
  return percent;
}

/** The nearest upline's dollar rate is the lowest allowed. */
function dollarRateInfo(broker: Broker, account: Account): Edited {
  const upline = termsUplineOf(broker, account);
  return success("", {
    rate: account.dollar_rate,
    min: num(upline?.dollar_rate),
    min_from: upline?.username ?? "",
  });
}

/**
 * Builds the edit for one limit; the field name serves both as the request's `type` and as the key
 * of the value.
 */
const limitEdit =
  (field: LimitName): Edit =>
  (account, record, broker) => {
    // A missing value becomes -1 and fails the next test, so it cannot be mistaken for 0.
    const [limit, cap] = [num(record[field], -1), num(termsUplineOf(broker, account)?.[field])];
    if (!Number.isInteger(limit) || limit < 0) throw new Refused("Please enter a whole number.");
    // A cap of 0 means that the upline has no limit, so the comparison is skipped. With a cap of
    // 20, a limit of 20 passes and 21 is refused.
    if (cap > 0 && limit > cap) throw new Refused(`The upline's own limit is ${cap}.`);
    account[field] = limit;
    return success();
  };

const riskEdit =
  (field: RuleName): Edit =>
  (account, record) => {
    const typed = text(record[field]);
    // Hours need two digits: `09:05` passes, `9:05` and `24:00` do not.
    if (field === "sq_time" && !/^(0|([01]\d|2[0-3]):[0-5]\d)$/.test(typed))
      throw new Refused("Please enter a time such as 15:20, or 0 for none.");
    if (field !== "sq_time" && num(typed, -1) < 0) throw new Refused("Please enter a number, or 0 for none.");
    // Stored as the typed text, not as a number, since the same fields also hold times such as
    // 15:20.
    account[field] = typed;
    return success();
  };

const LIMITS: LimitName[] = [
  "user_limit",
  "super_limit",
  "master_limit",
  "broker_limit",
  "deposit_limit",
  "deposit_limit_total",
];
const RISK_SETTINGS: RuleName[] = [
  "sq_time",
  "limit_p",
  "profit_limit",
  "loss_limit",
  "standing_limit",
  "min_rate",
  "max_lot",
  "hold_trade",
  "fatak_alert",
];

/**
 * These names are the request's fields and the account's fields alike, which lets `edit_password`
 * copy them by name.
 */
const PASSWORDS = ["password", "investorPassword", "apiPassword"] as const;

/** The edits of `edit_user`, by the request's `type`. */
const edits = new Map<string, Edit>([
  ...LIMITS.map((field) => [field, limitEdit(field)] as const),
  ...RISK_SETTINGS.map((field) => [field, riskEdit(field)] as const),
  ...Object.entries({
    edit_name(account, record) {
      account.name = requiredText(record, "name", "Please enter a name.");
      return success();
    },
    edit_username(account, record, broker) {
      const username = text(record.user_username);
      // An unchanged name skips the check, which would find this very account and report the name
      // as taken.
      if (username !== account.username) broker.requireFreeName(account.server, username);
      account.username = username;
      broker.endSessions(account);
      return success();
    },
    edit_password(account, record, broker) {
      // Empty fields keep their old password. If only `password` and `apiPassword` are filled in,
      // two hashes are made and `investorPassword` stays.
      const typed = PASSWORDS.filter((field) => text(record[field]));
      if (typed.length === 0) throw new Refused("Please enter a password.");
      // All hashes are made before the first is assigned, so one refused password changes none of
      // them.
      const hashes = typed.map((field) => [field, hashPassword(newPassword({ password: record[field] }))]);
      Object.assign(account, Object.fromEntries(hashes));
      // A new API password alone leaves the logins open; either of the others ends all sessions of
      // the account.
      if (typed.some((field) => field !== "apiPassword")) broker.endSessions(account);
      return success();
    },
    edit_auto_sq(account, record) {
      const percent = text(record.auto_sq_percentage);
      // One or two digits with the sign: `5%` and `99%` pass, `100%` and a bare `5` do not.
      if (!/^\d{1,2}%$/.test(percent)) throw new Refused("The percentage must be between 0% and 99%.");
      account.auto_sq_percentage = percent;
      return success();
    },
    edit_sharing(account, record, broker) {
      // The first entry of `uplinesOf` is the nearest upline, whose own sharing is the cap.
      account.sharing = sharingUnder(broker.uplinesOf(account)[0], record.sharing);
      broker.reloadFor(account);
      return success();
    },
    dollar_rate(account, record, broker) {
      // Without a rate from an upline the minimum is 1. Both ends are allowed: with a minimum of
      // 85, a rate of 85 passes and 84.5 is refused.
      const [rate, min] = [num(record.dollar_rate), num(termsUplineOf(broker, account)?.dollar_rate) || 1];
      if (rate < min || rate > 99.999)
        throw new Refused(`The dollar rate must be between ${min} and 99.999.`);
      account.dollar_rate = rate;
      broker.reloadFor(account);
      return success("", { rate });
    },
  } satisfies Record<string, Edit>),
]);

function clientOfMaster(broker: Broker, caller: Account, id: unknown): Account {
  if (caller.type === UserRole.broker) throw new Refused("Only a master or a higher level can change this.");
  return clientBelow(broker, caller, id);
}

export default {
  changes: {
    edit_user({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      // Answered before the next test, because an account may read its own rate range although it
      // may not change it.
      if (record.type === "dollar_rate_info") return dollarRateInfo(broker, account);
      // A request without a `user_id` ends here too, since its target is the caller.
      if (account === caller) throw new Refused("Only your upline can change this.");
      // A map finds only the names put into it, so a `type` such as `toString` yields nothing and
      // is refused.
      const edit = edits.get(text(record.type));
      if (!edit) throw new Refused("There is no such setting.");
      const answer = edit(account, record, broker);
      notifyAccount(broker, account);
      return answer;
    },

    edit_user_broker({ caller, record }, broker) {
      const client = clientOfMaster(broker, caller, record.user_id);
      requireBrokerFor(broker, client, record.broker_id);
      client.broker_id = num(record.broker_id);
      // Must follow the assignment, because the event takes the broker's id from the client.
      broker.reloadFor(client);
      return success();
    },

    edit_user_broker_sharing({ caller, record }, broker) {
      const client = clientOfMaster(broker, caller, record.user_id);
      if (!client.broker_id) throw new Refused("This client has no broker.");
      // The cap is the sharing of the client's master, not of the broker. The result is kept on
      // the client, so one broker can have a different percentage for each client.
      client.bb_sharing = sharingUnder(broker.account(client.master_id), record.broker_sharing);
      broker.reloadFor(client);
      return success();
    },
  },
} satisfies Feature;
