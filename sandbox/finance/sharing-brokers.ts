/*
 * Works out what sharing brokers earn or owe on the result of the account they are attached to.
 * Each share is rounded to a cent on its own, and the summary adds the rounded amounts, so its
 * total matches the rows.
 */
import type { ShareholderFields } from "../../src/core/api/records.ts";
import { roundTo } from "../../src/core/format/numbers.ts";
import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { fromCents, toCents } from "../trading/money.ts";
import { netOf, percentOf, type Result } from "./results.ts";

/** The sharing brokers attached directly to an account. */
export const sharingBrokersOf = (broker: Broker, owner: Account): Account[] =>
  [...broker.accounts.values()].filter(
    (account) => account.type === UserRole.sharingBroker && broker.uplinesOf(account)[0] === owner,
  );

/**
 * Percentages can be fractions such as 12.5, so the floating-point sum is rounded. No sharers give
 * 0.
 */
export const totalPercent = (sharers: readonly Account[]): number =>
  roundTo(sharers.reduce((sum, { sharing }) => sum + num(sharing), 0));

/** A sharing broker receives its percentage of what the owner's clients lose, and pays that of what they gain. */
export function shareRow({ id, name, username, sharing }: Account, result: Result) {
  const percent = num(sharing);
  // At 10 percent, a net of -1000.00 for the clients gives 100.00, and a net of 1000.00 gives
  // -100.00.
  const amount = fromCents(percentOf(-netOf(result), percent));
  return { id, name, username, percent, amount } satisfies ShareholderFields;
}

export function sharingSummary(sharers: readonly Account[], result: Result) {
  const rows = sharers.map((sharer) => shareRow(sharer, result));
  const cents = rows.reduce((sum, { amount }) => sum + toCents(amount), 0);
  return { rows, percent: totalPercent(sharers), amount: fromCents(cents) };
}
