/*
 * Answers with the weekly bills of the accounts on one level, through one handler per level that a
 * single factory creates. For each visible account the weekly results are loaded and turned into
 * client bills, or into upline bills, which extend them with the sharing figures. Results are held
 * in cents and converted when a bill is written.
 */
import type { BillCountName, BillFields, BillListName, WeekFields } from "../../src/core/api/records.ts";
import { num, records } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { type Level, levels } from "../accounts/levels.ts";
import { chainNames } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature, Operation } from "../feature.ts";
import { settledAmount, type WeeklyResult, weeklyResults } from "../finance/results.ts";
import { shareRow, sharingBrokersOf } from "../finance/sharing-brokers.ts";
import { DAY } from "../market/calendar.ts";
import { success } from "../server/answers.ts";
import { fromCents } from "../trading/money.ts";

function clientBill(account: Account, { week, result }: WeeklyResult): WeekFields {
  // Counts whole seven-day spans since the epoch, to give each bill a stable id. Account 12 in
  // week 2817 gets 12 * 10,000 + 2817 = 122817; ids of different accounts cannot meet while week
  // numbers stay below 10,000.
  const weekNumber = Math.floor(Date.parse(week.start) / (7 * DAY));
  return {
    id: account.id * 10_000 + weekNumber,
    weekRange: week.label,
    start: week.start,
    end: week.end,
    profit_loss: fromCents(result.gross),
    commission: fromCents(result.brokerage),
    interest: fromCents(result.interest),
  };
}

/** net = (profit_loss - sharing_amount) - (commission - commission_return) - (interest - interest_amount) */
function uplineBill(account: Account, weekly: WeeklyResult, sharers: readonly Account[]): WeekFields {
  // result holds the full amounts and retained the parts that the formula takes off. With profit
  // 1000 and sharing 100, commission 200 and return 20, interest 50 and its share 5, the formula
  // gives 900 - 180 - 45 = 675.
  const { result, retained } = weekly;
  return {
    ...clientBill(account, weekly),
    sharing: num(account.sharing),
    sharing_amount: fromCents(retained.gross),
    commission_return: fromCents(retained.brokerage),
    interest_amount: fromCents(retained.interest),
    interest_amount_net: fromCents(result.interest),
    interest_amount_amt: fromCents(result.interest),
    net_profit_loss: fromCents(settledAmount(weekly)),
    sharing_brokers: sharers.map((sharer) => shareRow(sharer, result)),
  };
}

/**
 * Clients get the plain bill without sharing fields. For other accounts the sharing brokers are
 * looked up once and reused for every week.
 */
function billsOf(broker: Broker, account: Account): WeekFields[] {
  const weeks = weeklyResults(broker, account);
  if (account.type === UserRole.client) return weeks.map((weekly) => clientBill(account, weekly));
  const sharers = sharingBrokersOf(broker, account);
  return weeks.map((weekly) => uplineBill(account, weekly, sharers));
}

/** The bills of one level below the caller, demo accounts left out; a client gets his own. */
const bills =
  (level: Level, listField: BillListName, countField: BillCountName): Operation<`${Level}_bill`> =>
  ({ caller, record }, broker) => {
    const viewer = broker.target(caller, record.user_id);
    // The demo filter applies only to accounts below the viewer, so a demo client still sees his
    // own bills.
    const visible =
      viewer.type === UserRole.client ? [viewer] : broker.below(viewer).filter(({ demo }) => !num(demo));
    const rows = visible
      .filter(({ type }) => type === levels[level])
      .map(
        (account): BillFields => ({
          ...chainNames(broker, account),
          id: account.id,
          user_id: account.id,
          user_username: level === "user" ? account.username : undefined,
          user_name: level === "user" ? account.name : undefined,
          nse_cash: num(account.nse_cash),
          weekly_bills: billsOf(broker, account),
        }),
      );
    // A single week with interest in any row is enough to set nse_cash of the whole answer to 1.
    // The nse_cash inside a row is a different value, the account's own setting. With no rows the
    // answer has 0.
    const hasInterest = rows.some(({ weekly_bills }) =>
      records(weekly_bills).some(({ interest }) => num(interest) !== 0),
    );
    return success("", {
      data: { [listField]: rows, [countField]: rows.length, nse_cash: hasInterest ? 1 : 0 },
    });
  };

export default {
  operations: {
    admin_bill: bills("admin", "admin_bills", "total_admins"),
    super_bill: bills("super", "super_bills", "total_supers"),
    master_bill: bills("master", "master_bills", "total_master"),
    broker_bill: bills("broker", "broker_bills", "total_broker"),
    user_bill: bills("user", "users_bills", "total_user"),
  },
} satisfies Feature;
