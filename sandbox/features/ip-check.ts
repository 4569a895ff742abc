/*
 * Shows which accounts below the caller have logged in from the same address. Successful logins
 * are sorted newest first, grouped by address and, within each address, by account. The later
 * steps depend on that order, because they read the first visit of a group as its latest.
 * Statistics are taken from all the groups, while the search and the filter for shared addresses
 * narrow just the returned list.
 */
import type { IpFields, IpLoginFields, IpUserFields } from "../../src/core/api/records.ts";
import { flag, text } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { type Login, logins } from "../accounts/logins.ts";
import { profileOf } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { success } from "../server/answers.ts";
import { newestFirst, withinDays } from "../server/days.ts";

const RECENT_LOGINS = 20;

interface Visit extends Login {
  account: Account;
}

/** Visits in their given order, of which there is at least one. */
type Visits = [Visit, ...Visit[]];

/**
 * A Map keeps its keys in the order they first appear, and visits are appended, so both the groups
 * and their contents keep the order of the input. A group starts with the visit that creates it
 * and so is never empty, as Visits requires.
 */
function groupBy(visits: readonly Visit[], key: "ip" | "user_id"): Visits[] {
  const groups = new Map<string | number, Visits>();
  for (const visit of visits) {
    const group = groups.get(visit[key]);
    if (group) group.push(visit);
    else groups.set(visit[key], [visit]);
  }
  return [...groups.values()];
}

function describeAccount(broker: Broker, visits: Visits) {
  // All the visits must belong to one account, since the first one stands for the group.
  const [{ account, date_created }] = visits;
  const { master_username, broker_username, deposit_current, deposit_total, profit_loss } = profileOf(
    broker,
    account,
  );
  const { id, username, name, status } = account;
  // The count, the last login and the devices cover only the visits passed in, which are those
  // from one address within the period.
  return {
    id,
    username,
    name,
    status,
    master_username,
    broker_username,
    deposit_current,
    deposit_total,
    profit_loss,
    login_count: visits.length,
    last_login_from_ip: date_created,
    devices: [...new Set(visits.map(({ device }) => device))].filter(Boolean),
  } satisfies IpUserFields;
}

function describeAddress(broker: Broker, visits: Visits) {
  const [{ ip, date_created }] = visits;
  // City and country come from the same visit, the latest that names a city, so they cannot be
  // mixed from two places.
  const place = visits.find(({ city }) => city);
  // Three logins by two accounts give a user_count of 2 and a total_logins of 3.
  const users = groupBy(visits, "user_id").map((own) => describeAccount(broker, own));
  return {
    ip,
    city: place?.city ?? "",
    country: place?.country ?? "",
    user_count: users.length,
    total_logins: visits.length,
    last_login: date_created,
    users,
    recent_logs: visits.slice(0, RECENT_LOGINS).map(
      (visit): IpLoginFields => ({
        username: visit.account.username,
        name: visit.account.name,
        devicename: visit.device,
        deviceid: visit.deviceid,
        login_date: visit.date_created,
      }),
    ),
  } satisfies IpFields;
}

/**
 * The search text must already be in lower case. An empty one is contained in every string, so it
 * matches every address.
 */
function matches({ ip, city, country, users }: ReturnType<typeof describeAddress>, search: string): boolean {
  const names = users.flatMap((user) => [
    user.username,
    user.name,
    user.master_username,
    user.broker_username,
  ]);
  return [ip, city, country, ...names].some((value) => text(value).toLowerCase().includes(search));
}

export default {
  operations: {
    /** The successful logins of the caller's downline by address. The stats cover the period, whatever is searched. */
    ip_check({ caller, record }, broker) {
      const inPeriod = withinDays(record.start_date, record.end_date);
      const visits = broker.below(caller).flatMap((account) =>
        logins(broker)
          .of(account)
          .filter(({ status, ip, date_created }) => status === 1 && ip && inPeriod(date_created))
          .map((login) => ({ ...login, account })),
      );
      // Sorting by the number of users lets the stats take their maximum from the first entry.
      // Addresses with equal numbers stay in the order of their latest login, since sort is
      // stable.
      const all = groupBy(newestFirst(visits), "ip")
        .map((group) => describeAddress(broker, group))
        .sort((a, b) => b.user_count - a.user_count);
      // Taken before the search is applied. An account found at two shared addresses counts once
      // among the flagged users, as their ids pass through a Set.
      const shared = all.filter(({ user_count }) => user_count > 1);
      const search = text(record.search).trim().toLowerCase();
      return success("", {
        data: {
          ips: (flag(record.only_multiple) ? shared : all).filter((address) => matches(address, search)),
          stats: {
            total_unique_ips: all.length,
            multi_user_ips: shared.length,
            single_user_ips: all.length - shared.length,
            total_flagged_users: new Set(shared.flatMap(({ users }) => users.map(({ id }) => id))).size,
            total_logs_analyzed: visits.length,
            max_users_on_single_ip: all[0]?.user_count ?? 0,
          },
        },
      });
    },
  },
} satisfies Feature;
