/*
 * Gives accounts their past logins, cash vouchers, trades and orders, once, when the trade book is
 * still empty. Every account gets logins, all but sharing brokers get vouchers, and only clients
 * trade. Each client's balance is then brought back to what it was before his trades. The
 * generated large brokerage comes last, so its accounts get none of this history.
 */
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { recordLogin } from "../accounts/logins.ts";
import type { Broker } from "../broker.ts";
import { DAY, HOUR } from "../market/calendar.ts";
import { marketOf } from "../market/market-of.ts";
import { popularSymbols } from "../market/names.ts";
import { timestamp } from "../server/days.ts";
import { book } from "../trading/books.ts";
import { toCents } from "../trading/money.ts";
import { seedLargeBrokerage } from "./large-brokerage.ts";
import { pick, seededRandom } from "./random.ts";
import { seedOrders, seedTrades } from "./trading.ts";

const cities = [
  { city: "Mumbai", latitude: 19.076, longitude: 72.8777 },
  { city: "Ahmedabad", latitude: 23.0225, longitude: 72.5714 },
  { city: "Delhi", latitude: 28.6139, longitude: 77.209 },
];

/**
 * The second and third entries are 0.01 day, or 14.4 minutes, apart.
 */
const logins: [daysAgo: number, status: 0 | 1, from: "home" | "office"][] = [
  [9, 1, "home"],
  [3.01, 0, "home"],
  [3, 1, "home"],
  [1, 1, "office"],
];

/** Each account has an address of its own, and shares that of its nearest broker's or master's office. */
function placeOf({ id, broker_id, master_id }: Account, from: "home" | "office") {
  // Both networks are ranges reserved for documentation. An id of 0 counts as no broker or master,
  // so the office falls back to the next upline, and at last to the account itself.
  const [network, holder] = from === "home" ? ["198.51.100", id] : ["192.0.2", broker_id || master_id || id];
  // The last part stays within 1 to 254: a holder of 1007 gives 1007 % 254 + 1 = 246.
  return {
    deviceip: `${network}.${(holder % 254) + 1}`,
    ...cities[holder % cities.length],
    country: "India",
  };
}

const vouchers: [daysAgo: number, amount: number, remarks: string, comment: string][] = [
  [24, 25_000, "Cash received", "Counter Cash In"],
  [11, -8_500.5, "Cash paid", "Part payment of the weekly bill"],
  [2, 12_000, "Cash received", "Counter Cash In"],
];

function seedLoginsAndVouchers(broker: Broker, account: Account): void {
  // The offset gives this function a sequence other than those of the trades and orders, which
  // also start from the account id.
  const random = seededRandom(account.id + 0x20000);
  const today = Date.now() - random() * 8 * HOUR;
  for (const [daysAgo, status, from] of logins) {
    const device = pick(["android", "web", "ios"], random);
    const record = { ...placeOf(account, from), device, deviceid: `${device}-${account.id}` };
    recordLogin(broker, account, record, status, new Date(today - daysAgo * DAY));
  }
  if (account.type === UserRole.sharingBroker) return;
  for (const [daysAgo, amount, remarks, comment] of vouchers) {
    const date_created = timestamp(new Date(today - daysAgo * DAY));
    broker.journal.post(account, "cash", toCents(amount), { date_created, remarks, comment });
  }
}

/** Gives a fresh broker some weeks of history, so that no list or statement opens empty. */
export function seedHistory(broker: Broker): void {
  if (book(broker, "trades").size > 0) return;
  const market = marketOf(broker);
  const symbols = popularSymbols.flatMap(([type, name]) => market.named(type, name) ?? []);
  for (const account of broker.accounts.values()) {
    seedLoginsAndVouchers(broker, account);
    if (account.type !== UserRole.client) continue;
    // Read after the vouchers, so that the settlement below leaves them in place and evens out
    // only what trading and interest changed.
    const { balance } = account;
    // `seedTrades` runs first, as an argument, because the orders refer to the trades it returns.
    seedOrders(broker, account, symbols, seedTrades(broker, account, symbols));
    // The results depend on the day; settling them gives every client the same balance at every start.
    const unsettled = toCents(balance) - toCents(account.balance);
    if (unsettled !== 0)
      broker.journal.post(account, "adjustment", unsettled, { remarks: "Results settled to date" });
  }
  seedLargeBrokerage(broker);
}
