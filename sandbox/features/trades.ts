/*
 * Reports closed trades as a full list, as a list of short ones and as daily sums, and deletes
 * trades. The two lists narrow the clients with `chosenClients` and the period with `withinDays`,
 * while the daily sums cover all of the caller's clients back to a start day. Sums are kept in
 * whole cents and turned back into amounts only for the answer.
 */
import type { TradeFields } from "../../src/core/api/records.ts";
import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import { requirePermission } from "../accounts/permissions.ts";
import type { Feature, RowOf } from "../feature.ts";
import { resultOf } from "../finance/results.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { timestamp, withinDays } from "../server/days.ts";
import { book, type Trade } from "../trading/books.ts";
import { clientsOf } from "../trading/clients.ts";
import { chosenClients, clientFields } from "../trading/list-scope.ts";
import { fromCents, toCents } from "../trading/money.ts";
import { resultsOf, tradesOf } from "../trading/results.ts";
import { shareOf } from "../trading/sharing.ts";

/** A position closed within this time counts as a short trade. */
const SHORT_MINUTES = 10;

/**
 * Gives the day without a time. Moments are compared with it as text, and a longer text with the
 * same beginning sorts after it, so the whole first day is included.
 */
function monthsAgo(months: number): string {
  const date = new Date();
  date.setMonth(date.getMonth() - months);
  return timestamp(date).slice(0, 10);
}

export default {
  operations: {
    load_trade({ caller, record }, broker) {
      const clients = chosenClients(broker, caller, record);
      const period = withinDays(record.start_date, record.end_date);
      const trades = tradesOf(broker, clients, period);
      const fieldsOf = clientFields(broker);
      const { booked, brokerage } = resultsOf(trades);
      return success("", {
        trade: trades.map((trade): TradeFields => ({ ...trade, ...fieldsOf(trade.user_id) })).reverse(),
        booked,
        brokerage,
        weekly_interest: fromCents(resultOf(broker, clients, period).interest),
      });
    },

    load_sort_trade({ caller, record }, broker) {
      const clients = chosenClients(broker, caller, record);
      const fieldsOf = clientFields(broker);
      // A trade without a known duration is left out; one held for exactly 10 minutes is included.
      const short = tradesOf(broker, clients, withinDays(record.startDate, record.endDate)).filter(
        ({ trade_duration_minutes: held }) => held !== undefined && held <= SHORT_MINUTES,
      );
      return success("", {
        data: short.map((trade): RowOf<"load_sort_trade", "data"> => {
          const { booked, brokerage } = resultsOf([trade]);
          return { ...trade, ...fieldsOf(trade.user_id), booked, brokerage };
        }),
      });
    },

    /** A client's own results. For an upline, its share of the clients' losses and of their brokerage. */
    daily_pl({ caller, record }, broker) {
      const days = new Map<string, { pl: number; brokerage: number; trades: number }>();
      // A missing or zero `months` means 12, and more than 120 is cut to 120.
      const since = monthsAgo(Math.min(num(record.months) || 12, 120));
      for (const client of clientsOf(broker, caller)) {
        // A client counts in full for itself, an upline by its percentage. With a share of 25, a
        // client's loss of 100.00 is -10000 cents, which becomes +2500 for the upline, and a
        // brokerage of 8.00 adds 200.
        const share = client === caller ? 1 : shareOf(broker, caller, client) / 100;
        for (const trade of tradesOf(broker, [client], (moment) => moment >= since)) {
          const day = trade.date_created.slice(0, 10);
          const sums = days.get(day) ?? { pl: 0, brokerage: 0, trades: 0 };
          const side = client === caller ? 1 : -1;
          // Rounding each trade keeps the sums in whole cents. The sign flips for an upline,
          // because a client's loss is its gain.
          sums.pl += side * Math.round(toCents(trade.profit_loss) * share);
          sums.brokerage += Math.round(toCents(trade.brokerage_user_amt) * share);
          sums.trades += 1;
          days.set(day, sums);
        }
      }
      // Brokerage is a cost to the client but income to an upline. In the example above, the
      // upline's net is 2500 + 200 cents, so 27.00.
      const costs = caller.type === UserRole.client ? -1 : 1;
      // Map entries sort by their text, which begins with the day. As each day occurs once, this
      // puts the oldest first.
      return success("", {
        data: [...days].sort().map(
          ([day, { pl, brokerage, trades }]): RowOf<"daily_pl", "data"> => ({
            day,
            net: fromCents(pl + costs * brokerage),
            pl: fromCents(pl),
            brokerage: fromCents(brokerage),
            trades,
          }),
        ),
      });
    },
  },

  changes: {
    /** Deletes trades and undoes their effect on the client's balance. */
    delete({ caller, record }, broker) {
      if (record.type !== "TRADE") throw new Refused("This cannot be deleted.");
      const trades = book(broker, "trades");
      // Ids that are no longer in the book are skipped, and the request is refused only when none
      // is left.
      const chosen = (Array.isArray(record.delete_select) ? record.delete_select : [])
        .map((id) => trades.get(num(id)))
        .filter((trade): trade is Trade => trade !== undefined);
      if (chosen.length === 0) throw new Refused("This trade does not exist any more.");
      // Every trade is checked, and then the permission and password, before the first one is
      // deleted. A refusal therefore leaves the whole selection untouched.
      for (const { user_id } of chosen) {
        if (broker.target(caller, user_id) === caller) throw new Refused("Only your upline deletes trades.");
      }
      requirePermission(broker, caller, "delete_trade");
      requireTransactionPassword(broker, caller, record.tpassword);
      for (const { id, user_id } of chosen) {
        trades.delete(id);
        const client = broker.account(user_id);
        // With the account gone there is no journal to correct, but the trade itself has been
        // deleted already.
        if (!client) continue;
        // Entries are linked by `trade_id`; removing them is what takes the trade's result out of
        // the client's journal.
        broker.journal.remove(client, ({ trade_id }) => trade_id === id);
        broker.reloadFor(client);
      }
      return success("Trade deleted successfully.");
    },
  },
} satisfies Feature;
