/*
 * Builds the settlement statement of one account for the days in the request. A client gets a
 * short statement of its own result. For other accounts, each settled client becomes a line with
 * its result and the part the account retains; the sums of both give the totals, and their
 * difference is what goes to the parent. Amounts stay in cents until a field is filled in. The
 * sharing brokers' amounts are worked out from the whole result, not from the retained part.
 */
import type { OwnAnswerOf } from "../../src/core/api/contract.ts";
import type { SettlementClientFields } from "../../src/core/api/records.ts";
import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import type { Entry } from "../finance/journal.ts";
import {
  entriesIn,
  minus,
  netOf,
  type Period,
  partOf,
  type Result,
  resultOf,
  resultOfEntries,
  retainedPercent,
  settledClients,
  total,
} from "../finance/results.ts";
import { sharingBrokersOf, sharingSummary } from "../finance/sharing-brokers.ts";
import { success } from "../server/answers.ts";
import { withinDays } from "../server/days.ts";
import { fromCents } from "../trading/money.ts";

type Settlement = OwnAnswerOf<"load_settlement">;
type GroupName = "god" | "admin" | "super" | "master";

/** The field prefixes of a statement's two groups: what goes up to the parent, and what the account retains. */
const groupNames: Partial<Record<UserRole, [parent: GroupName, own: GroupName]>> = {
  [UserRole.admin]: ["god", "admin"],
  [UserRole.super]: ["admin", "super"],
  [UserRole.master]: ["super", "master"],
};

/** The segments that the trade report sums up under each name. */
const segmentGroups = [
  { name: "mcx", types: ["mcx"] },
  { name: "nse", types: ["nse", "nse_cash"] },
  { name: "options", types: ["fo", "mcx_options"] },
] as const;

/**
 * Working values of one client, held together so that the statement's totals and the client's row
 * come from the same entries. `retained` is `result` cut down to `percent`.
 */
interface ClientLine {
  client: Account;
  entries: Entry[];
  percent: number;
  result: Result;
  retained: Result;
}

/** `user_booked` is after costs; with the brokerage return and the share it adds up to what goes to the parent. */
function clientRow({ client, entries, percent, result, retained }: ClientLine): SettlementClientFields {
  // In cents, take gross 1000, brokerage 100, interest 20 and 30 percent. The client's net is 880
  // and the retained parts are 300, 30 and 6, so `broker_net_amount` is 6 - 300 = -294. Then 880 +
  // 30 - 294 = 616, the parent's 70 percent of 880.
  const row: SettlementClientFields = {
    user_id: client.id,
    username: client.username,
    user_booked: fromCents(netOf(result)),
    user_brokerage: fromCents(result.brokerage),
    user_interest: fromCents(result.interest),
    broker_brokerage: fromCents(retained.brokerage),
    direct_brokerage_sharing: fromCents(retained.brokerage),
    broker_net_amount: fromCents(retained.interest - retained.gross),
    bb_sharing: percent,
  };
  // The groups are summed from the entries again, because the client's result no longer tells
  // segments apart. An entry whose segment is in none of the lists counts in the client's totals
  // only.
  for (const { name, types } of segmentGroups) {
    const inGroup = resultOfEntries(entries.filter(({ segment }) => types.some((type) => type === segment)));
    row[`${name}_brokerage`] = fromCents(inGroup.brokerage);
    row[`${name}_return`] = fromCents(partOf(inGroup, percent).brokerage);
  }
  return row;
}

/**
 * Used twice per statement with different prefixes. For a super, the parent's part fills
 * `admin_profit_loss` and its siblings, and the retained part fills `super_profit_loss` and its
 * siblings.
 */
function groupFields(name: GroupName, part: Result): Settlement {
  const fields: Settlement = {};
  fields[`${name}_profit_loss`] = fromCents(part.gross);
  fields[`${name}_commission`] = fromCents(part.brokerage);
  fields[`${name}_intrest`] = fromCents(part.interest);
  fields[`${name}_sharing`] = fromCents(netOf(part));
  return fields;
}

const totalsOf = (account: Account, result: Result): Settlement => ({
  username: account.username,
  m2m: fromCents(result.gross),
  commission: fromCents(result.brokerage),
  weekly_interest: fromCents(result.interest),
});

function clientSettlement(broker: Broker, client: Account, period: Period): Settlement {
  const result = resultOf(broker, [client], period);
  // The application subtracts the interest itself.
  return { ...totalsOf(client, result), booked: fromCents(result.gross - result.brokerage) };
}

function uplineSettlement(broker: Broker, account: Account, period: Period, isOwn: boolean): Settlement {
  const lines = settledClients(broker, account).map((client): ClientLine => {
    const entries = entriesIn(broker, client, period);
    const result = resultOfEntries(entries);
    // Looked up for each client, since the percentage depends on the client as well as the
    // account.
    const percent = retainedPercent(broker, account, client);
    return { client, entries, percent, result, retained: partOf(result, percent) };
  });
  const result = total(lines.map((line) => line.result));
  // Adds up the parts already cut per client. One percentage applied to the total would be wrong
  // as soon as two clients have different ones: 10 percent of 1000 and 50 percent of 200 make 200,
  // which no single client's percentage gives on 1200.
  const retained = total(lines.map((line) => line.retained));
  const net = fromCents(netOf(result));
  const sharers = sharingSummary(sharingBrokersOf(broker, account), result);
  // Undefined for a type without an entry, such as a broker. Spreading undefined adds nothing, so
  // such a statement simply lacks the group fields.
  const groups = groupNames[account.type];
  const isAdmin = account.type === UserRole.admin;
  // `sharing` turns the sign round: a retained net of -300 cents is the clients' loss and shows as
  // 300 in the account's favour. The two percentages at the end are complements, so an admin with
  // a sharing of 70 leaves 30 for the level above.
  return {
    ...totalsOf(account, result),
    // An admin's own statement shows `booked` as the sum of its P&L column; everywhere else it is added to `sharing`.
    booked: isOwn && isAdmin ? fromCents(result.gross) : net,
    sharing: fromCents(-netOf(retained)),
    profit_loss: fromCents(result.gross),
    totalInterest: fromCents(result.interest),
    netAmount: net,
    netProfitLoss: net,
    ...(groups && groupFields(groups[0], minus(result, retained))),
    ...(groups && groupFields(groups[1], retained)),
    god_sharing_p: isAdmin ? 100 - num(account.sharing) : undefined,
    admin_sharing_p: isAdmin ? num(account.sharing) : undefined,
    user_details: lines.map(clientRow),
    sharing_brokers: sharers.rows,
    sharing_brokers_percent: sharers.percent,
    sharing_brokers_amount: sharers.amount,
  };
}

export default {
  operations: {
    load_settlement({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      const period = withinDays(record.start, record.end);
      if (account.type === UserRole.client) return success("", clientSettlement(broker, account, period));
      // The last argument compares object identity. It matters only for an admin, whose own
      // statement fills `booked` differently.
      return success("", uplineSettlement(broker, account, period, account === caller));
    },
  },
} satisfies Feature;
