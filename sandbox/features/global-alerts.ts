/*
 * Sends messages from an account to those below it and records who has acknowledged them. Creating
 * an alert or switching it on turns off the sender's other alerts. What a caller gets depends on
 * the alert's state, its roles and the sender's place above the caller, with unread alerts first.
 * Nothing here deletes an alert, so the table also serves as the history.
 */
import type { AlertFields } from "../../src/core/api/records.ts";
import { flag, num, text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { uplineLevelOf } from "../accounts/levels.ts";
import { requirePermission } from "../accounts/permissions.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { Refused, success } from "../server/answers.ts";
import { timestamp } from "../server/days.ts";
import { requiredText } from "../server/validation.ts";

interface Alert extends AlertFields {
  id: number;
  created_by: number;
  /** "all", or role numbers joined by commas. */
  target_roles: string;
  /**
   * Expiry does not reset this to 0, so test isShowing to learn whether an alert can be seen.
   */
  is_active: 0 | 1;
  /**
   * Compared as text with timestamp(), so it must be written in the same format.
   */
  valid_until: string;
  /** The accounts that have acknowledged it. */
  readers: number[];
}

const SHOWN_FOR = 24 * 3_600_000;

const alertsOf = (broker: Broker) => broker.table<Alert>("global_alerts");
/**
 * Relies on the table giving its values in the order they were added. The spread makes a copy,
 * which reverse can then turn around.
 */
const newestFirst = (broker: Broker) => [...alertsOf(broker).values()].reverse();
const isExpired = ({ valid_until }: Alert) => valid_until <= timestamp();
const isShowing = (alert: Alert) => alert.is_active === 1 && !isExpired(alert);

function isMeantFor(broker: Broker, alert: Alert, account: Account): boolean {
  // The sender is looked up on each reading, so an alert whose sender no longer exists is meant
  // for nobody.
  const sender = broker.account(alert.created_by);
  const hasRole =
    alert.target_roles === "all" || alert.target_roles.split(",").includes(String(account.type));
  return hasRole && sender !== undefined && broker.isBelow(account, sender);
}

function describe(alert: Alert): AlertFields {
  // The ids of the readers stay out of the answer, which carries their number instead.
  const { readers, ...fields } = alert;
  return { ...fields, is_expired: Number(isExpired(alert)), acknowledged_count: readers.length };
}

/** A sender has one alert showing at a time. */
function show(broker: Broker, alert: Alert): void {
  // The alert must already be in the table, since the loop is what switches it on. Alerts of other
  // senders keep their state.
  for (const other of alertsOf(broker).values())
    if (other.created_by === alert.created_by) other.is_active = other === alert ? 1 : 0;
}

export default {
  operations: {
    get_global_alert({ caller }, broker) {
      const showing = newestFirst(broker).filter(
        (alert) => isShowing(alert) && isMeantFor(broker, alert, caller),
      );
      // With three alerts showing, of which the newest is read and the second is not, the second
      // is returned. Once all are read the newest comes back with is_read true, and with none
      // showing the answer has no data.
      const unread = showing.find(({ readers }) => !readers.includes(caller.id));
      const alert = unread ?? showing[0];
      return success("", alert && { data: describe(alert), is_read: !unread });
    },

    /** Not listed under `changes`, since view-only logins acknowledge too. */
    acknowledge_global_alert({ caller, record }, broker) {
      const alert = alertsOf(broker).get(num(record.alert_id));
      if (!alert || !isMeantFor(broker, alert, caller))
        throw new Refused("This alert is not for your account.");
      // acknowledged_count is the length of this list, so a repeated call must not add the id
      // again.
      if (!alert.readers.includes(caller.id)) alert.readers.push(caller.id);
      broker.save();
      return success();
    },

    load_global_alerts_admin({ caller }, broker) {
      const isOwn = ({ created_by }: Alert) => created_by === caller.id;
      const history = newestFirst(broker).filter((alert) =>
        caller.type === UserRole.owner ? broker.mayActOn(caller, alert.created_by) : isOwn(alert),
      );
      // An owner's history can hold alerts of other senders, but the active alert is always the
      // caller's own.
      const active = history.find((alert) => isOwn(alert) && isShowing(alert));
      return success("", { active_alert: active ? describe(active) : null, history: history.map(describe) });
    },
  },

  changes: {
    create_global_alert({ caller, record }, broker) {
      requirePermission(broker, caller, "global_alert");
      const alert: Alert = {
        title: requiredText(record, "title", "Please enter a title."),
        message: requiredText(record, "message", "Please enter a message."),
        id: broker.nextId("global_alerts"),
        severity: text(record.severity),
        target_roles: text(record.target_roles) || "all",
        target_servers: caller.server,
        created_by: caller.id,
        created_by_name: caller.username,
        created_by_server: caller.server,
        from_role: uplineLevelOf(caller.type) ?? "GOD",
        created_at: timestamp(),
        valid_until: timestamp(new Date(Date.now() + SHOWN_FOR)),
        is_active: 1,
        readers: [],
      };
      alertsOf(broker).set(alert.id, alert);
      show(broker, alert);
      broker.notify("global_alert", { id: alert.id });
      return success("The alert is sent.", { alert_id: alert.id });
    },

    toggle_global_alert_status({ caller, record }, broker) {
      requirePermission(broker, caller, "global_alert");
      const alert = alertsOf(broker).get(num(record.alert_id));
      if (!alert || !broker.mayActOn(caller, alert.created_by))
        throw new Refused("You may not change this alert.");
      // This comes before both branches, so an expired alert can be neither switched on nor off.
      if (isExpired(alert)) throw new Refused("This alert has expired.");
      if (flag(record.is_active)) show(broker, alert);
      else alert.is_active = 0;
      broker.notify("global_alert_toggle", { alert_id: alert.id });
      return success();
    },
  },
} satisfies Feature;
