import { type Fields, num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { usedMargin } from "./figures.ts";
import { fromCents, toCents } from "./money.ts";
import { positionRows } from "./position-rows.ts";
import { resultsOf, thisWeek, tradesOf } from "./results.ts";
import { shareOf } from "./sharing.ts";

const sumOf = (clients: readonly Account[], amount: (client: Account) => number): number =>
  fromCents(clients.reduce((total, client) => total + toCents(amount(client)), 0));

/**
 * The open positions of some clients with the figures that belong to them: booked is this week's profit and loss, and
 * `sharing` is what of it falls to the viewer, who gains what his clients lose.
 */
export function accountFigures(broker: Broker, viewer: Account, clients: readonly Account[]): Fields {
  const isRecent = thisWeek();
  const booked = new Map(
    clients.map((client) => [client, resultsOf(tradesOf(broker, [client], isRecent)).booked]),
  );
  const bookedOf = (client: Account) => booked.get(client) ?? 0;
  return {
    standing: positionRows(broker, viewer, clients),
    booked: sumOf(clients, bookedOf),
    sharing: -sumOf(clients, (client) => (bookedOf(client) * shareOf(broker, viewer, client)) / 100) || 0,
    credit: sumOf(clients, ({ credit }) => credit),
    deposit_total: sumOf(clients, ({ credit }) => credit),
    deposit_current: sumOf(clients, ({ balance }) => balance),
    margin: sumOf(clients, (client) => fromCents(usedMargin(broker, client))),
    weekly_interest: 0,
    isDollar: num(viewer.isDollar),
  };
}
