import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Broker } from "../broker.ts";
import { refuseIf } from "../server/validation.ts";
import { toCents } from "../trading/money.ts";
import type { Account } from "./account.ts";

/** A demo account's credit is virtual, and anybody can open one. */
const isRealClient = ({ type, demo }: Account) => type === UserRole.client && !num(demo);

/** Throws if this much more credit would take a client past a deposit limit of one of its uplines. */
export function requireCreditWithinLimits(broker: Broker, client: Account, cents: number): void {
  if (!isRealClient(client)) return;
  const exceeds = (limit: number, clients: () => Account[]) =>
    limit > 0 && clients().reduce((sum, { credit }) => sum + toCents(credit), cents) > toCents(limit);
  for (const upline of broker.uplinesOf(client)) {
    const [each, total] = [num(upline.deposit_limit), num(upline.deposit_limit_total)];
    refuseIf(
      [exceeds(each, () => [client]), `The deposit limit of ${upline.username} is ${each}.`],
      [
        exceeds(total, () => broker.below(upline).filter(isRealClient)),
        `The total deposit limit of ${upline.username} is ${total}.`,
      ],
    );
  }
}
