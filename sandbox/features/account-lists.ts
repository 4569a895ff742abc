import type { Fields } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { type Level, levelNames, levels } from "../accounts/levels.ts";
import { identityOf, profileOf } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { success } from "../server/answers.ts";
import { withinDays } from "../server/days.ts";
import { clientsOf } from "../trading/clients.ts";

/** A list may name the account whose people it wants, in the field of that account's level. */
const parentFields = ["user_id", "broker_id", "master_id", "super_id", "admin_id"];

/** A pick-list may want only those who have entries in one of the books, such as open positions. */
const books: Record<string, string> = { standing: "positions", pending: "pending_orders", trade: "trades" };

interface Entry {
  user_id: number;
  date_created: string;
}

function isWanted(record: Fields, broker: Broker): (account: Account) => boolean {
  const name = Object.keys(books).find((flag) => String(record[flag]) === "1");
  if (!name) return () => true;
  const isAsked = withinDays(record.start_date, record.end_date);
  const entries = [...broker.table<Entry>(books[name] ?? "").values()];
  const busy = new Set(entries.filter((entry) => isAsked(entry.date_created)).map(({ user_id }) => user_id));
  return (account) => clientsOf(broker, account).some(({ id }) => busy.has(id));
}

export default {
  operations: {
    load_users({ caller, record }, broker) {
      const parent = parentFields.map((field) => record[field]).find(Boolean);
      const level = levelNames.find((name) => String(record[name]) === "1");
      const people = broker.below(broker.target(caller, parent)).filter((account) => account.type !== 6);
      const ofLevel = (name: Level) => people.filter((account) => account.type === levels[name]);
      const row = (account: Account) =>
        record.list
          ? Object.assign(profileOf(account, broker), identityOf(account, broker))
          : Object.assign(profileOf(account, broker), {
              tpassword: account.transactionPassword ? "set" : "",
            });
      const totals = levelNames.map((name) => [`total_${name}`, ofLevel(name).length]);
      return success("", {
        data: (level ? ofLevel(level) : people).filter(isWanted(record, broker)).map(row),
        ...(level ? {} : Object.fromEntries(totals)),
      });
    },
  },
} satisfies Feature;
