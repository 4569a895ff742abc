/*
 * Tracks which accounts have the application open, where they report to be, and for how long it
 * has been open today. Socket messages fill a map with one visitor per connection; when a
 * connection ends, its duration is added to a stored daily total of the account. Monitors are
 * notified of arrivals, moves and departures. Lists of online users join the live map with the
 * stored totals. A connection must send active first, since update_location changes known visitors
 * only.
 */
import type { LoginFields, OnlineFields } from "../../src/core/api/records.ts";
import type { SentEvents } from "../../src/core/channel/events.ts";
import { num, record, text } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import { lastLogin, logins } from "../accounts/logins.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { success } from "../server/answers.ts";
import { timestamp } from "../server/days.ts";
import { perBroker } from "../server/per-broker.ts";

/** A connected application that has reported its account. */
interface Visitor {
  account: Account;
  /**
   * Clock time in milliseconds of the first report for this account on this connection. Later
   * reports keep it, or the open time would start again with each one.
   */
  since: number;
  device: string;
  latitude: number;
  longitude: number;
  accuracy: number;
  source: string;
  /**
   * When the position was last reported, even if it had not changed.
   */
  locatedAt: string;
}

type PresenceReport = Parameters<SentEvents["active"] | SentEvents["update_location"]>[0];

/** Keyed by socket id. */
const visitorsOf = perBroker(() => new Map<string, Visitor>());

/**
 * One row per account, for its latest day only. The seconds cover connections that have ended; a
 * running one is added when the figures are read.
 */
interface OpenTime {
  day: string;
  seconds: number;
}

const openTimes = (broker: Broker) => broker.table<OpenTime>("open_times");
const today = () => timestamp().slice(0, 10);
const secondsSince = (moment: number) => Math.round((Date.now() - moment) / 1000);

function secondsToday(broker: Broker, account: Account): number {
  const kept = openTimes(broker).get(account.id);
  // A total from an earlier day counts as 0, so each day starts afresh without any job that clears
  // the table.
  return kept?.day === today() ? kept.seconds : 0;
}

function notifyMonitors(broker: Broker, { server, admin_id }: Account): void {
  broker.notify("online_user", { server, admin_id });
}

function leave(broker: Broker, connection: string): void {
  const visitor = visitorsOf(broker).get(connection);
  // A connection that never reported an account, or was already removed, adds no time.
  if (!visitor) return;
  const { account, since } = visitor;
  visitorsOf(broker).delete(connection);
  // With 1200 seconds kept for today and a visit of 600, the row becomes 1800. The sum is built on
  // secondsToday, so an older row is replaced and not added to.
  openTimes(broker).set(account.id, {
    day: today(),
    seconds: secondsToday(broker, account) + secondsSince(since),
  });
  broker.save();
  notifyMonitors(broker, account);
}

/** The reported account, if it belongs to the reported server. */
function reporter(broker: Broker, report: PresenceReport): Account | undefined {
  const account = broker.account(report.id);
  // Only the reported server is put in upper case, so "abc" matches an account whose server is
  // stored as "ABC".
  return account && account.server === text(report.server).toUpperCase() ? account : undefined;
}

const placeIn = (report: PresenceReport) => ({
  latitude: num(report.latitude),
  longitude: num(report.longitude),
  accuracy: num(report.accuracy),
  source: text(report.source),
  locatedAt: timestamp(),
});

/**
 * Reads the report through num just as placeIn does, so a number sent as text is not taken for a
 * move. A change of source alone does not count as one.
 */
const hasMoved = ({ latitude, longitude, accuracy }: Visitor, report: PresenceReport): boolean =>
  latitude !== num(report.latitude) ||
  longitude !== num(report.longitude) ||
  accuracy !== num(report.accuracy);

function describe(broker: Broker, visitor: Visitor): OnlineFields {
  const { account, since, device, latitude, longitude } = visitor;
  const login = lastLogin(broker, account);
  // The city of the login would contradict a device that reports its own position.
  const place = visitor.source === "gps" ? undefined : login;
  // The running visit is not in the stored total yet: 300 seconds open now and 900 stored today
  // give a today_seconds of 1200.
  const open = secondsSince(since);
  // Latitude and longitude both at 0 are taken as no position, and location_at then stays empty.
  return {
    id: account.id,
    username: account.username,
    type: account.type,
    device,
    status: "Active",
    latitude,
    longitude,
    location_source: visitor.source,
    location_accuracy: visitor.accuracy,
    location_address: "",
    location_at: latitude || longitude ? visitor.locatedAt : "",
    city: place?.city ?? "",
    country: place?.country ?? "",
    ip: login?.ip ?? "",
    open_seconds: open,
    today_seconds: secondsToday(broker, account) + open,
  };
}

export default {
  connect(socket, broker) {
    const visitors = visitorsOf(broker);

    socket.on("active", (payload) => {
      const report = record(payload);
      const account = reporter(broker, report);
      if (!account) return;
      const known = visitors.get(socket.id);
      // When a socket switches to another account, the former visit is closed first, so its time
      // goes to the former account and the new one starts from now.
      if (known && known.account !== account) leave(broker, socket.id);
      const since = known?.account === account ? known.since : Date.now();
      visitors.set(socket.id, { account, since, device: text(report.platform), ...placeIn(report) });
      // The name known still refers to the former entry, because a new object was stored above.
      // Reports that repeat the same account and position therefore notify nobody.
      if (known?.account !== account || hasMoved(known, report)) notifyMonitors(broker, account);
    });

    socket.on("update_location", (payload) => {
      const report = record(payload);
      const known = visitors.get(socket.id);
      // Reports are ignored until active has registered the socket, and also when they name a
      // different account than the registered one.
      if (!known || reporter(broker, report) !== known.account) return;
      // Must run before the assignment below, which overwrites the same object; afterwards no
      // report would seem to have moved. Account, since and device are left as they were.
      if (hasMoved(known, report)) notifyMonitors(broker, known.account);
      Object.assign(known, placeIn(report));
    });

    socket.on("disconnect", () => leave(broker, socket.id));
  },

  operations: {
    login_logs({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      const data = logins(broker)
        .of(account)
        .map(
          (login): LoginFields => ({
            ...login,
            username: account.username,
            ip_address: login.ip,
            login_date: login.date_created,
            log_out_date: "",
            location: [login.city, login.country].filter(Boolean).join(", "),
          }),
        );
      return success("", { data: data.reverse() });
    },

    online_user({ caller }, broker) {
      // Several windows of one account count once.
      const visitors = new Map(
        [...visitorsOf(broker).values()]
          .filter(({ account }) => broker.isBelow(account, caller))
          .map((visitor) => [visitor.account.id, visitor]),
      );
      const data = [...visitors.values()].map((visitor) => describe(broker, visitor));
      const seconds = data.reduce((sum, visitor) => sum + num(visitor.today_seconds), 0);
      // The average is today's open time per online account: 1800 and 5400 seconds make 7200 / 60
      // / 2 = 60 minutes. With nobody online it is 0, which avoids a division by zero.
      return success("", {
        data,
        total_users: broker.below(caller).length,
        active_users: data.length,
        verified_users: data.filter((visitor) => visitor.location_source === "gps").length,
        avg_session_minutes: data.length ? seconds / 60 / data.length : 0,
      });
    },
  },
} satisfies Feature;
