import { type Fields, num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { uplineNames } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import { clientsOf } from "./clients.ts";

/** The request fields that filter a list by account, from the lowest level up. */
const choices = ["client_id", "broker_id", "master_id", "super_id", "admin_id", "user_id"];

/** The lowest account that a request names, which must be in the caller's tree; else the caller. */
export const chosenAccount = (broker: Broker, caller: Account, record: Fields): Account =>
  broker.target(
    caller,
    choices.map((field) => record[field]).find((id) => num(id) > 0),
  );

export const chosenClients = (broker: Broker, caller: Account, record: Fields): Account[] =>
  clientsOf(broker, chosenAccount(broker, caller, record));

/** Returns a cached lookup of the client and upline fields that list rows carry. */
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
