import { roundTo } from "../../src/core/format/numbers.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { timestamp } from "../server/days.ts";
import { book } from "./books.ts";
import { liveTotal, usedMargin } from "./figures.ts";
import { toCents } from "./money.ts";

interface MarginCall {
  id: number;
  user_id: number;
  date_created: string;
}

/** Margin levels in percent. The gap keeps a call from coming and going with every tick. */
const RAISED_BELOW = 100;
const WITHDRAWN_FROM = 110;

/** The open calls, by account id. */
export const marginCalls = (broker: Broker) => broker.table<MarginCall>("margin_calls");

/** Equity in percent of the margin in use; infinite without positions. */
export function marginLevel(broker: Broker, account: Account): number {
  const margin = usedMargin(broker, account);
  const equity = toCents(account.balance) + liveTotal(broker, account);
  return margin > 0 ? roundTo((equity / margin) * 100) : Number.POSITIVE_INFINITY;
}

/** Raises and withdraws margin calls. Returns whether any changed. */
export function reviewMarginCalls(broker: Broker): boolean {
  const calls = marginCalls(broker);
  const holders = [...book(broker, "positions").values()].map(({ user_id }) => user_id);
  let hasChanged = false;
  for (const user_id of new Set([...holders, ...calls.keys()])) {
    const account = broker.account(user_id);
    if (!account) continue;
    const isOpen = calls.has(user_id);
    const isShort = marginLevel(broker, account) < (isOpen ? WITHDRAWN_FROM : RAISED_BELOW);
    if (isShort === isOpen) continue;
    if (isShort)
      calls.set(user_id, { id: broker.nextId("margin_calls"), user_id, date_created: timestamp() });
    else calls.delete(user_id);
    broker.reloadFor(account);
    hasChanged = true;
  }
  return hasChanged;
}
