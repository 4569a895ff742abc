import type { OwnAnswerOf } from "../../src/core/api/contract.ts";
import { num } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { keptResult, resultOf } from "../finance/results.ts";
import { currentWeek } from "../finance/weeks.ts";
import { usedMargin } from "./figures.ts";
import { fromCents, toCents } from "./money.ts";
import { positionRows } from "./position-rows.ts";

/** `load_position` and `profit_loss_net` read different parts of it. */
type Figures = OwnAnswerOf<"load_position"> & OwnAnswerOf<"profit_loss_net">;

const sumOf = (clients: readonly Account[], amount: (client: Account) => number): number =>
  fromCents(clients.reduce((total, client) => total + toCents(amount(client)), 0));

/**
 * The clients' open positions and totals. `booked` is this week's profit or loss; `sharing` is the viewer's share
 * of it, positive when the clients lost.
 */
export function accountFigures(broker: Broker, viewer: Account, clients: readonly Account[]): Figures {
  const week = currentWeek().includes;
  const { gross, interest } = resultOf(broker, clients, week);
  return {
    standing: positionRows(broker, viewer, clients),
    booked: fromCents(gross),
    sharing: fromCents(0 - keptResult(broker, viewer, clients, week).gross),
    credit: sumOf(clients, ({ credit }) => credit),
    deposit_total: sumOf(clients, ({ credit }) => credit),
    deposit_current: sumOf(clients, ({ balance }) => balance),
    margin: sumOf(clients, (client) => fromCents(usedMargin(broker, client))),
    weekly_interest: fromCents(interest),
    isDollar: num(viewer.isDollar),
  };
}
