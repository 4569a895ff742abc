import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Instrument } from "../market/catalogue.ts";
import type { Quote } from "../market/market.ts";
import { marketOf } from "../market/market-of.ts";
import { heldBy, type Position } from "./books.ts";
import { toBookedCents, toCents } from "./money.ts";
import { gainOf, opposite, type Side } from "./netting.ts";
import { termsFor } from "./symbol-terms.ts";
import { conversion, marginOf } from "./terms.ts";

/** A buy fills at the ask, a sell at the bid. */
export const priceFor = (side: Side, quote: Quote): number => (side === 0 ? quote.Ask : quote.Bid);

export const instrumentOf = (broker: Broker, { symbol_id }: { symbol_id: number }): Instrument | undefined =>
  marketOf(broker).find(symbol_id);

/** The price at which a position would close now. */
export function exitRate(broker: Broker, position: Position): number | undefined {
  const instrument = instrumentOf(broker, position);
  return instrument && priceFor(opposite(position.buy_sell), marketOf(broker).quote(instrument));
}

/** A position's unrealised profit or loss, in cents of the account's currency. */
export function liveResult(
  broker: Broker,
  account: Account,
  position: Position,
  rate = exitRate(broker, position),
): number {
  return rate === undefined
    ? 0
    : toBookedCents(gainOf(position, rate), conversion(account, position.type)).cents;
}

const sum = (amounts: number[]): number => amounts.reduce((total, amount) => total + amount, 0);

/** In cents. */
export function positionMargin(broker: Broker, account: Account, position: Position): number {
  const instrument = instrumentOf(broker, position);
  return instrument ? marginOf(account, instrument, termsFor(broker, account, instrument), position) : 0;
}

/** The margin of the account's open positions, in cents. */
export const usedMargin = (broker: Broker, account: Account): number =>
  sum(heldBy(broker, account).map((position) => positionMargin(broker, account, position)));

export const liveTotal = (broker: Broker, account: Account): number =>
  sum(heldBy(broker, account).map((position) => liveResult(broker, account, position)));

/** What is left for new positions, in cents. */
export const freeMargin = (broker: Broker, account: Account): number =>
  toCents(account.balance) + liveTotal(broker, account) - usedMargin(broker, account);
