import { type Fields, text } from "../../src/core/read.ts";
import type { Broker } from "../broker.ts";
import { timestamp } from "../server/days.ts";
import type { Account } from "./account.ts";

/** From where an account logged in last, as its device told it. */
export interface Login {
  date: string;
  ip: string;
  city: string;
  country: string;
  device: string;
}

export const lastLogins = (broker: Broker) => broker.table<Login>("last_logins");

export function recordLogin(broker: Broker, account: Account, record: Fields): void {
  lastLogins(broker).set(account.id, {
    date: timestamp(),
    ip: text(record.deviceip),
    city: text(record.city),
    country: text(record.country),
    device: text(record.device),
  });
}
