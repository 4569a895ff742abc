/*
 * Keeps a row in the `logins` table for each attempt passed to `recordLogin`, whether it succeeded
 * or failed. The values from the request go through `text` and `num` before they are stored. As
 * failed attempts stay among the others, `lastLogin` has to pick by status.
 */
import type { RequestOf } from "../../src/core/api/contract.ts";
import { num, text } from "../../src/core/read.ts";
import type { Broker } from "../broker.ts";
import { timestamp } from "../server/days.ts";
import type { Account } from "./account.ts";

/** A login attempt, with the place and device that the application reported. */
export interface Login {
  id: number;
  user_id: number;
  date_created: string;
  /** 0 when it failed. */
  status: 0 | 1;
  ip: string;
  city: string;
  country: string;
  device: string;
  deviceid: string;
  latitude: number;
  longitude: number;
}

export const logins = (broker: Broker) => broker.table<Login>("logins");

/**
 * Searches from the end, so it relies on the rows being in the order of their attempts. Gives
 * undefined for an account whose attempts all failed.
 */
export const lastLogin = (broker: Broker, account: Account): Login | undefined =>
  logins(broker)
    .of(account)
    .findLast(({ status }) => status === 1);

/** `record` is that of the `login` request. */
export function recordLogin(
  broker: Broker,
  account: Account,
  record: RequestOf<"login">,
  status: 0 | 1,
  moment = new Date(),
): void {
  const id = broker.nextId("logins");
  logins(broker).set(id, {
    id,
    user_id: account.id,
    date_created: timestamp(moment),
    status,
    ip: text(record.deviceip),
    city: text(record.city),
    country: text(record.country),
    device: text(record.device),
    deviceid: text(record.deviceid),
    latitude: num(record.latitude),
    longitude: num(record.longitude),
  });
}
