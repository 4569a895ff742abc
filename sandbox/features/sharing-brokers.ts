/*
 * Manages the sharing brokers of an account, who each take a percentage of its result. Owners can
 * list them and see their weekly amounts, and a sharing broker can see its own weeks. Saving and
 * deleting need a caller above the owner. The division of the owner's share links both sides: the
 * list shows what is still free, and the save measures a new share against it. The percentages are
 * held in the `sharing` field of the accounts themselves.
 */
import type { OwnAnswerOf } from "../../src/core/api/contract.ts";
import type { ShareholderFields, ShareOwnerFields } from "../../src/core/api/records.ts";
import { roundTo } from "../../src/core/format/numbers.ts";
import { num, text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { uplineLevelOf } from "../accounts/levels.ts";
import { lastLogin, logins } from "../accounts/logins.ts";
import type { Broker } from "../broker.ts";
import type { Feature, RowOf } from "../feature.ts";
import { netOf, resultOf, settledClients, weeklyResults } from "../finance/results.ts";
import { shareRow, sharingBrokersOf, sharingSummary, totalPercent } from "../finance/sharing-brokers.ts";
import { weeksAgo } from "../finance/weeks.ts";
import { hashPassword } from "../security/passwords.ts";
import { Refused, success } from "../server/answers.ts";
import { newPassword, requiredText } from "../server/validation.ts";
import { fromCents } from "../trading/money.ts";

const MAX_PER_OWNER = 5;

/**
 * Takes undefined as well, so that callers can pass the first upline of an account without
 * checking that there is one.
 */
function requireOwner(account: Account | undefined): Account {
  if (!account || !uplineLevelOf(account.type))
    throw new Refused("Sharing brokers belong to an admin, super, master or broker.");
  return account;
}

function requireUpline(broker: Broker, caller: Account, owner: Account): void {
  if (!broker.isBelow(owner, caller)) throw new Refused("Your upline sets your sharing brokers.");
}

const describeOwner = ({ username, type, sharing }: Account): ShareOwnerFields => ({
  username,
  role: uplineLevelOf(type),
  sharing: num(sharing),
});

/** Sharing brokers are paid from what the owner has not passed on to the levels below. */
function divisionOf(broker: Broker, owner: Account) {
  const total = totalPercent(sharingBrokersOf(broker, owner));
  // Finds the largest single share below, not the sum, since the levels below hold their shares
  // side by side. A client's share is in `bb_sharing`, that of other accounts in `sharing`.
  // Sharing brokers are skipped because `total` already has them, and for an owner of type broker
  // the maximum stays 0.
  const downline_max = broker.below(owner).reduce((most, { type, sharing, bb_sharing }) => {
    if (type === UserRole.sharingBroker || owner.type === UserRole.broker) return most;
    return Math.max(most, num(type === UserRole.client ? bb_sharing : sharing));
  }, 0);
  // With an owner's share of 60, sharing brokers at 10 in total and shares of 35 and 40 below, 60
  // - 10 - 40 leaves 10 free. If the shares add up to more than the owner has, the answer is 0,
  // not a negative number.
  const free = Math.max(0, roundTo(num(owner.sharing) - total - downline_max));
  return { total, downline_max, free } satisfies OwnAnswerOf<"sharing_broker_list">;
}

export default {
  operations: {
    sharing_broker_list({ caller, viewOnly, record }, broker) {
      const owner = requireOwner(broker.target(caller, record.owner_id));
      return success("", {
        owner: describeOwner(owner),
        brokers: sharingBrokersOf(broker, owner).map(
          (sharer): ShareholderFields => ({
            id: sharer.id,
            name: sharer.name,
            username: sharer.username,
            percent: num(sharer.sharing),
            last_login_date: lastLogin(broker, sharer)?.date_created ?? "",
          }),
        ),
        max: MAX_PER_OWNER,
        can_edit: owner !== caller && !viewOnly,
        ...divisionOf(broker, owner),
      });
    },

    sharing_broker_report({ caller, record }, broker) {
      const owner = requireOwner(caller);
      // The week is held between 0 and 52: a request for 60 is answered as 52, and one for -3 as
      // 0.
      const { label, includes } = weeksAgo(Math.min(52, Math.max(0, num(record.week))));
      const result = resultOf(broker, settledClients(broker, owner), includes);
      // The summary's percentage is also what is taken off the owner's share to show what the
      // owner has left.
      const { rows, percent, amount } = sharingSummary(sharingBrokersOf(broker, owner), result);
      return success("", {
        week: { label },
        // base = booked + commission - level_brokerage. Only clients are charged, and their charges lower the result.
        pl: {
          base: fromCents(netOf(result)),
          booked: fromCents(result.gross),
          commission: fromCents(netOf(result) - result.gross),
          level_brokerage: 0,
        },
        owner: describeOwner(owner),
        owner_left_percent: roundTo(num(owner.sharing) - percent),
        total_percent: percent,
        total_amount: amount,
        brokers: rows,
      });
    },

    sharing_broker_me({ caller }, broker) {
      if (caller.type !== UserRole.sharingBroker) throw new Refused("This login is not a sharing broker.");
      // The first upline is taken as the owner, which fits the save, where the account is opened
      // directly under its owner.
      const owner = requireOwner(broker.uplinesOf(caller)[0]);
      return success("", {
        me: { name: caller.name, percent: num(caller.sharing) },
        owner: { username: owner.username, role: uplineLevelOf(owner.type) },
        weeks: weeklyResults(broker, owner).map(
          ({ week, result }): RowOf<"sharing_broker_me", "weeks"> => ({
            week: week.start,
            label: week.label,
            pl: fromCents(netOf(result)),
            amount: shareRow(caller, result).amount,
          }),
        ),
      });
    },
  },

  changes: {
    sharing_broker_save({ caller, record }, broker) {
      const owner = requireOwner(broker.target(caller, record.owner_id));
      requireUpline(broker, caller, owner);
      const sharers = sharingBrokersOf(broker, owner);
      // Only this owner's sharing brokers are searched. An id of 0 means a new one; any other id
      // that is not found is refused, so that a save for a deleted entry does not open a new
      // account.
      const edited = sharers.find(({ id }) => id === num(record.sb_id));
      if (!edited && num(record.sb_id) !== 0)
        throw new Refused("This sharing broker does not exist any more.");
      // The limit applies to new entries only, so a full list can still be edited.
      if (!edited && sharers.length >= MAX_PER_OWNER)
        throw new Refused(`At most ${MAX_PER_OWNER} sharing brokers.`);

      const name = requiredText(record, "name", "Please enter a name.");
      const sharing = roundTo(Number(record.percent));
      // An edited entry's present share is already counted in the total, so it is added back. With
      // 10 free and a present share of 5, the new share may be up to 15.
      const most = roundTo(divisionOf(broker, owner).free + num(edited?.sharing));
      // Written as a negation because comparisons with NaN are false: a percentage that is not a
      // number is refused too.
      if (!(sharing > 0 && sharing <= most))
        throw new Refused(`The share must be above 0% and at most ${most}%.`);
      // An empty password on an edit keeps the stored hash, while a new entry must have a
      // password. TypeScript also narrows `edited` through this constant, which lets the next
      // statement read its password.
      const keepsPassword = edited && !record.sb_password;
      const password = keepsPassword
        ? edited.password
        : hashPassword(newPassword({ password: record.sb_password }));

      if (edited) {
        Object.assign(edited, { name, sharing, password });
        // Only a new password ends the sessions; a changed name or share leaves the sharing broker
        // logged in.
        if (!keepsPassword) broker.endSessions(edited);
      } else {
        // The username is read for new accounts only, so an edit cannot rename the login.
        const username = text(record.sb_username).trim();
        broker.openAccount(owner, {
          server: owner.server,
          type: UserRole.sharingBroker,
          username,
          name,
          password,
          sharing,
        });
      }
      broker.reloadFor(owner);
      return success("Sharing broker saved.");
    },

    sharing_broker_delete({ caller, record }, broker) {
      const sharer = broker.target(caller, record.sb_id);
      if (sharer.type !== UserRole.sharingBroker) throw new Refused("This account is not a sharing broker.");
      // Both checks come before anything is removed, so a refused request leaves the account and
      // its sessions as they were.
      requireUpline(broker, caller, requireOwner(broker.uplinesOf(sharer)[0]));
      broker.endSessions(sharer);
      broker.accounts.delete(sharer.id);
      // The next new account may get the same id.
      for (const { id } of logins(broker).of(sharer)) logins(broker).delete(id);
      return success("Sharing broker removed.");
    },
  },
} satisfies Feature;
