import type { UplineKey } from "../../src/core/accounts/levels.ts";
import type { NotifyFields } from "../../src/core/api/records.ts";
import type { TradeNotice } from "../../src/core/channel/events.ts";
import { num } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Trade } from "./books.ts";

/** The categories that a client can switch off. */
type Category = Exclude<keyof NotifyFields, "all">;

/** The categories that accounts have switched on or off, by account id. */
export const noticeSwitches = (broker: Broker) => broker.table<NotifyFields>("notice_switches");

/** The event name of each upline level, and the field that holds the recipient's id. */
const events: Partial<Record<UserRole, [event: UplineKey | "subbroker", field: keyof TradeNotice]>> = {
  1: ["admin", "admin"],
  2: ["super", "super"],
  3: ["master", "master"],
  5: ["broker", "broker"],
  6: ["subbroker", "sub_broker"],
};

const chainOf = ({ admin_id, super_id, master_id, broker_id }: Account) => [
  admin_id,
  super_id,
  master_id,
  broker_id,
];

/** Sharing brokers are notified about the clients below the account they are attached to. */
function sharersOf(broker: Broker, client: Account): Account[] {
  const chain = chainOf(client);
  return [...broker.accounts.values()].filter(
    (account) =>
      account.type === UserRole.sharingBroker &&
      account.server === client.server &&
      chainOf(account).every((id, level) => id === 0 || id === chain[level]),
  );
}

export const sideWord = (side: number) => (side === 0 ? "BUY" : "SELL");

/** Sends a notification to a client, unless its category is switched off. */
export function notifyClient(
  broker: Broker,
  client: Account,
  category: Category,
  type: string,
  body: string,
): void {
  const switches = noticeSwitches(broker).get(client.id) ?? {};
  if (num(switches.all, 1) === 0 || num(switches[category], 1) === 0) return;
  broker.notify("client", { id: client.id, category, type, title: type, body });
}

/** Sends a trade alert to the client's uplines and their sharing brokers. */
export function notifyUplines(broker: Broker, client: Account, trade: Trade): void {
  const { buy_sell, symbol, qty, rate, type, digit } = trade;
  for (const account of [...broker.uplinesOf(client), ...sharersOf(broker, client)]) {
    const [event, field] = events[account.type] ?? [];
    if (!event || !field) continue;
    broker.notify(event, {
      [field]: account.id,
      username: client.username,
      name: client.name,
      type: "TRADE ALERT",
      title: type,
      body: `${client.username} ${sideWord(buy_sell)} ${symbol} QTY: ${qty} @ ${rate.toFixed(digit)}`,
      server: client.server,
      buy_sell,
      symbol,
      qty,
      rate,
    });
  }
}
