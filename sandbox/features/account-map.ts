/*
 * Answers with the accounts below the caller in two forms, a flat list and a nested tree, plus
 * counts per level and the sum of the balances. One pass builds both forms, linking the tree
 * through child arrays that exist before any node does. Sharing brokers are removed first and so
 * appear in none of the figures.
 */
import type { AccountFields, MapFields } from "../../src/core/api/records.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { type Level, levels } from "../accounts/levels.ts";
import { lastLogin } from "../accounts/logins.ts";
import { profileOf, uplineNames } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { success } from "../server/answers.ts";
import { fromCents, toCents } from "../trading/money.ts";

const NODE_FIELDS: (keyof AccountFields)[] = [
  "id",
  "username",
  "name",
  "type",
  "status",
  "date_created",
  "deposit_current",
  "deposit_total",
  "profit_loss",
  "sharing",
];

/**
 * Builds on the object with the upline names, so profile fields of the same name replace its
 * values. An account without a login gets undefined for both login fields.
 */
function nodeOf(broker: Broker, account: Account): MapFields {
  const profile = profileOf(broker, account);
  const login = lastLogin(broker, account);
  const node: MapFields = uplineNames(broker, account);
  for (const name of NODE_FIELDS) node[name] = profile[name];
  node.last_login_date = login?.date_created;
  node.device = login?.device;
  return node;
}

export default {
  operations: {
    user_map({ caller }, broker) {
      const accounts = broker.below(caller).filter(({ type }) => type !== UserRole.sharingBroker);
      // Every account needs its empty array before the loop starts, because a child may come up
      // before its own parent does.
      const childrenOf = new Map<number, MapFields[]>([caller, ...accounts].map(({ id }) => [id, []]));
      const users = accounts.map((account) => {
        const node = nodeOf(broker, account);
        const parent = broker.uplinesOf(account)[0] ?? caller;
        // The tree gets a copy of the node, which keeps children out of the flat list. The
        // children array itself is shared, not copied, so accounts pushed into it later still show
        // up under this node.
        childrenOf.get(parent.id)?.push({ ...node, children: childrenOf.get(account.id) });
        return node;
      });
      const count = (level: Level) => accounts.filter(({ type }) => type === levels[level]).length;
      // Balances are added in cents and converted back once, so rounding does not build up over
      // many accounts.
      return success("", {
        data: {
          users,
          tree: childrenOf.get(caller.id),
          stats: {
            total_admins: count("admin"),
            total_supers: count("super"),
            total_masters: count("master"),
            total_brokers: count("broker"),
            total_clients: count("user"),
            total_balance: fromCents(accounts.reduce((cents, { balance }) => cents + toCents(balance), 0)),
          },
        },
      });
    },
  },
} satisfies Feature;
