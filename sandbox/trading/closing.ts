/*
 * Turns open positions into opposite fills and hands these to `closeWith`, on request, at contract
 * expiry or when a loss limit is reached. `positionsToClose` only selects: it returns a list that
 * its caller then closes, as `enforceLossLimits` does with the "active_market" filter. Requests
 * and loss limits use the current quote, while `settleExpired` has to rebuild an old catalogue,
 * because its contracts are no longer found in the market. The positions book is the shared state,
 * so the loops here run over copies of it.
 */
import { num, text } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { buildCatalogue, type Instrument } from "../market/catalogue.ts";
import { marketOf } from "../market/market-of.ts";
import { Refused } from "../server/answers.ts";
import { book, heldBy, type Position } from "./books.ts";
import { isTrading, requireMayTrade } from "./checks.ts";
import { instrumentOf, liveResult, liveTotal, priceFor } from "./figures.ts";
import { toCents } from "./money.ts";
import { opposite } from "./netting.ts";
import { notifyClient } from "./notices.ts";
import { closeWith } from "./orders.ts";

/** Marks the trades of a forced square-off. */
export const FORCED_REMARK = "Forced square off";

/**
 * Takes the full quantity on the other side, so netting it against the same position leaves
 * nothing: a buy of 75 becomes a sell of 75.
 */
export const closingFill = (position: Position, rate: number) => ({
  buy_sell: opposite(position.buy_sell),
  qty: position.qty,
  rate,
});

/**
 * The price follows the side of the closing trade, not of the position: a held buy is sold at the
 * bid, a held sell is bought back at the ask.
 */
const marketFill = (broker: Broker, position: Position, instrument: Instrument) =>
  closingFill(position, priceFor(opposite(position.buy_sell), marketOf(broker).quote(instrument)));

/** Closes a position at the market. An upline may do so while the market is closed, at the last price. */
export function squareOff(broker: Broker, position: Position, by: Account): void {
  const account = broker.account(position.user_id);
  const instrument = instrumentOf(broker, position);
  if (!account || !instrument) throw new Refused("This position cannot be closed now.");
  const fill = marketFill(broker, position, instrument);
  const isOwn = by.id === account.id;
  // Runs before `closeWith`, so anything thrown here stops the request while the position is still
  // untouched.
  if (isOwn) requireMayTrade(broker, account, instrument, fill);
  closeWith(broker, account, instrument, fill, isOwn ? "Square off" : `Square off by ${by.username}`);
  // `updatePosition` removes a fully closed record from the book without changing its fields, so
  // the quantity can still be read here.
  const closed = `${position.qty} ${position.symbol} closed @ ${fill.rate.toFixed(position.digit)}`;
  notifyClient(broker, account, "trade", "SQUARE OFF", closed);
}

function isActive(broker: Broker, account: Account, position: Position): boolean {
  const instrument = instrumentOf(broker, position);
  // A position whose instrument is not found counts as inactive, so "close_market" matches it too.
  return instrument !== undefined && isTrading(broker, account, instrument);
}

/** The filters of an upline's "square off all". */
const criteria = new Map<string, (broker: Broker, account: Account, position: Position) => boolean>([
  ["all", () => true],
  ["profit", (broker, account, position) => liveResult(broker, account, position) > 0],
  ["loss", (broker, account, position) => liveResult(broker, account, position) < 0],
  ["active_market", isActive],
  ["close_market", (broker, account, position) => !isActive(broker, account, position)],
]);

/** The clients' open positions that match a filter; by default all. */
export function positionsToClose(
  broker: Broker,
  clients: readonly Account[],
  criterion?: unknown,
): Position[] {
  const meets = criteria.get(text(criterion) || "all");
  // An unknown filter is refused instead of falling back to "all", so a mistyped name closes
  // nothing.
  if (!meets) throw new Refused("Please choose which positions to close.");
  // The result is a new array, so a caller can close positions while looping over it. A live
  // result of exactly 0, which is also what a position without an exit price gets, matches neither
  // "profit" nor "loss".
  return clients.flatMap((client) =>
    heldBy(broker, client).filter((position) => meets(broker, client, position)),
  );
}

/** Closes positions in expired contracts at their final price. */
export function settleExpired(broker: Broker): void {
  const expired = [...book(broker, "positions").values()].filter(
    (position) => position.expiry_date && !instrumentOf(broker, position),
  );
  // Building a catalogue once per distinct date serves all positions that expire on that day.
  for (const date of new Set(expired.map(({ expiry_date }) => expiry_date))) {
    // Noon at UTC+05:30 falls on the expiry date itself, in UTC as well (06:30).
    const lastDay = new Map(
      buildCatalogue(Date.parse(`${date}T12:00:00+05:30`)).map((listed) => [listed.record.symbol_id, listed]),
    );
    for (const position of expired.filter(({ expiry_date }) => expiry_date === date)) {
      const account = broker.account(position.user_id);
      const instrument = lastDay.get(position.symbol_id);
      // A skipped position stays in the book and is tried again on the next call.
      if (!account || !instrument?.expires) continue;
      // One step before `expires`, so the price still belongs to the contract's lifetime.
      const rate = marketOf(broker).priceAt(instrument, instrument.expires - 1);
      closeWith(broker, account, instrument, closingFill(position, rate), "Expired");
    }
  }
}

/** Whether the client's open loss has reached the account's limit, a percentage of the balance such as "90%". */
function isLossTooHigh(broker: Broker, account: Account): boolean {
  const allowed = Number.parseFloat(text(account.auto_sq_percentage));
  // Written as `!(allowed > 0)` so that NaN, from a text without a leading number, also switches
  // the limit off; `allowed <= 0` would let it through.
  if (num(account.auto_sq) !== 1 || !(allowed > 0)) return false;
  const live = liveTotal(broker, account);
  // With a balance of 10,000.00 and "90%", the limit is 1,000,000 * 90 / 100 = 900,000 cents, and
  // a loss of exactly that much counts. The test for `live < 0` keeps a zero balance without a
  // loss from matching.
  return live < 0 && -live >= (toCents(account.balance) * allowed) / 100;
}

/** Force-closes the tradable positions of clients over their loss limit. Returns whether any were closed. */
export function enforceLossLimits(broker: Broker): boolean {
  const holders = new Set([...book(broker, "positions").values()].map(({ user_id }) => user_id));
  // `filter` runs the callback for each holder and so does the closing as it goes; `some` would
  // stop after the first client.
  const closed = [...holders].filter((id) => {
    const account = broker.account(id);
    if (!account || !isLossTooHigh(broker, account)) return false;
    // The limit is judged once, over all positions including those in closed markets. Then each
    // tradable one is closed, without checking again in between.
    const positions = positionsToClose(broker, [account], "active_market");
    for (const position of positions) {
      const instrument = instrumentOf(broker, position);
      if (!instrument) continue;
      const fill = marketFill(broker, position, instrument);
      closeWith(broker, account, instrument, fill, FORCED_REMARK);
    }
    // With nothing tradable no notice goes out, so repeated calls while the markets are closed do
    // not repeat the message.
    if (positions.length === 0) return false;
    const body = `Your loss reached ${account.auto_sq_percentage} of your balance. Your positions were closed.`;
    notifyClient(broker, account, "fsq", "FORCED SQUARE OFF", body);
    return true;
  });
  return closed.length > 0;
}
