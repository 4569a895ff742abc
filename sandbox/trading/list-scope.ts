import type { RequestName } from "../../src/core/api/contract.ts";
import type { ChainFields, TradeFields } from "../../src/core/api/records.ts";
import { type Fields, num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { uplineNames } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import { clientsOf } from "./clients.ts";

type ChoiceName = RequestName<"load_position">;
type Choice = Fields<ChoiceName>;

/** The request fields that filter a list by account, from the lowest level up. */
const choices: readonly ChoiceName[] = [
  "client_id",
  "broker_id",
  "master_id",
  "super_id",
  "admin_id",
  "user_id",
];

/** The lowest account that a request names, which must be in the caller's tree; else the caller. */
export const chosenAccount = (broker: Broker, caller: Account, record: Choice): Account =>
  broker.target(
    caller,
    choices.map((field) => record[field]).find((id) => num(id) > 0),
  );

export const chosenClients = (broker: Broker, caller: Account, record: Choice): Account[] =>
  clientsOf(broker, chosenAccount(broker, caller, record));

type ClientFields = Pick<TradeFields, "user_id" | "username" | keyof ChainFields>;

/** Returns a cached lookup of the client and upline fields that list rows carry. */
export function clientFields(broker: Broker): (id: number) => ClientFields {
  const known = new Map<number, ClientFields>();
  return (id): ClientFields => {
    const account = broker.account(id);
    if (!account) return { user_id: id, username: "" };
    const fields: ClientFields = known.get(id) ?? {
      user_id: id,
      username: account.username,
      ...uplineNames(broker, account),
    };
    known.set(id, fields);
    return fields;
  };
}
