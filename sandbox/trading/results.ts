import type { Fields } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { DAY } from "../market/calendar.ts";
import { timestamp } from "../server/days.ts";
import { book, type Trade } from "./books.ts";
import { clientsOf } from "./clients.ts";
import { fromCents, toCents } from "./money.ts";

interface Results {
  /** Booked profit and loss, and the brokerage paid, in rupees or dollars. */
  booked: number;
  brokerage: number;
}

const sum = (trades: readonly Trade[], amount: (trade: Trade) => number): number =>
  fromCents(trades.reduce((total, trade) => total + toCents(amount(trade)), 0));

export const resultsOf = (trades: readonly Trade[]): Results => ({
  booked: sum(trades, ({ profit_loss }) => profit_loss),
  brokerage: sum(trades, ({ brokerage_user_amt }) => brokerage_user_amt),
});

/** The trades of some clients, of all times or of the moments asked for. */
export function tradesOf(
  broker: Broker,
  clients: readonly Account[],
  isAsked: (moment: string) => boolean = () => true,
): Trade[] {
  const ids = new Set(clients.map(({ id }) => id));
  return [...book(broker, "trades").values()].filter(
    ({ user_id, date_created }) => ids.has(user_id) && isAsked(date_created),
  );
}

/** Whether a moment lies in the present week, which began on Sunday. */
export function thisWeek(now = new Date()): (moment: string) => boolean {
  const sunday = timestamp(new Date(now.getTime() - now.getDay() * DAY)).slice(0, 10);
  return (moment) => moment >= sunday;
}

/** What an account's record tells of the trading of its clients: of this week, and since the beginning. */
export function tradingResults(broker: Broker, account: Account): Fields {
  const trades = tradesOf(broker, clientsOf(broker, account));
  const isRecent = thisWeek();
  const recent = resultsOf(trades.filter(({ date_created }) => isRecent(date_created)));
  const all = resultsOf(trades);
  return {
    profit_loss: recent.booked,
    net_profit_loss: all.booked,
    commission: recent.brokerage,
    net_commission: all.brokerage,
  };
}
