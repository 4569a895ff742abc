/*
 * Gives staff tools that act on a client: clearing the books, copying settings to other clients,
 * settling a balance, changing the brokerage of past trades and reopening trading. Each tool
 * passes through authorise first and then makes its own checks, so a refusal comes before anything
 * is written. Changes to a single client end with a reload for that client.
 */
import { type Fields, flag, num, optionalNum, text } from "../../src/core/read.ts";
import { ABOVE_BROKER, ABOVE_SUPER, STAFF, type UserRole } from "../../src/core/roles.ts";
import { type Account, type AccountSettings, settingNames } from "../accounts/account.ts";
import { clientBelow, requireBrokerFor } from "../accounts/clients.ts";
import { hasRole } from "../accounts/levels.ts";
import { type Permission, requirePermission } from "../accounts/permissions.ts";
import type { Broker } from "../broker.ts";
import type { Call, Feature } from "../feature.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { withinDays } from "../server/days.ts";
import { book, enter, type Trade } from "../trading/books.ts";
import { instrumentOf } from "../trading/figures.ts";
import { fromCents, toCents } from "../trading/money.ts";
import { termsFor } from "../trading/symbol-terms.ts";
import { brokerage } from "../trading/terms.ts";

/** The client that a tool is used on, once the caller's role and transaction password have passed. */
function authorise(
  { caller, record }: Call<Fields<"user_id" | "tpassword">>,
  broker: Broker,
  roles: readonly UserRole[],
  id = record.user_id,
): Account {
  // A caller with the wrong role is refused before the client is even looked up. The id is user_id
  // unless the tool passes another, as user_copy does for its source.
  if (!hasRole(caller, roles)) throw new Refused("Permission Not Allowed.");
  const client = clientBelow(broker, caller, id);
  requireTransactionPassword(broker, caller, record.tpassword);
  return client;
}

type CopyName = `copy_${"brokerage" | "margin" | "symbol_qty" | "broker"}`;
type Copy = (source: Account, target: Account, broker: Broker) => void;

/**
 * Makes a copy step for all settings whose names match the pattern. Only names found on the source
 * are written, so a setting that just the target has keeps its value.
 */
const copyFields =
  (names: RegExp): Copy =>
  (source, target) => {
    // The same object under a type that can be written by name, so the assignments land on the
    // account itself.
    const settings: AccountSettings = target;
    for (const name of settingNames(source)) if (names.test(name)) settings[name] = source[name];
  };

/**
 * Replaces the rules instead of merging them: a source without rules leaves the target with none.
 */
const copySymbolRules: Copy = (source, target, broker) => {
  const rules = book(broker, "symbol_rules");
  for (const { id } of rules.of(target)) rules.delete(id);
  for (const { id: _id, ...rule } of rules.of(source))
    enter(broker, "symbol_rules", { ...rule, user_id: target.id });
};

/**
 * The patterns separate two similar prefixes. b_mcx matches only the brokerage step, and bb_mcx
 * only the broker step, because ^b_ requires the underscore as the second character. The broker
 * step names no permission; user_copy checks it through requireBrokerFor.
 */
const copies: [field: CopyName, copy: Copy, permission?: Permission][] = [
  ["copy_brokerage", copyFields(/^(b_|lot_volume$)/), "edit_brokerage"],
  ["copy_margin", copyFields(/^margin_/), "edit_margin"],
  ["copy_symbol_qty", copySymbolRules, "edit_symbol_qty"],
  ["copy_broker", copyFields(/^(bb_|broker_id$)/)],
];

/**
 * Translates the exchange names of a request into the symbol_type stored on trades.
 */
const segmentTypes = new Map([
  ["NSE-FUTURE", "nse"],
  ["MCX-FUTURE", "mcx"],
  ["NSE-OPTIONS", "fo"],
  ["NSE-EQUITY", "nse_cash"],
]);

