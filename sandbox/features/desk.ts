/*
 * Runs the work of a broker that no request asks for. Starting seeds the history and settles
 * expired contracts once, then sets two timers, which stay listed per broker so that stopping can
 * clear them.
 */
import type { Feature } from "../feature.ts";
import { postInterest } from "../finance/interest.ts";
import { dayStart } from "../market/calendar.ts";
import { marketOf } from "../market/of.ts";
import { seedHistory } from "../seeds/history.ts";
import { perBroker } from "../server/per-broker.ts";
import { limitLosses, settleExpired } from "../trading/closing.ts";
import { triggerOrders } from "../trading/orders.ts";

const ORDERS_EVERY = 250;
const LOSSES_EVERY = 2000;

const timers = perBroker<NodeJS.Timeout[]>(() => []);

/** What happens without anybody asking: waiting orders, losses that reach their limit, contracts that expire. */
export default {
  start(broker) {
    const market = marketOf(broker);
    seedHistory(broker);
    settleExpired(broker);
    let today = dayStart(market.clock());
    const watchOrders = () => {
      if (triggerOrders(broker)) broker.save();
    };
    const watchLosses = () => {
      // A new day is noticed on the first pass after it begins, and storing it in today keeps the
      // daily work from running again on the next pass.
      const isNewDay = dayStart(market.clock()) !== today;
      if (isNewDay) {
        today = dayStart(market.clock());
        settleExpired(broker);
        for (const account of broker.accounts.values()) if (account.type === 4) postInterest(broker, account);
      }
      // limitLosses has to stand first: behind a true isNewDay it would be skipped.
      if (limitLosses(broker) || isNewDay) broker.save();
    };
    timers(broker).push(setInterval(watchOrders, ORDERS_EVERY), setInterval(watchLosses, LOSSES_EVERY));
  },

  stop(broker) {
    for (const timer of timers(broker)) clearInterval(timer);
  },
} satisfies Feature;
