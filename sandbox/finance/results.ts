import { roundTo } from "../../src/core/format/numbers.ts";
import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { clientsOf } from "../trading/clients.ts";
import { sharesOf } from "../trading/sharing.ts";
import type { Entry } from "./journal.ts";
import { currentWeek, type Week, weekOf } from "./weeks.ts";

/** What clients made in a period, in cents: `gross` is positive when they gained, the costs when they paid. */
export interface Result {
  gross: number;
  brokerage: number;
  interest: number;
}

export type Period = (moment: string) => boolean;

const NOTHING: Result = { gross: 0, brokerage: 0, interest: 0 };

export const netOf = ({ gross, brokerage, interest }: Result): number => gross - brokerage - interest;

const combine = (one: Result, other: Result, sign: 1 | -1): Result => ({
  gross: one.gross + sign * other.gross,
  brokerage: one.brokerage + sign * other.brokerage,
  interest: one.interest + sign * other.interest,
});

export const minus = (one: Result, other: Result): Result => combine(one, other, -1);

export const total = (results: readonly Result[]): Result =>
  results.reduce((sum, result) => combine(sum, result, 1), NOTHING);

export const percentOf = (cents: number, percent: number): number => roundTo((cents * percent) / 100, 0);

/** Shares are rounded here and nowhere else: per client, so that sums over any part of the tree add up. */
export const partOf = ({ gross, brokerage, interest }: Result, percent: number): Result => ({
  gross: percentOf(gross, percent),
  brokerage: percentOf(brokerage, percent),
  interest: percentOf(interest, percent),
});

const isTrading = ({ kind }: Entry) => kind === "result" || kind === "brokerage" || kind === "interest";

export function resultOfEntries(entries: readonly Entry[]): Result {
  const result = { ...NOTHING };
  for (const { kind, cents } of entries) {
    if (kind === "result") result.gross += cents;
    else if (kind === "brokerage" || kind === "interest") result[kind] -= cents;
  }
  return result;
}

export const entriesIn = (broker: Broker, account: Account, period: Period): Entry[] =>
  broker.journal.of(account).filter(({ date_created }) => period(date_created));

/** The result of some clients together. */
export const resultOf = (broker: Broker, clients: readonly Account[], period: Period): Result =>
  resultOfEntries(clients.flatMap((client) => entriesIn(broker, client, period)));

/** The part of some clients' result that an upline keeps after the levels below it have taken theirs. */
export const keptResult = (
  broker: Broker,
  upline: Account,
  clients: readonly Account[],
  period: Period,
): Result =>
  total(
    clients.map((client) => {
      const result = resultOf(broker, [client], period);
      const { lower, own } = sharesOf(broker, upline, client);
      return minus(partOf(result, lower + own), partOf(result, lower));
    }),
  );

/** The percentage of a client's result that stays with an upline and the levels below it. */
export function retainedPercent(broker: Broker, upline: Account, client: Account): number {
  const { lower, own } = sharesOf(broker, upline, client);
  return lower + own;
}

/** The clients whose results an account settles: all below it but demo accounts, whose money is virtual. */
export const settledClients = (broker: Broker, account: Account): Account[] =>
  clientsOf(broker, account).filter((client) => client === account || !num(client.demo));

/** An account's week. Bills, ledgers and sharing reports all show this. */
export interface WeeklyResult {
  week: Week;
  /** Of all its clients; of a client, his own. */
  result: Result;
  /** The part that stays with the account and the levels below it; nothing for a client. */
  retained: Result;
}

/** What the account's parent owes it for the week; negative when the account pays. */
export const settledAmount = ({ result, retained }: WeeklyResult): number => netOf(result) - netOf(retained);

/** The running week and every earlier one with trades or interest, newest first. */
export function weeklyResults(broker: Broker, account: Account): WeeklyResult[] {
  const running = currentWeek();
  const weeks = new Map<Week, WeeklyResult>([
    [running, { week: running, result: NOTHING, retained: NOTHING }],
  ]);
  for (const client of settledClients(broker, account)) {
    const percent = retainedPercent(broker, account, client);
    for (const [week, entries] of groupByWeek(broker.journal.of(client).filter(isTrading))) {
      const result = resultOfEntries(entries);
      const before = weeks.get(week);
      weeks.set(week, {
        week,
        result: total([before?.result ?? NOTHING, result]),
        retained: total([before?.retained ?? NOTHING, partOf(result, percent)]),
      });
    }
  }
  return [...weeks.values()].sort((one, other) => other.week.start.localeCompare(one.week.start));
}

function groupByWeek(entries: readonly Entry[]): Map<Week, Entry[]> {
  const groups = new Map<Week, Entry[]>();
  for (const entry of entries) {
    const week = weekOf(entry.date_created);
    const group = groups.get(week) ?? [];
    group.push(entry);
    groups.set(week, group);
  }
  return groups;
}
