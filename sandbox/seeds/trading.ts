/*
 * Builds a client's trading past and his orders. Deals are first planned as events with a time, an
 * instrument and a quantity, then replayed in order of time at the market's price for that moment,
 * with nightly interest in between. The resulting trades go to `seedOrders`, which makes an
 * executed order to match one of them. Random choices depend on the account id, while times and
 * prices follow the market clock.
 */
import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { postInterest } from "../finance/interest.ts";
import { DAY, dayStart, exchangeDate, HOUR, MINUTE } from "../market/calendar.ts";
import type { Instrument } from "../market/catalogue.ts";
import { roundToTick } from "../market/market.ts";
import { marketOf } from "../market/market-of.ts";
import { timeOf, timestamp } from "../server/days.ts";
import { contractOf, enter, heldBy, type PendingOrder, type Trade } from "../trading/books.ts";
import { instrumentOf } from "../trading/figures.ts";
import { applyFill } from "../trading/fills.ts";
import { toCents, units } from "../trading/money.ts";
import { type Fill, opposite, type Side } from "../trading/netting.ts";
import { termsFor } from "../trading/symbol-terms.ts";
import { marginOf } from "../trading/terms.ts";
import { pick, seededRandom } from "./random.ts";

const HISTORY = 35 * DAY;
const DEALS = 14;
const RECENT_DEALS = 2;
const OPEN_POSITIONS = 4;

/**
 * Carries no rate, because the price is looked up only when the event is replayed.
 */
interface Event {
  time: number;
  instrument: Instrument;
  fill: Omit<Fill, "rate">;
}

/** A quantity that takes about 5% of the balance as margin, rounded to the symbol's usual steps. */
export function usualQuantity(
  broker: Broker,
  account: Account,
  instrument: Instrument,
  rate: number,
): number {
  const terms = termsFor(broker, account, instrument);
  const { lot_size, min_qty, qty_per_order } = terms;
  const aLot = marginOf(account, instrument, terms, { buy_sell: 0, qty: lot_size, rate });
  // May be a fraction. The lower bound of 1 avoids dividing by zero when a lot needs no margin.
  const lots = (toCents(account.balance) * 0.05) / Math.max(1, aLot);
  // Large quantities go in tens of lots, middling ones in lots, small ones in minimum quantities.
  // With a lot of 50, 23.7 lots are 1185 units; in steps of 500 that gives 1000.
  const step = lots >= 20 ? 10 * lot_size : lots >= 1 ? lot_size : min_qty;
  const qty = units(Math.floor((lots * lot_size) / step) * step);
  // Returns 0 when even the minimum is out of reach, so callers have to handle that.
  return qty >= min_qty ? Math.min(qty, qty_per_order) : 0;
}

/** A time during a weekday's trading hours. */
function weekdayTime(now: number, back: number, random: number): number {
  const day = dayStart(now - back);
  const weekday = exchangeDate(day).getUTCDay();
  // Sunday goes back two days and Saturday one, both to Friday. Moving only backwards keeps the
  // time in the past.
  const friday = weekday === 0 ? 2 : weekday === 6 ? 1 : 0;
  // Between 10:00 and 15:00 of that day.
  return day - friday * DAY + 10 * HOUR + random * 5 * HOUR;
}

/** Positions opened and closed over the last weeks, and a few that are still open. */
function historyOf(broker: Broker, account: Account, symbols: readonly Instrument[]): Event[] {
  const market = marketOf(broker);
  const now = market.clock();
  const random = seededRandom(account.id);
  const deal = (opened: number, closed?: number): Event[] => {
    const instrument = pick(symbols, random);
    const qty = usualQuantity(broker, account, instrument, market.priceAt(instrument, opened));
    // Options are only ever bought. The random number is drawn first, even for an option, and the
    // check for a zero quantity comes later, so every deal uses up the same number of draws.
    const buy_sell: Side = random() < 0.6 || instrument.option ? 0 : 1;
    if (qty === 0 || opened > now) return [];
    const opening = { time: opened, instrument, fill: { buy_sell, qty } };
    if (closed === undefined || closed > now) return [opening];
    return [opening, { time: closed, instrument, fill: { buy_sell: opposite(buy_sell), qty } }];
  };
  const events = [
    ...Array.from({ length: DEALS }, () => {
      const opened = weekdayTime(now, 2 * DAY + random() * HISTORY, random());
      // Cubing favours short deals: a draw of 0.5 gives 2 + 0.125 × 300 = 39.5 minutes, and the
      // longest lasts about five hours.
      return deal(opened, opened + (2 + random() ** 3 * 300) * MINUTE);
    }),
    ...Array.from({ length: RECENT_DEALS }, () => {
      const closed = now - (2 + random() * 90) * MINUTE;
      return deal(closed - (3 + random() * 40) * MINUTE, closed);
    }),
    ...Array.from({ length: OPEN_POSITIONS }, () => deal(now - (0.1 + random() * 30) * HOUR)),
  ];
  return events.flat();
}

