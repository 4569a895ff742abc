/*
 * Keeps two kinds of published text, one marquee per account and a list of rules, and works out
 * which festival icon applies today. Both texts travel down the account tree, but differently: a
 * reader gets the nearest marquee only, yet all rules written by itself or an upline. They live in
 * broker tables, the marquee keyed by account id and the rules by rule id. The start hook fills
 * the rules table only while it is empty.
 */
import type { TradingRuleFields } from "../../src/core/api/records.ts";
import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { ADMIN_TO_MASTER, hasRole } from "../accounts/levels.ts";
import { requirePermission } from "../accounts/permissions.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { Refused, success } from "../server/answers.ts";
import { timestamp } from "../server/days.ts";
import { requiredText } from "../server/validation.ts";

interface Rule extends TradingRuleFields {
  id: number;
  /** The rule applies to the author's downline. */
  author: number;
  msg: string;
  date_created: string;
}

const houseRules = [
  "Orders are carried out at the price the market gives, which may differ from the one shown.",
  "Positions may be closed by the system when the loss reaches the limit of your account.",
  "Keep your password to yourself. Our staff will never ask for it.",
];

/** Fixed-date festivals: first and last day as MMDD, and the launcher icon. */
const festivals: [from: number, to: number, icon: string][] = [
  [101, 102, "newyear"],
  [113, 115, "sankranti"],
  [124, 126, "tricolour"],
  [813, 815, "tricolour"],
  [1223, 1226, "christmas"],
  [1231, 1231, "newyear"],
];

/** The account's own marquee text, else that of its nearest upline. */
function noticeFor(broker: Broker, account: Account): string {
  const texts = broker.table<string>("notices");
  const nearest = [account, ...broker.uplinesOf(account)].map(({ id }) => texts.get(id));
  // An empty text counts as missing, so the search goes on to the next upline and ends at the
  // welcome line.
  return nearest.find(Boolean) ?? `Welcome to ${account.server}. Trade with care.`;
}

/** Only admins, supers and masters publish notices and rules. */
const mayPublish = (account: Account) => hasRole(account, ADMIN_TO_MASTER);

/**
 * An author that cannot be found fails the test, which hides that author's rules from everybody.
 */
const isSelfOrBelow = (broker: Broker, account: Account, author: Account | undefined) =>
  author !== undefined && (author === account || broker.isBelow(account, author));

export default {
  start(broker) {
    const rules = broker.table<Rule>("rules");
    if (rules.size > 0) return;
    const owners = [...broker.accounts.values()].filter((account) => account.type === UserRole.owner);
    for (const owner of owners) {
      for (const msg of houseRules) {
        // Counting works here because the table was empty at the start: with two owners and three
        // texts, the first owner gets ids 1 to 3 and the second 4 to 6.
        const id = rules.size + 1;
        rules.set(id, { id, author: owner.id, msg, date_created: timestamp() });
      }
    }
  },

  operations: {
    marquee: ({ caller }, broker) => success("", { data: { text: noticeFor(broker, caller) } }),

    // The numeric author is left out of the answer and its username is sent as server instead.
    rules: ({ caller }, broker) =>
      success("", {
        data: [...broker.table<Rule>("rules").values()]
          .filter((rule) => isSelfOrBelow(broker, caller, broker.account(rule.author)))
          .map(
            ({ author, ...rule }): TradingRuleFields => ({
              ...rule,
              server: broker.account(author)?.username,
            }),
          ),
      }),

    festivals() {
      // Month and day become one number, so "08-14" is read as 814 and falls within 813 to 815. A
      // range compared this way cannot cross the new year, so 31 December needs an entry of its
      // own.
      const date = Number(timestamp().slice(5, 10).replace("-", ""));
      const running = festivals.find(([from, to]) => from <= date && date <= to);
      return success("", running && { current: { icon: running[2] } });
    },
  },

  changes: {
    add_marquee({ caller, record }, broker) {
      if (!mayPublish(caller)) throw new Refused("Only Admin, Super and Master publish notices.");
      const text = requiredText(record, "msg", "Please enter a notice.");
      if (text.length > 255) throw new Refused("A notice has at most 255 characters.");
      // Keyed by the caller's id, so a new notice replaces the former one.
      broker.table<string>("notices").set(caller.id, text);
      return success("The notice is published.");
    },

    add_rules({ caller, record }, broker) {
      if (!mayPublish(caller)) throw new Refused("Only Admin, Super and Master write rules.");
      requirePermission(broker, caller, "create_rules");
      const rules = broker.table<Rule>("rules");
      // One above the highest id in use, since deletions leave gaps: with rules 1, 2 and 4 left,
      // the row count plus one would give 4 again and overwrite that rule. The 0 makes the first
      // id 1 in an empty table.
      const id = Math.max(0, ...rules.keys()) + 1;
      const msg = requiredText(record, "msg", "Please enter a rule.");
      rules.set(id, { id, author: caller.id, msg, date_created: timestamp() });
      return success("The rule is added.");
    },

    delete_rules({ caller, record }, broker) {
      const rules = broker.table<Rule>("rules");
      const rule = rules.get(num(record.rule_id));
      // An unknown id gives undefined, which differs from any caller's id, so it is refused in the
      // same way as somebody else's rule. Past this line the rule is known to exist.
      if (rule?.author !== caller.id) throw new Refused("You can delete your own rules only.");
      requirePermission(broker, caller, "create_rules");
      rules.delete(rule.id);
      return success("The rule is deleted.");
    },
  },
} satisfies Feature;
