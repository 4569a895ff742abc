import { type Fields, num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { uplineNames } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import { clientsOf } from "./clients.ts";

/** The fields that narrow a list, from the lowest level up. */
const choices = ["client_id", "broker_id", "master_id", "super_id", "admin_id", "user_id"];

/** The clients that a list asks for: those of the lowest account that it names, which must be in the caller's tree. */
export function chosenClients(broker: Broker, caller: Account, record: Fields): Account[] {
  const chosen = choices.map((field) => record[field]).find((id) => num(id) > 0);
  return clientsOf(broker, broker.target(caller, chosen));
}

/** What the lists say of the client of each entry, worked out once for each. */
export function clientFields(broker: Broker): (id: number) => Fields {
  const known = new Map<number, Fields>();
  return (id) => {
    const account = broker.account(id);
    if (!account) return { user_id: id, username: "" };
    const fields = known.get(id) ?? {
      user_id: id,
      username: account.username,
      ...uplineNames(account, broker),
    };
    known.set(id, fields);
    return fields;
  };
}
