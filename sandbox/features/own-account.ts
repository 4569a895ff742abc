/*
 * Answers what an account asks about itself or about another account that broker.target lets it
 * reach: profile, balance and support contacts. The changes act on the caller alone: they lock the
 * account, replace its login password or flip one notification switch. Locking and password
 * changes also end sessions. Saved switches hold only what was changed and are laid over the
 * defaults when read.
 */
import type { NotifyFields, PickListFields } from "../../src/core/api/records.ts";
import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { ownProfileOf, profileOf, termsOf, termsUplineOf } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { resultOf } from "../finance/results.ts";
import { withdrawable } from "../finance/wallet.ts";
import { currentWeek } from "../finance/weeks.ts";
import { requirePassword } from "../security/attempts.ts";
import { hashPassword } from "../security/passwords.ts";
import { Refused, success } from "../server/answers.ts";
import { newPassword } from "../server/validation.ts";
import { contactHolder, contactsOf } from "../support/contacts.ts";
import { clientsOf } from "../trading/clients.ts";
import { usedMargin } from "../trading/figures.ts";
import { fromCents } from "../trading/money.ts";
import { noticeSwitches } from "../trading/notices.ts";

/**
 * Every kind is on until the account switches it off. The keys double as the list of kinds that
 * may be saved, so a new kind needs an entry here.
 */
const noticeDefaults: NotifyFields = {
  all: 1,
  trade: 1,
  pending: 1,
  pass: 1,
  cancel: 1,
  fsq: 1,
  market: 1,
  move: 1,
};
const noticeKinds = Object.keys(noticeDefaults) as (keyof NotifyFields)[];

/** A client can be assigned to any broker of the same master. */
const brokersFor = (broker: Broker, { master_id }: Account): PickListFields[] =>
  [...broker.accounts.values()]
    .filter((account) => account.type === UserRole.broker && master_id > 0 && account.master_id === master_id)
    .map(({ id, username, name }): PickListFields => ({ id, username, name }));

export default {
  operations: {
    single_user({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      // Only the account itself gets the ownProfileOf view. An upline that opens it gets
      // profileOf.
      const profile = account === caller ? ownProfileOf(broker, account) : profileOf(broker, account);
      const data = { ...profile, limit_blocked: fromCents(usedMargin(broker, account)) };
      // A client's answer ends here, without the upline's terms and the list of brokers.
      if (caller.type === UserRole.client) return success("", { data });
      // Without such an upline mainData is undefined. The broker list is empty for an account
      // whose master_id is 0, because brokersFor asks for an id above 0 and would otherwise match
      // brokers that have no master either.
      const upline = termsUplineOf(broker, account);
      return success("", {
        data,
        mainData: upline && termsOf(upline),
        brokerData: brokersFor(broker, account),
      });
    },

    profile({ caller }, broker) {
      // Interest covers the current week and is taken over the clients of the caller, then
      // converted from cents for the answer.
      const { interest } = resultOf(broker, clientsOf(broker, caller), currentWeek().includes);
      return success("", { data: ownProfileOf(broker, caller), interest_amount: fromCents(interest) });
    },

    load_user_balance({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      // The contacts come from the account that contactHolder picks, which need not be the one
      // whose balance is shown.
      const { whatsapp, telegram, phone } = contactsOf(contactHolder(broker, account));
      return success("", { balance: withdrawable(broker, account), whatsapp, telegram, cs: phone });
    },

    verify_password({ caller, viewOnly, record }, broker) {
      // A view-only session is compared with the investor password, so its user can confirm it
      // without knowing the full login password.
      const hash = viewOnly ? caller.investorPassword : caller.password;
      requirePassword(broker, caller, "login", record.password, hash);
      return success();
    },

    notify_settings({ caller }, broker) {
      return success("", { settings: { ...noticeDefaults, ...noticeSwitches(broker).get(caller.id) } });
    },
  },

  changes: {
    lock_my_account({ caller }, broker) {
      if (caller.type === UserRole.owner)
        throw new Refused("Nobody could unlock the top owner's account again.");
      // The status alone concerns the account record, so the sessions that are already open are
      // ended separately.
      caller.status = 0;
      broker.endSessions(caller);
      return success("Your account is locked. Your broker can unlock it.");
    },

    change_password({ caller, headers, record }, broker) {
      requirePassword(broker, caller, "login", record.old_password, caller.password);
      caller.password = hashPassword(newPassword(record));
      // The token of this request is passed along so that the current session can be told apart
      // from the others.
      broker.endSessions(caller, headers.token);
      return success("Your password was changed.");
    },

    notify_settings_save({ caller, record }, broker) {
      // Looking the key up in the fixed list keeps arbitrary text from the request from becoming a
      // property name in the stored switches.
      const kind = noticeKinds.find((known) => known === record.key);
      if (!kind) throw new Refused("There is no such notification.");
      const switches = noticeSwitches(broker);
      // The earlier switches are copied first, so saving one kind keeps the others. On the first
      // save there are none, and spreading undefined adds nothing.
      switches.set(caller.id, { ...switches.get(caller.id), [kind]: num(record.on) === 1 ? 1 : 0 });
      return success("Saved.");
    },
  },
} satisfies Feature;
