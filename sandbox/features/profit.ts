/*
 * Turns trading results in cents into profit and loss answers: one operation per account level for
 * the running week, and a per-client report over the days in the request. The level operations
 * share one factory, which picks the accounts below the chosen account, keeps those of the wanted
 * level and builds a row for each. Inside a row, amounts for the uplines are the clients' amounts
 * with the sign turned round.
 */
import type { ProfitFields } from "../../src/core/api/records.ts";
import { roundTo } from "../../src/core/format/numbers.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { type Level, levels } from "../accounts/levels.ts";
import { identityOf } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature, Operation, RowOf } from "../feature.ts";
import { keptResult, netOf, type Period, partOf, resultOf } from "../finance/results.ts";
import { shareRow, sharingBrokersOf } from "../finance/sharing-brokers.ts";
import { currentWeek } from "../finance/weeks.ts";
import { success } from "../server/answers.ts";
import { withinDays } from "../server/days.ts";
import { heldBy } from "../trading/books.ts";
import { clientsOf } from "../trading/clients.ts";
import { chosenAccount } from "../trading/list-scope.ts";
import { fromCents } from "../trading/money.ts";
import { valuationFields } from "../trading/position-rows.ts";
import { sharesOf } from "../trading/sharing.ts";

/** `booked` is the clients' gross result; the shares are from the uplines' side, positive when the clients lost. */
function profitRow(broker: Broker, viewer: Account, account: Account, week: Period): ProfitFields {
  const clients = clientsOf(broker, account);
  const result = resultOf(broker, clients, week);
  // Still carries the clients' sign. A value of -300 cents means the viewer gains 300, so `self`
  // is filled with the negated amount.
  const kept = keptResult(broker, viewer, clients, week).gross;
  const { lower, own } = sharesOf(broker, viewer, account);
  const row: ProfitFields = {
    ...identityOf(broker, account),
    booked: fromCents(result.gross),
    self: fromCents(-kept),
    self_sharing: own,
    lower_sharing: lower,
    standing: clients.flatMap((client) =>
      heldBy(broker, client).map((held) => valuationFields(client, held)),
    ),
  };
  // Rows above client level end here with their sharing brokers. Only a client's row goes on to
  // the deposits and the division between lower and upper levels.
  if (account.type !== UserRole.client) {
    const sharing_brokers = sharingBrokersOf(broker, account).map((sharer) => shareRow(sharer, result));
    return { ...row, sharing_brokers };
  }
  // The upper part is the remainder, so that lower, self and upper together cancel the client's
  // gross. With gross -1000, kept -300 and keptBelow -500 cents, they are 500, 300 and 200. The
  // percentages work the same way: 50 below and 30 own leave 20 above.
  const keptBelow = partOf(result, lower).gross;
  return {
    ...row,
    deposit_total: account.credit,
    deposit_current: account.balance,
    lower: fromCents(-keptBelow),
    upper: fromCents(kept + keptBelow - result.gross),
    upper_sharing: roundTo(100 - own - lower, 4),
  };
}

/** The running week of every account of one level. */
const profit =
  (level: Level, listField: "user" | "broker"): Operation<`${Level}_pl`> =>
  ({ caller, record }, broker) => {
    const accounts = broker
      .below(chosenAccount(broker, caller, record))
      .filter(({ type }) => type === levels[level]);
    // Read once per request, so that the rows of one answer cover the same week.
    const { includes } = currentWeek();
    return success("", {
      [listField]: accounts.map((account) => profitRow(broker, caller, account, includes)),
    });
  };

export default {
  operations: {
    admin_pl: profit("admin", "user"),
    super_pl: profit("super", "user"),
    master_pl: profit("master", "user"),
    broker_pl: profit("broker", "broker"),
    user_pl: profit("user", "user"),

    load_user_report({ caller, record }, broker) {
      // One period for the whole report. Each client's result is then taken separately, by passing
      // a list with just that client.
      const period = withinDays(record.start_date, record.end_date);
      const users = clientsOf(broker, broker.target(caller, record.user_id)).map(
        (client): RowOf<"load_user_report", "users"> => {
          const result = resultOf(broker, [client], period);
          return {
            id: client.id,
            username: client.username,
            active: client.status,
            deposit_total: client.credit,
            deposit_current: client.balance,
            profit_loss: fromCents(result.gross),
            commission: fromCents(result.brokerage),
            net_profit_loss: fromCents(netOf(result)),
          };
        },
      );
      return success("", { users });
    },
  },
} satisfies Feature;
