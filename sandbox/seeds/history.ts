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

const places = [
  { deviceip: "203.0.113.25", city: "Mumbai", latitude: 19.076, longitude: 72.8777, device: "android" },
  { deviceip: "198.51.100.7", city: "Ahmedabad", latitude: 23.0225, longitude: 72.5714, device: "web" },
  { deviceip: "192.0.2.140", city: "Delhi", latitude: 28.6139, longitude: 77.209, device: "ios" },
];

const logins: [daysAgo: number, status: 0 | 1][] = [
  [9, 1],
  [3.01, 0],
  [3, 1],
  [1, 1],
];

const vouchers: [daysAgo: number, amount: number, remarks: string, comment: string][] = [
  [24, 25_000, "Cash received", "Counter Cash In"],
  [11, -8_500.5, "Cash paid", "Part payment of the weekly bill"],
  [2, 12_000, "Cash received", "Counter Cash In"],
];

function seedLoginsAndVouchers(broker: Broker, account: Account): void {
  const random = seededRandom(account.id + 0x20000);
  const today = Date.now() - random() * 8 * HOUR;
  for (const [daysAgo, status] of logins) {
    const place = pick(places, random);
    const record = { ...place, country: "India", deviceid: `${place.device}-${account.id}` };
    recordLogin(broker, account, record, status, new Date(today - daysAgo * DAY));
  }
  if (account.type === 6) return;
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
    if (account.type !== 4) continue;
    const { balance } = account;
    seedOrders(broker, account, symbols, seedTrades(broker, account, symbols));
    // The results depend on the day; settling them gives every client the same balance at every start.
    const unsettled = toCents(balance) - toCents(account.balance);
    if (unsettled !== 0)
      broker.journal.post(account, "adjustment", unsettled, { remarks: "Results settled to date" });
  }
  seedLargeBrokerage(broker);
}
