/*
 * Generates a brokerage of any size for trying out long lists. Clients are opened one by one, and
 * new uplines are opened just before the first client who needs them. Every client makes three
 * fills, and some also get orders. All choices come from one random sequence, so adding or moving
 * a draw changes everything that follows it.
 */
import { UserRole } from "../../src/core/roles.ts";
import { type Account, newAccount } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import { MINUTE } from "../market/calendar.ts";
import { marketOf } from "../market/market-of.ts";
import { applyFill } from "../trading/fills.ts";
import { opposite, type Side } from "../trading/netting.ts";
import { pick, seededRandom } from "./random.ts";
import { seedOrders, usualQuantity } from "./trading.ts";

const SYMBOLS = 500;
const CLIENTS_PER_ORDER_BOOK = 20;

/** A new upline of each level is opened for every so many clients. */
const uplines: { word: string; type: UserRole; clients: number; sharing: number }[] = [
  { word: "super", type: UserRole.super, clients: 2500, sharing: 75 },
  { word: "master", type: UserRole.master, clients: 250, sharing: 55 },
  { word: "broker", type: UserRole.broker, clients: 50, sharing: 15 },
];

const firstNames = [
  "Aarav",
  "Bhavna",
  "Chirag",
  "Deepa",
  "Farhan",
  "Isha",
  "Manoj",
  "Pooja",
  "Rahul",
  "Sneha",
];
/**
 * Ten first and nine last names give only 90 pairs, so names repeat; usernames are what tells the
 * accounts apart.
 */
const lastNames = ["Agarwal", "Bhatt", "Desai", "Kapoor", "Naidu", "Parekh", "Saxena", "Thakur", "Trivedi"];

/** Adds `settings.clients` clients under the first brand's `admin`, each with a closed deal and an open position. */
export function seedLargeBrokerage(broker: Broker): void {
  const admin = broker.find(broker.settings.brands[0]?.server ?? "", "admin");
  if (!admin || broker.settings.clients === 0) return;
  const market = marketOf(broker);
  const symbols = market.instruments
    .filter(({ option, record }) => !option && record.status === 1 && record.only_sq === 0)
    .slice(0, SYMBOLS);
  const random = seededRandom(1);
  const { server, password, investorPassword, transactionPassword, mobile, city, date_created } = admin;
  // Taking the hashes from the admin spares a slow password hash per account.
  const shared = { server, password, investorPassword, transactionPassword, mobile, city, date_created };
  let lastId = Math.max(...broker.accounts.keys());

  // Enters the account in both the account map and the journal. `username`, `name` and `type` come
  // after `fields`, so those cannot override them.
  function open(
    parent: Account | undefined,
    username: string,
    type: UserRole,
    fields: Partial<Account>,
  ): Account {
    const name = `${pick(firstNames, random)} ${pick(lastNames, random)}`;
    const account = newAccount(++lastId, parent, { ...shared, ...fields, username, name, type });
    broker.accounts.set(account.id, account);
    broker.journal.open(account);
    return account;
  }

  function trade(client: Account): void {
    const instrument = pick(symbols, random);
    const side: Side = random() < 0.6 ? 0 : 1;
    const usual = usualQuantity(broker, client, instrument, instrument.base);
    // The usual quantity is 0 when the balance is too small for it; the smallest one allowed is
    // traded instead, so that no client is left without a position.
    const qty = usual || instrument.record.min_qty;
    // Starts one to three hours ago. Two steps of up to 30 minutes follow, so the third fill is
    // never later than now.
    let time = market.clock() - (60 + random() * 120) * MINUTE;
    // The second fill closes the first, and the third opens the position that stays.
    for (const buy_sell of [side, opposite(side), side]) {
      const rate = market.priceAt(instrument, time);
      applyFill(broker, client, instrument, { buy_sell, qty, rate }, { moment: new Date(time) });
      time += random() * 30 * MINUTE;
    }
  }

  // Holds the current upline of each level: admin, super, master, broker.
  const chain = [admin];
  for (let index = 0; index < broker.settings.clients; index++) {
    uplines.forEach(({ word, type, clients, sharing }, level) => {
      // Index 0 opens all three levels. Index 250 opens `master102` and then `broker106` below it,
      // while the super stays. As each group size divides the one above, a new upline always
      // brings new ones below it.
      if (index % clients !== 0) return;
      chain[level + 1] = open(chain[level], `${word}${101 + index / clients}`, type, { sharing });
    });
    const credit = 100_000 * (5 + Math.floor(random() * 20));
    const client = open(chain.at(-1), `client${10_001 + index}`, 4, { credit, balance: credit });
    trade(client);
    // No trades are passed, so these clients get no executed order.
    if (index % CLIENTS_PER_ORDER_BOOK === 0) seedOrders(broker, client, symbols, []);
  }
}
