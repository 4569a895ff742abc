/*
 * Switches one setting of an account on or off, or resets its password. A table links each setting
 * that may be changed to the permission it needs, or to none, and a name outside the table is
 * refused. All checks come before the write, and afterwards the account is either notified or has
 * its sessions ended.
 */
import type { SwitchName, TermName } from "../../src/core/api/records.ts";
import { num, text } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import { type Permission, requirePermission } from "../accounts/permissions.ts";
import { notifyAccount } from "../accounts/profile.ts";
import type { Feature } from "../feature.ts";
import { segments } from "../market/segments.ts";
import { hashPassword } from "../security/passwords.ts";
import { PASSWORD } from "../seeds/accounts.ts";
import { Refused, success } from "../server/answers.ts";
import { book, heldBy } from "../trading/books.ts";

type Switch = SwitchName | TermName | "status" | "meta_theme" | "trade_mode";

/** The settings that an upline can toggle, with the permission each requires. */
const switches = new Map<Switch, Permission | undefined>([
  ...segments.flatMap(({ flag }): [Switch, Permission][] => [
    [flag, "exchange_status"],
    [`${flag}_limit`, "edit_limit"],
    [`${flag}_mid_limit`, "edit_mid_limit"],
  ]),
  ["lot_volume", "edit_limit"],
  ["trade", "trade_status"],
  ["mtrade", "mtrade"],
]);

/**
 * These need no permission but must still be keys of the table, because update_status accepts no
 * other names.
 */
const freeSwitches: Switch[] = [
  "status",
  "only_sq",
  "auto_sq",
  "intraday_sq",
  "fresh_limit",
  "options_sell",
  "block_symbol_allow",
  "admin_notification",
  "super_notification",
  "master_notification",
  "broker_notification",
  "alert",
  "watch",
  "commission_show",
  "ledger_view",
  "khatabook",
  "meta_theme",
  "trade_mode",
];
for (const name of freeSwitches) switches.set(name, undefined);

export default {
  changes: {
    update_status({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      // Compares the objects themselves, so it relies on broker.target returning the caller's own
      // object. Only an owner may go on with his own account.
      if (account === caller && caller.type !== UserRole.owner)
        throw new Refused("Only your upline can change this.");
      const typed = text(record.status_name).toLowerCase();
      // Handled before the lookup because it is an action and not a key of the table. Ending the
      // sessions forces a new login with the reset password.
      if (typed === "reset_password") {
        account.password = hashPassword(PASSWORD);
        broker.endSessions(account);
        return success(`The password of ${account.username} is ${PASSWORD} again.`);
      }
      // Searching the keys, unlike a plain has(), gives the text the type Switch, which the write
      // to account[name] below needs.
      const name = [...switches.keys()].find((known) => known === typed);
      if (!name) throw new Refused("There is no such setting.");
      const permission = switches.get(name);
      if (permission) requirePermission(broker, caller, permission);
      // Only an owner can get here with his own account, since the check above has stopped all
      // others.
      if (name === "status" && account === caller) throw new Refused("You cannot suspend yourself.");

      // Lists send the state before the click as a boolean; other screens send the new state as a number.
      const on = typeof record.status === "boolean" ? !record.status : num(record.status) === 1;
      // Both settings are locked in either direction while the client holds anything or has an
      // order waiting, which is status 0.
      if (name === "meta_theme" || name === "trade_mode") {
        const isWaiting = book(broker, "pending_orders")
          .of(account)
          .some(({ status }) => status === 0);
        if (isWaiting || heldBy(broker, account).length > 0)
          throw new Refused("This client has open positions or pending orders.");
        // Switching meta_theme off takes trade_mode down with it; switching it on leaves
        // trade_mode alone.
        if (name === "meta_theme" && !on) account.trade_mode = 0;
      }
      // A boolean true is the old state and so stores 0, while the number 1 is the new state and
      // stores 1.
      account[name] = on ? 1 : 0;
      if (name === "status" && !on) broker.endSessions(account);
      else notifyAccount(broker, account);
      return success("");
    },
  },
} satisfies Feature;