/** Clients with a cash deposit have held shares all along, so that they are charged interest every night. */
function investmentOf(broker: Broker, account: Account): Event[] {
  const market = marketOf(broker);
  const instrument = market.named("nse_cash", "BELNORFOOD");
  if (!instrument || num(account.deposit_interest) === 0) return [];
  const qty = usualQuantity(broker, account, instrument, instrument.base);
  return [{ time: weekdayTime(market.clock(), HISTORY, 0.5), instrument, fill: { buy_sell: 0, qty } }];
}

/** Replays a client's last weeks in order: his fills, and the interest of every night between them. */
export function seedTrades(broker: Broker, account: Account, symbols: readonly Instrument[]): Trade[] {
  const market = marketOf(broker);
  // All quantities are settled here, from the balance before the replay. Results and interest
  // posted later do not change them.
  const events = [...historyOf(broker, account, symbols), ...investmentOf(broker, account)];
  let midnight = dayStart(market.clock() - HISTORY);
  // `midnight` moves on with every call, so each night is charged once, however many fills a day
  // has.
  const postInterestUntil = (time: number) => {
    for (; midnight <= time; midnight += DAY) postInterest(broker, account, new Date(midnight));
  };
  const trades = events
    .sort((one, other) => one.time - other.time)
    .flatMap(({ time, instrument, fill }) => {
      // Nights before this fill are charged first, on the positions as they stood then. Between
      // fills on Monday and Wednesday mornings, the midnights that begin Tuesday and Wednesday are
      // posted.
      postInterestUntil(time);
      const rate = market.priceAt(instrument, time);
      return applyFill(broker, account, instrument, { ...fill, rate }, { moment: new Date(time) });
    });
  // Covers the nights from the last fill until now.
  postInterestUntil(market.clock());
  return trades;
}

/** An executed, a cancelled and a rejected order, and waiting ones too far from the market to trigger soon. */
export function seedOrders(
  broker: Broker,
  account: Account,
  symbols: readonly Instrument[],
  done: readonly Trade[],
): void {
  const market = marketOf(broker);
  const now = market.clock();
  const random = seededRandom(account.id + 0x10000);
  const minutesAgo = (minutes: number) => timestamp(new Date(now - minutes * MINUTE));
  const add = (instrument: Instrument, price: number, age: number, order: Partial<PendingOrder> = {}) => {
    const qty = order.qty ?? usualQuantity(broker, account, instrument, price);
    if (qty === 0) return;
    // `order` may replace the defaults above it, but not the fields below it. The log entry then
    // takes the price as rounded to the tick.
    const { symbol, buy_sell, msg, date_created, ...placed } = enter(broker, "pending_orders", {
      ...contractOf(instrument),
      buy_sell: 0,
      limit_sl: 0,
      status: 0,
      msg: "",
      date_cancel: "",
      time_buy: "",
      ...order,
      qty,
      user_id: account.id,
      price: roundToTick(price, instrument.record.tick_size),
      date_created: minutesAgo(age),
    });
    const log = { user_id: account.id, date_created, symbol, buy_sell, qty, rate: placed.price };
    enter(broker, "order_logs", { ...log, msg: msg || "Order placed." });
  };
  const any = () => pick(symbols, random);
  const priceOf = (instrument: Instrument, age = 0) => market.priceAt(instrument, now - age * MINUTE);
  // The share of the price by which a waiting order stays away from the market: a swing of 0.03
  // gives 0.06.
  const reachOf = ({ option, swing }: Instrument) => (option ? 0.4 : 2 * swing);

  // Trades come in order of time, so this is the latest opening one.
  const opening = done.findLast(({ type }) => type === "NEW");
  const traded = opening && instrumentOf(broker, opening);
  if (traded) {
    const { buy_sell, qty, rate, date_created } = opening;
    // Places the order 25 minutes before the trade that executed it.
    const age = (now - timeOf(date_created)) / MINUTE + 25;
    add(traded, rate, age, { buy_sell, qty, status: 1, msg: "Executed.", time_buy: date_created });
    // Changes the trade itself, so that it agrees with the limit order just entered.
    opening.other = "Limit";
  }
  const [cancelled, waiting] = [any(), any()];
  add(cancelled, priceOf(cancelled, 300), 300, {
    status: 2,
    msg: "Cancelled.",
    date_cancel: minutesAgo(200),
  });
  add(waiting, priceOf(waiting, 140), 140, {
    status: 2,
    msg: "Insufficient margin.",
    date_cancel: minutesAgo(95),
  });
  // A buy order below the market: at a price of 1000 and a reach of 0.06 it waits at 940.
  add(waiting, priceOf(waiting) * (1 - reachOf(waiting)), 50);

  const held = heldBy(broker, account)[0];
  const instrument = held && instrumentOf(broker, held);
  if (!instrument) return;
  // The stop for a bought position lies below the market and for a sold one above it, so at 100
  // and a reach of 0.06 it is 94 or 106. It covers the whole quantity held.
  const away = (held.buy_sell === 0 ? -1 : 1) * reachOf(instrument);
  const stop = { buy_sell: opposite(held.buy_sell), limit_sl: 1, qty: held.qty } as const;
  add(instrument, priceOf(instrument) * (1 + away), 30, stop);
}
