import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Broker } from "../broker.ts";
import { Refused } from "../server/answers.ts";
import type { Account } from "./account.ts";

/** The client with this id, who must be below the caller. */
export function clientBelow(broker: Broker, caller: Account, id: unknown): Account {
  const client = broker.target(caller, id);
  if (client.type !== UserRole.client || client === caller)
    throw new Refused("Please choose one of your clients.");
  return client;
}

/** A client can only have a broker of his own master. The id 0 stands for no broker. */
export function requireBrokerFor(broker: Broker, client: Account, brokerId: unknown): void {
  const chosen = broker.account(brokerId);
  if (num(brokerId) !== 0 && (chosen?.type !== UserRole.broker || chosen.master_id !== client.master_id))
    throw new Refused(`This broker does not belong to the master of ${client.username}.`);
}