/** Replaces a trade's brokerage, in the week of the trade. False when its contract is no longer listed. */
function recharge(broker: Broker, client: Account, trade: Trade, rate: number): boolean {
  const instrument = instrumentOf(broker, trade);
  if (!instrument) return false;
  // Only the rate is replaced; the client's other terms for the instrument stay in force.
  const terms = { ...termsFor(broker, client, instrument), brokerage: rate };
  // In symbol terms, 0 would mean the account's own rate.
  const cents = rate && brokerage(client, instrument, terms, trade);
  const { id, date_created, symbol_type } = trade;
  // The old charge is removed before the new one is posted, so repeating the change leaves one
  // charge per trade and not a growing pile.
  broker.journal.remove(client, ({ kind, trade_id }) => kind === "brokerage" && trade_id === id);
  // Posted as a negative amount because it is a cost: 250 cents go in as -250. At a rate of 0
  // nothing is posted, and the trade is left without a charge.
  if (cents)
    broker.journal.post(client, "brokerage", -cents, { date_created, trade_id: id, segment: symbol_type });
  trade.brokerage_user_amt = fromCents(cents);
  return true;
}

export default {
  changes: {
    user_clear(call, broker) {
      const client = authorise(call, broker, ABOVE_SUPER);
      for (const name of ["positions", "pending_orders", "trades", "order_logs"] as const) {
        const rows = book(broker, name);
        for (const { id } of rows.of(client)) rows.delete(id);
      }
      // Credit and wallet entries survive the clearing; every other kind is removed from the
      // client's journal.
      broker.journal.remove(client, ({ kind }) => kind !== "credit" && kind !== "wallet");
      broker.reloadFor(client);
      return success();
    },

    user_copy(call, broker) {
      const { caller, record } = call;
      const source = authorise(call, broker, ABOVE_BROKER, record.source_user_id);
      const ids = Array.isArray(record.target_user_ids) ? record.target_user_ids : [];
      // Leaving out the source matters for symbol rules: copying a client to himself would delete
      // his rules first and then find none to copy. Every target must also pass clientBelow for
      // this caller.
      const targets = ids.map((id) => clientBelow(broker, caller, id)).filter((target) => target !== source);
      const chosen = copies.filter(([field]) => flag(record[field]));
      if (targets.length === 0 || chosen.length === 0) throw new Refused("There is nothing to copy.");
      // Permissions and brokers are checked for the whole request before the first copy, so a
      // refusal cannot leave some targets changed and others not.
      for (const [, , permission] of chosen) if (permission) requirePermission(broker, caller, permission);
      if (flag(record.copy_broker))
        for (const target of targets) requireBrokerFor(broker, target, source.broker_id);
      for (const target of targets) for (const [, copy] of chosen) copy(source, target, broker);
      return success();
    },

    user_settle_balance(call, broker) {
      const { caller, record } = call;
      const client = authorise(call, broker, STAFF);
      requirePermission(broker, caller, "edit_balance");
      const cents = toCents(num(record.amount));
      if (cents === 0) throw new Refused("There is nothing to settle.");
      // The sign is turned round: a positive amount lowers the balance by that much, and a
      // negative one raises it.
      broker.journal.post(client, "adjustment", -cents, {
        remarks: `Settled by ${caller.username}`,
        comment: text(record.remark),
      });
      broker.reloadFor(client);
      return success();
    },

    brokrage(call, broker) {
      const { caller, record } = call;
      const client = authorise(call, broker, STAFF);
      requirePermission(broker, caller, "edit_brokerage");
      const rate = optionalNum(record.brokerage);
      // A missing rate is refused, but 0 is valid and removes the charge.
      if (rate === undefined || rate < 0) throw new Refused("The brokerage must be 0 or more.");
      const type = segmentTypes.get(text(record.exchange));
      const inPeriod = withinDays(record.start, record.end);
      let count = 0;
      for (const trade of book(broker, "trades").of(client)) {
        // recharge must stay last in the condition because it changes the journal. It then runs
        // only for trades of this exchange and period, and a trade whose contract is no longer
        // listed returns false and is not counted.
        if (
          trade.symbol_type === type &&
          inPeriod(trade.date_created) &&
          recharge(broker, client, trade, rate)
        )
          count++;
      }
      if (count === 0) throw new Refused("There are no trades in this exchange and period.");
      broker.reloadFor(client);
      return success(`Brokerage updated on ${count} ${count === 1 ? "trade" : "trades"}.`);
    },

    reopen(call, broker) {
      const client = authorise(call, broker, ABOVE_SUPER);
      // Both fields are set whatever they held before, so calling this twice has the same effect
      // as once.
      client.trade = 1;
      client.only_sq = 0;
      broker.reloadFor(client);
      return success();
    },
  },
} satisfies Feature;
