import { num } from "../../src/core/read.ts";
import type { SegmentKey } from "../../src/core/segments.ts";
import type { Account } from "../accounts/account.ts";
import type { Instrument, SymbolTerms } from "../market/catalogue.ts";
import { segmentOf } from "../market/segments.ts";
import { timestamp } from "../server/days.ts";
import { toCents } from "./money.ts";
import type { Fill } from "./netting.ts";

/** Rupee accounts convert dollar-quoted instruments at their dollar rate. */
export const dollarRateOf = (account: Account): number =>
  num(account.isDollar) === 0 ? num(account.dollar_rate) || 1 : 1;

export const conversion = (account: Account, type: string): number =>
  segmentOf(type).dollarQuoted ? dollarRateOf(account) : 1;

/** The value of a fill in cents of the account's currency. */
export const turnover = (account: Account, { record }: Instrument, { qty, rate }: Fill): number =>
  toCents(qty * rate * conversion(account, record.type));

/** A trade's brokerage in cents: per lot or by turnover, at the symbol's rate or else the account's. */
export function brokerage(account: Account, instrument: Instrument, terms: SymbolTerms, fill: Fill): number {
  const { segment } = instrument;
  const byVolume = segment.flag === "mcx" && num(account.lot_volume) !== 0;
  const own =
    segment.flag === "mcx" ? account[byVolume ? "b_mcx_volume" : "b_mcx_lot"] : account[`b_${segment.flag}`];
  const rate = terms.brokerage || num(own);
  const basis = byVolume ? "crore" : segment.commission;
  if (basis === "lot") return toCents((fill.qty / terms.lot_size) * rate);
  return Math.round((turnover(account, instrument, fill) * rate) / (basis === "crore" ? 10_000_000 : 100));
}

/** A sold option is margined like its future, since its loss is unlimited; a bought one by its premium. */
function valueAtRisk(
  account: Account,
  instrument: Instrument,
  fill: Fill,
): { value: number; flag: SegmentKey } {
  const { option, segment } = instrument;
  if (!option || fill.buy_sell === 0)
    return { value: turnover(account, instrument, fill), flag: segment.flag };
  const value = turnover(account, instrument, { ...fill, rate: option.strike });
  return { value, flag: segment.type === "fo" ? "nse" : "mcx" };
}

const isFromEarlierDay = (moment: string | undefined): boolean =>
  moment !== undefined && moment < timestamp().slice(0, 10);

/**
 * A position's margin in cents: the symbol's fixed amount per lot if it has one, else its value divided by the
 * leverage, which from the next day on is the carry leverage.
 */
export function marginOf(
  account: Account,
  instrument: Instrument,
  terms: SymbolTerms,
  position: Fill & { date_created?: string },
): number {
  const perLot = (position.buy_sell === 0 ? terms.margin_buy : terms.margin_sell) || terms.margin;
  if (perLot > 0) {
    return toCents((position.qty / terms.lot_size) * perLot * conversion(account, instrument.record.type));
  }
  const { value, flag } = valueAtRisk(account, instrument, position);
  const carry = num(account.intraday_sq) === 1 ? num(account[`margin_${flag}_carry`]) : 0;
  const leverage = num(account[`margin_${flag}`]);
  const isCarried = carry > 0 && carry !== leverage && isFromEarlierDay(position.date_created);
  return Math.round(value / (isCarried ? carry : leverage || 1));
}
