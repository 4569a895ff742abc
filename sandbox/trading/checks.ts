/*
 * Decides whether a client may place an order and throws a refusal with the reason if not. A fill
 * is first split into what closes an opposite position and what it opens. Both need a valid
 * quantity and an open market, but only the opening part goes on to switches, limits, risk
 * settings and margin. Nothing is stored here, so a caller has to run the checks before it books
 * the fill.
 */
import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Instrument, SymbolTerms } from "../market/catalogue.ts";
import { isOpen } from "../market/hours.ts";
import type { Quote } from "../market/market.ts";
import { Refused } from "../server/answers.ts";
import { refuseIf } from "../server/validation.ts";
import { heldIn, type Position } from "./books.ts";
import { freeMargin } from "./figures.ts";
import { fromCents, units } from "./money.ts";
import type { Fill } from "./netting.ts";
import { isSwitchedOff, requireHeldLongEnough, requireWithinRiskSettings } from "./risk.ts";
import { sellMarginFor } from "./sell-margins.ts";
import { termsFor } from "./symbol-terms.ts";
import { brokerage, marginOf } from "./terms.ts";

/** Units that a fill would open after closing any opposite position. */
export function openedBy(held: Position | undefined, fill: Fill): number {
  // With 3 sold, buying 5 opens 2, while buying 2 opens nothing and gives 0.
  if (!held || held.buy_sell === fill.buy_sell) return fill.qty;
  return Math.max(0, units(fill.qty - held.qty));
}

function requireMargin(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  terms: SymbolTerms,
  held: Position | undefined,
  opening: Fill,
): void {
  const isReversing = held !== undefined && held.buy_sell !== opening.buy_sell;
  // Margin is checked only when something opens, so an opposite position is closed in full by then
  // and its whole margin comes free.
  const released = isReversing ? marginOf(account, instrument, terms, held) : 0;
  const free = freeMargin(broker, account) + released;
  const needed =
    marginOf(account, instrument, terms, opening) + brokerage(account, instrument, terms, opening);
  // An order that needs exactly what is free still passes.
  if (needed <= free) return;
  const money = (cents: number) => fromCents(cents).toLocaleString("en-IN", { minimumFractionDigits: 2 });
  throw new Refused(`Insufficient margin: ${money(needed)} needed, ${money(Math.max(0, free))} free.`);
}

/** Whether a symbol trades for an account at this moment. */
export const isTrading = (broker: Broker, account: Account, instrument: Instrument): boolean =>
  num(termsFor(broker, account, instrument).status) === 1 &&
  isOpen(broker, account.server, instrument.record.type);

/** Throws unless the client may trade this now. Closing is always allowed while the symbol trades. */
export function requireMayTrade(broker: Broker, account: Account, instrument: Instrument, fill: Fill): void {
  const { record, segment, option } = instrument;
  const terms = termsFor(broker, account, instrument);
  // Written as a negation, the first condition also catches NaN.
  refuseIf(
    [!(fill.qty > 0), "Please enter a valid quantity."],
    [segment.entry === "qty" && !Number.isInteger(fill.qty), "This symbol is traded in whole units."],
    [!isTrading(broker, account, instrument), "The market is closed."],
  );
  const held = heldIn(broker, account, record.symbol_id);
  const opened = openedBy(held, fill);
  // The holding time matters only for a fill that closes; adding to a position skips it.
  if (held && held.buy_sell !== fill.buy_sell) requireHeldLongEnough(account, held);
  // A fill that only closes ends here, so a blocked symbol or a lack of margin cannot trap a
  // client in a position.
  if (opened === 0) return;

  // What will be held afterwards: 3 bought plus 2 more make 5, while buying 5 against 3 sold
  // leaves 2.
  const total = held?.buy_sell === fill.buy_sell ? units(held.qty + opened) : opened;
  const { min_qty, qty_per_order, total_quantity } = terms;
  const chain = [account, ...broker.uplinesOf(account)];
  const isOff = (field: keyof Account) => isSwitchedOff(broker, account, field);
  // The order limits look at the whole fill, including the part that closes, and the last limit at
  // the total. A limit of 0 means none. A single upline set to closing only is enough to stop the
  // opening.
  refuseIf(
    [isOff("trade"), "Trading is switched off for your account."],
    [isOff(segment.flag), `${segment.exchangeLabel} is not open for your account.`],
    [terms.block === 1, "This symbol is blocked for your account."],
    [[...chain, terms].some(({ only_sq }) => num(only_sq) === 1), "You can only close positions here."],
    [
      option !== undefined && fill.buy_sell === 1 && isOff("options_sell"),
      "Your account may not sell options.",
    ],
    [
      option !== undefined && fill.buy_sell === 1 && sellMarginFor(broker, account, instrument) === 0,
      "This option has no sell margin, so it cannot be sold.",
    ],
    [fill.qty < min_qty, `The minimum quantity is ${min_qty}.`],
    [qty_per_order > 0 && fill.qty > qty_per_order, `The maximum quantity of one order is ${qty_per_order}.`],
    [total_quantity > 0 && total > total_quantity, `The maximum quantity in total is ${total_quantity}.`],
  );
  // Risk settings judge the resulting position, whereas margin is asked only for the units that
  // are new.
  requireWithinRiskSettings(broker, account, instrument, { ...fill, qty: total });
  requireMargin(broker, account, instrument, terms, held, { ...fill, qty: opened });
}

/** Throws unless the price is valid for a pending order. */
export function requirePrice({ record }: Instrument, { UC, LC }: Quote, price: number): void {
  // Division leaves tiny errors, such as 0.15 / 0.05 giving 2.9999999999999996, so the distance to
  // the nearest whole step is compared with a tolerance. The price limits themselves are allowed.
  const ticks = price / record.tick_size;
  refuseIf(
    [!(price > 0), "Please enter a valid price."],
    [Math.abs(ticks - Math.round(ticks)) > 1e-6, `The price moves in steps of ${record.tick_size}.`],
    [price > UC || price < LC, `The price must lie between ${LC} and ${UC}.`],
  );
}
