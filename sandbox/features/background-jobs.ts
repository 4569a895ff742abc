/*
 * Runs the repeating work of a broker on two timers, a fast one for pending orders and a slower
 * one for losses, margin calls and the change of day. History is seeded and expired contracts are
 * settled before the timers start.
 */
import { UserRole } from "../../src/core/roles.ts";
import type { Feature } from "../feature.ts";
import { postInterest } from "../finance/interest.ts";
import { dayStart } from "../market/calendar.ts";
import { marketOf } from "../market/market-of.ts";
import { seedHistory } from "../seeds/history.ts";
import { perBroker } from "../server/per-broker.ts";
import { enforceLossLimits, settleExpired } from "../trading/closing.ts";
import { reviewMarginCalls } from "../trading/margin-calls.ts";
import { triggerOrders } from "../trading/orders.ts";

const ORDER_CHECK_INTERVAL = 250;
const LOSS_CHECK_INTERVAL = 2000;

const timers = perBroker<NodeJS.Timeout[]>(() => []);

/** Background jobs: triggering pending orders, forced square-off, margin calls, contract expiry and overnight interest. */
export default {
  start(broker) {
    const market = marketOf(broker);
    seedHistory(broker);
    settleExpired(broker);
    // Starting counts as the current day, so interest is first posted when the market's clock
    // reaches the next one.
    let today = dayStart(market.clock());
    const watchOrders = () => {
      if (triggerOrders(broker)) broker.save();
    };
    const watchLosses = () => {
      const isNewDay = dayStart(market.clock()) !== today;
      if (isNewDay) {
        // Moved on first, so the daily work runs once per change of day and not on every tick.
        today = dayStart(market.clock());
        settleExpired(broker);
        for (const account of broker.accounts.values())
          if (account.type === UserRole.client) postInterest(broker, account);
      }
      // Called on its own line because || would skip it once an earlier operand was true.
      const hasClosed = enforceLossLimits(broker);
      if (reviewMarginCalls(broker) || hasClosed || isNewDay) broker.save();
    };
    timers(broker).push(
      setInterval(watchOrders, ORDER_CHECK_INTERVAL),
      setInterval(watchLosses, LOSS_CHECK_INTERVAL),
    );
  },

  stop(broker) {
    for (const timer of timers(broker)) clearInterval(timer);
  },
} satisfies Feature;
