/*
 * Books one fill: it nets the fill against the account's position in that symbol, updates the
 * positions book, then writes a trade and its journal entries for each part. `applyFill` sets the
 * order, which matters: the position is copied before `updatePosition` changes it, and `partsOf`
 * compares that copy with the outcome to label the parts. Fractions of a cent left by a partial
 * close stay on the position as `carry`. Whether the account may trade is not checked here.
 */
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Details } from "../finance/journal.ts";
import { MINUTE } from "../market/calendar.ts";
import type { Instrument } from "../market/catalogue.ts";
import { timeOf, timestamp } from "../server/days.ts";
import { book, contractOf, enter, heldIn, type Position, type Trade } from "./books.ts";
import { fromCents, toBookedCents } from "./money.ts";
import { type Fill, type Netting, net } from "./netting.ts";
import { termsFor } from "./symbol-terms.ts";
import { brokerage, conversion, turnover } from "./terms.ts";

export interface FillOptions {
  /**
   * Dates the trades, their journal entries and a newly opened position, and ends the holding time
   * of a closed one. Defaults to now.
   */
  moment?: Date;
  /** Shown as the trade's remark, such as who closed it. */
  remark?: string;
}

/** A fill that reverses a position becomes two trades: one closes it, one opens the new position. */
type Part = Pick<Trade, "type" | "qty" | "standing_rate" | "standing_id" | "trade_duration_minutes"> & {
  /** In cents of the account's currency. */
  result: number;
};

/** Updates or removes the position after a fill. A reversed position gets a new id. */
function updatePosition(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  held: Position | undefined,
  left: Netting["left"],
  moment: Date,
): Position | undefined {
  // The same side means the fill added or reduced. The record is changed in place, so it keeps its
  // id and opening date.
  if (held && left?.buy_sell === held.buy_sell) return Object.assign(held, left);
  // From here on the position was closed or reversed, so the old record goes even if a new one
  // follows.
  if (held) book(broker, "positions").delete(held.id);
  if (!left) return undefined;
  const { buy_sell, qty, rate } = left;
  // The new position starts with no carry; a remainder of the old one does not pass to it.
  const opened = { ...contractOf(instrument), buy_sell, qty, rate, carry: 0 };
  return enter(broker, "positions", { ...opened, user_id: account.id, date_created: timestamp(moment) });
}

/**
 * `rate` is the currency conversion here, not a price. Selling 25 against a long position of 10
 * gives a CLOSED part of 10 and a NEW part of 15.
 */
function partsOf(
  { closed, opened, gain }: Netting,
  before: Position | undefined,
  after: Position | undefined,
  rate: number,
  moment: Date,
): Part[] {
  const parts: Part[] = [];
  if (before && closed > 0) {
    const held = moment.getTime() - timeOf(before.date_created);
    // The earlier remainder is added before rounding: 10.3 cents with 0.4 carried makes 10.7,
    // which books 11 and carries -0.3.
    const { cents, carry } = toBookedCents(gain, rate, before.carry);
    // The ids match only if some of the position remains, and then the next part needs the
    // remainder.
    if (after?.id === before.id) after.carry = carry;
    parts.push({
      type: closed === before.qty ? "CLOSED" : "REDUCED",
      qty: closed,
      result: cents,
      standing_rate: before.rate,
      standing_id: before.id,
      trade_duration_minutes: Math.max(0, Math.round(held / MINUTE)),
    });
  }
  if (after && opened > 0) {
    // Without an earlier position `before?.id` is undefined, so a first fill is NEW, as is the
    // opening half of a reversal.
    const type = after.id === before?.id ? "ADDED" : "NEW";
    parts.push({ type, qty: opened, result: 0, standing_rate: 0, standing_id: after.id });
  }
  return parts;
}

/** Nets a fill against the account's position, writes the trades, and posts result and brokerage to the journal. */
export function applyFill(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  fill: Fill,
  { moment = new Date(), remark = "" }: FillOptions = {},
): Trade[] {
  const { record } = instrument;
  const terms = termsFor(broker, account, instrument);
  const held = heldIn(broker, account, record.symbol_id);
  // `updatePosition` may change `held` in place. Without this copy, selling 5 of 10 would compare
  // 5 closed with 5 left and be labelled CLOSED.
  const before = held && { ...held };
  const netting = net(held, fill, record.digit);
  const after = updatePosition(broker, account, instrument, held, netting.left, moment);
  const { symbol_id, symbol, symbol_name, expiry_date, digit, lot_size } = contractOf(instrument);

  const converted = conversion(account, record.type);
  // Each part bears the brokerage and turnover of its own quantity. `result` is taken out because
  // it is in cents and must not end up on the trade.
  return partsOf(netting, before, after, converted, moment).map(({ result, ...part }) => {
    const traded = { ...fill, qty: part.qty };
    const costs = brokerage(account, instrument, terms, traded);
    const trade = enter(broker, "trades", {
      symbol_id,
      symbol,
      symbol_name,
      expiry_date,
      digit,
      lot_size,
      symbol_type: record.type,
      user_id: account.id,
      buy_sell: fill.buy_sell,
      rate: fill.rate,
      profit_loss: fromCents(result),
      brokerage_user_amt: fromCents(costs),
      new_deposit: 0,
      amount: fromCents(turnover(account, instrument, traded)),
      other: remark,
      date_created: timestamp(moment),
      ...part,
    });
    // The entries refer to the trade's id, so the trade has to be entered first.
    const details: Details = { date_created: trade.date_created, trade_id: trade.id, segment: record.type };
    if (result !== 0) broker.journal.post(account, "result", result, details);
    if (costs !== 0) broker.journal.post(account, "brokerage", -costs, details);
    // Read after both postings, so the trade shows the balance that includes its own result and
    // brokerage, but not those of a later part.
    trade.new_deposit = account.balance;
    return trade;
  });
}
