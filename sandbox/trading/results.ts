import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { newestFirst } from "../server/days.ts";
import { book, type Trade } from "./books.ts";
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

/** The trades of some clients in a period, oldest first. */
export function tradesOf(
  broker: Broker,
  clients: readonly Account[],
  inPeriod: (moment: string) => boolean,
): Trade[] {
  const trades = clients.flatMap((client) => book(broker, "trades").of(client));
  return newestFirst(trades.filter(({ date_created }) => inPeriod(date_created))).reverse();
}
