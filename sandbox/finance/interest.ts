import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { timestamp } from "../server/days.ts";
import { heldBy } from "../trading/books.ts";
import { fromCents, toCents } from "../trading/money.ts";
import { percentOf } from "./results.ts";

/** Charged on shares held overnight, as far as the client's cash deposit does not cover them. */
const YEARLY_PERCENT = 18;

/** Posts one night's interest, if the client holds shares or has a cash deposit. */
export function postInterest(broker: Broker, client: Account, moment = new Date()): void {
  const shares = heldBy(broker, client).filter(({ type, buy_sell }) => type === "nse_cash" && buy_sell === 0);
  const used = shares.reduce((sum, { qty, rate }) => sum + toCents(qty * rate), 0);
  const deposit = toCents(num(client.deposit_interest));
  const uncovered = Math.max(0, used - deposit);
  const charged = percentOf(uncovered, YEARLY_PERCENT / 365);
  const earned = percentOf(deposit, num(client.deposit_interest_rate) / 365);
  if (charged === 0 && earned === 0) return;
  broker.journal.post(client, "interest", earned - charged, {
    date_created: timestamp(moment),
    calculation: {
      credit: client.credit,
      balance: client.balance,
      cash_deposit: fromCents(deposit),
      credit_use: fromCents(used),
      credit_diff: fromCents(uncovered),
      interest_amount: fromCents(charged),
      deposit_interest_amt: fromCents(earned),
      rate: YEARLY_PERCENT / 12,
      interest_rate_year: YEARLY_PERCENT,
    },
  });
}
