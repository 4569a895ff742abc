import { success } from "../answers.ts";
import { profileOf } from "../profile.ts";
import type { Account, Feature, Role } from "../types.ts";

const levels: Record<string, Role> = { admin: 1, super: 2, master: 3, broker: 5, user: 4 };

/** A list may name the account whose people it wants, in the field of that account's level. */
const parentFields = ["user_id", "broker_id", "master_id", "super_id", "admin_id"];

const accountLists: Feature = {
  operations: {
    load_users({ caller, record }, broker) {
      const parent = parentFields.map((field) => record[field]).find(Boolean);
      const level = Object.keys(levels).find((name) => String(record[name]) === "1");
      const people = broker.below(broker.target(caller, parent)).filter((account) => account.type !== 6);
      const ofLevel = (name: string) => people.filter((account) => account.type === levels[name]);
      const row = (account: Account) =>
        record.list
          ? { id: account.id, username: account.username, name: account.name }
          : { ...profileOf(account, broker), tpassword: account.transactionPassword ? "set" : "" };
      const totals = Object.keys(levels).map((name) => [`total_${name}`, ofLevel(name).length]);
      return success("", {
        data: (level ? ofLevel(level) : people).map(row),
        ...(level ? {} : Object.fromEntries(totals)),
      });
    },
  },
};

export default accountLists;
