/** The risk settings of a client. A setting of 0 is off. */
import type { RuleName } from "../../src/core/api/records.ts";
import { num, text } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { netOf, resultOf } from "../finance/results.ts";
import { currentWeek } from "../finance/weeks.ts";
import { exchangeDate, SECOND } from "../market/calendar.ts";
import type { Instrument } from "../market/catalogue.ts";
import { marketOf } from "../market/market-of.ts";
import { timeOf } from "../server/days.ts";
import { refuseIf } from "../server/validation.ts";
import { heldBy, type Position } from "./books.ts";
import { fromCents, units } from "./money.ts";
import type { Fill } from "./netting.ts";
import { termsFor } from "./symbol-terms.ts";

/** Throws unless the client may open or increase a position, given as it would stand afterwards. */
export function requireWithinRiskSettings(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  position: Fill,
): void {
  const { record, segment } = instrument;
  // With a limit of 5, `exceeds` lets 5 pass and stops 6, while `reaches` already stops 5. Counts
  // use the first, the weekly profit and loss limits the second.
  const exceeds = (limit: RuleName, value: number) => num(account[limit]) > 0 && value > num(account[limit]);
  const reaches = (limit: RuleName, value: number) => num(account[limit]) > 0 && value >= num(account[limit]);
  const closingTime = text(account.sq_time);
  // Gives the time as "14:05", which is compared with the closing time as text. That works only if
  // both have two-digit hours: "09:15" sorts before "14:05", but "9:15" would sort after it. A
  // closing time without a colon turns the rule off.
  const timeOfDay = exchangeDate(marketOf(broker).clock()).toISOString().slice(11, 16);
  // The sign is flipped for the loss limit: a net of -500 becomes 500 and reaches a loss limit of
  // 500.
  const net = fromCents(netOf(resultOf(broker, [account], currentWeek().includes)));
  // The position's own symbol is left out and counted again as the 1 added below, so increasing a
  // held position does not use up another place.
  const others = heldBy(broker, account).filter(({ symbol_id }) => symbol_id !== record.symbol_id);
  // The quantity is the one held after the trade, so the MCX limit covers the whole position and
  // not just the new fill.
  const lots = units(position.qty / termsFor(broker, account, instrument).lot_size);
  refuseIf(
    [
      closingTime.includes(":") && timeOfDay >= closingTime,
      `From ${closingTime} you can only close positions.`,
    ],
    [reaches("profit_limit", net), "Your profit limit for this week has been reached."],
    [reaches("loss_limit", -net), "Your loss limit for this week has been reached."],
    [
      exceeds("standing_limit", others.length + 1),
      `You can hold at most ${account.standing_limit} positions.`,
    ],
    [
      position.rate < num(account.min_rate),
      `You cannot open a position below a rate of ${account.min_rate}.`,
    ],
    [segment.flag === "mcx" && exceeds("max_lot", lots), `You can hold at most ${account.max_lot} MCX lots.`],
  );
}

export function requireHeldLongEnough(account: Account, { date_created }: Position): void {
  const seconds = num(account.hold_trade);
  const heldFor = (Date.now() - timeOf(date_created)) / SECOND;
  // With a setting of 60, a position held for 59.5 seconds is refused and one held for 60 passes.
  refuseIf([seconds > 0 && heldFor < seconds, `A position must be held for ${seconds} seconds.`]);
}

/** Throws unless the client may place a limit or stop order at this price. */
export function requirePendingAllowed(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  price: number,
  opensPosition: boolean,
): void {
  const { flag, exchangeLabel } = instrument.segment;
  const { Low, High, LTP } = marketOf(broker).quote(instrument);
  // A switch counts as on only at exactly 1, for the account and each of its uplines.
  const isOff = (field: keyof Account) => isSwitchedOff(broker, account, field);
  const distance = num(account.limit_p);
  // Prices exactly at the low or high are not between them and pass. For the distance, a last
  // price of 200 and a setting of 5 require 10: a price of 191 is refused, 190 passes. A setting
  // of 0 refuses nothing, as no difference is below 0.
  refuseIf(
    [isOff(`${flag}_limit`), `Pending orders in ${exchangeLabel} are switched off for your account.`],
    [opensPosition && isOff("fresh_limit"), "Your pending orders can only close positions."],
    [
      price > Low && price < High && isOff(`${flag}_mid_limit`),
      `The price must not lie between ${Low} and ${High}.`,
    ],
    [
      Math.abs(price - LTP) < (LTP * distance) / 100,
      `The price must be at least ${distance}% away from the market.`,
    ],
  );
}

/** A switch that is off for an upline is off for everybody below it. */
export const isSwitchedOff = (broker: Broker, account: Account, field: keyof Account): boolean =>
  [account, ...broker.uplinesOf(account)].some((one) => num(one[field]) !== 1);
