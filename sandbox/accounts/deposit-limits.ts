import { num } from "../../src/core/read.ts";
import type { Broker } from "../broker.ts";
import { refuseIf } from "../server/validation.ts";
import { clientsOf } from "../trading/clients.ts";
import { toCents } from "../trading/money.ts";
import type { Account } from "./account.ts";

/** Throws if this much more credit would take a client past a deposit limit of one of its uplines. */
export function requireCreditWithinLimits(broker: Broker, client: Account, cents: number): void {
  if (client.type !== 4) return;
  const exceeds = (limit: number, clients: () => Account[]) =>
    limit > 0 && clients().reduce((sum, { credit }) => sum + toCents(credit), cents) > toCents(limit);
  for (const upline of broker.uplinesOf(client)) {
    const [each, total] = [num(upline.deposit_limit), num(upline.deposit_limit_total)];
    refuseIf(
      [exceeds(each, () => [client]), `The deposit limit of ${upline.username} is ${each}.`],
      [
        exceeds(total, () => clientsOf(broker, upline)),
        `The total deposit limit of ${upline.username} is ${total}.`,
      ],
    );
  }
}
