import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Instrument } from "../market/catalogue.ts";
import type { Quote } from "../market/market.ts";
import { marketOf } from "../market/of.ts";
import { heldBy, type Position } from "./books.ts";
import { bookable, toCents } from "./money.ts";
import { gainOf, opposite, type Side } from "./netting.ts";
import { termsFor } from "./symbol-terms.ts";
import { conversion, marginOf } from "./terms.ts";

/** The price that an order of a side meets. */
export const priceFor = (side: Side, quote: Quote): number => (side === 0 ? quote.Ask : quote.Bid);

export const instrumentOf = (broker: Broker, { symbol_id }: { symbol_id: number }): Instrument | undefined =>
  marketOf(broker).find(symbol_id);

/** What closing a position now would gain, in cents of the account's money. */
export function liveResult(broker: Broker, account: Account, position: Position): number {
  const instrument = instrumentOf(broker, position);
  if (!instrument) return 0;
  const quote = marketOf(broker).quote(instrument);
  const gain = gainOf(position, priceFor(opposite(position.buy_sell), quote));
  return bookable(gain, conversion(account, position.type)).cents;
}

const sum = (amounts: number[]): number => amounts.reduce((total, amount) => total + amount, 0);

/** The money that the open positions block, in cents. */
export const usedMargin = (broker: Broker, account: Account): number =>
  sum(
    heldBy(broker, account).map((position) => {
      const instrument = instrumentOf(broker, position);
      return instrument ? marginOf(account, instrument, termsFor(broker, account, instrument), position) : 0;
    }),
  );

export const liveTotal = (broker: Broker, account: Account): number =>
  sum(heldBy(broker, account).map((position) => liveResult(broker, account, position)));

/** What is left for new positions, in cents. */
export const freeMargin = (broker: Broker, account: Account): number =>
  toCents(account.balance) + liveTotal(broker, account) - usedMargin(broker, account);
