import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Instrument } from "../market/catalogue.ts";

/** The margin per lot for selling an option. */
export interface SellMargin {
  user_id: number;
  type: string;
  underlying: string;
  /** 0 covers all strikes of the underlying. */
  symbol_id: number;
  /** 0 is kept too, since it cancels a margin that an upline has set. */
  margin: number;
}

const table = (broker: Broker) => broker.table<SellMargin, string>("sell_margins");

const keyOf = ({ type, underlying, symbol_id }: SellMargin) => `${type}/${underlying}/${symbol_id}`;

export const underlyingOf = ({ record }: Instrument): string => record.symbol_display.split(" ")[0] ?? "";

export function setSellMargin(broker: Broker, margin: SellMargin): void {
  table(broker).set(`${margin.user_id}/${keyOf(margin)}`, margin);
}

export const hasSellMargins = (broker: Broker): boolean => table(broker).size > 0;

/** The margins in force for an account: of each, the one that it or its nearest upline has set. */
export function sellMarginsOf(broker: Broker, account: Account): SellMargin[] {
  const fromTop = [account, ...broker.uplinesOf(account)].reverse().flatMap((one) => table(broker).of(one));
  const nearest = new Map(fromTop.map((margin) => [keyOf(margin), margin]));
  return [...nearest.values()].filter(({ margin }) => margin > 0);
}

/** The strike's margin, else its underlying's; 0 when the option may not be sold. */
export function sellMarginFor(broker: Broker, account: Account, option: Instrument): number {
  const margins = sellMarginsOf(broker, account).filter(
    ({ type, underlying }) => type === option.record.type && underlying === underlyingOf(option),
  );
  const of = (id: number) => margins.find(({ symbol_id }) => symbol_id === id)?.margin;
  return of(option.record.symbol_id) ?? of(0) ?? 0;
}
