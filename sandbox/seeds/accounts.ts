/*
 * Fills the account map with a fixed tree of demo accounts for every brand. The helpers above and
 * below the seed list supply groups of fields that are spread into its entries. `seedAccounts`
 * first completes the stored accounts, then creates those whose brand and username are not known
 * yet, so it can run again on a filled map. Each new account is linked to its upline by username,
 * which works only because uplines stand before their downline in the list.
 */
import { type Account, newAccount, newTerms, paperMoney } from "../accounts/account.ts";
import { DAY } from "../market/calendar.ts";
import { hashPassword } from "../security/passwords.ts";
import { timestamp } from "../server/days.ts";

/** The login password of every seeded account. */
export const PASSWORD = "trade123";
export const INVESTOR_PASSWORD = "view123";
/** The prompt after a staff login takes exactly six characters. */
export const TRANSACTION_PASSWORD = "246810";

/** The mobile number of every seeded account. */
export const MOBILE = "9876543210";

/**
 * `parent` is no account field: `seedAccounts` takes it out and uses it to look up the upline
 * within the same brand.
 */
type Seed = Partial<Account> &
  Pick<Account, "username" | "name" | "type"> & {
    /** Username of the direct upline. */
    parent?: string;
  };

/** The first eight are the logins printed at start; their names include the brand. */
const seeds: Seed[] = [
  { username: "owner", name: "{brand} Owner", type: 0, sharing: 100 },
  { username: "admin", name: "{brand} Admin", type: 1, parent: "owner", sharing: 90 },
  { username: "super", name: "{brand} Super", type: 2, parent: "admin", sharing: 80 },
  { username: "master", name: "{brand} Master", type: 3, parent: "super", sharing: 60, ...contacts("desk") },
  { username: "broker", name: "{brand} Broker", type: 5, parent: "master", sharing: 20 },
  { username: "sharing", name: "{brand} Sharing", type: 6, parent: "master", sharing: 10 },
  {
    username: "client",
    name: "{brand} Client",
    type: 4,
    parent: "broker",
    ...money(1_000_000, 1_000_000),
    ...cashDeposit(50_000),
  },
  { username: "demo", name: "{brand} Demo", type: 4, parent: "broker", ...paperMoney(1_000_000) },
  { username: "asha", name: "Asha Rao", type: 4, parent: "broker", ...money(250_000, 200_000) },
  { username: "vikram", name: "Vikram Shah", type: 4, parent: "broker", ...money(84_500, 100_000) },
  {
    username: "meera",
    name: "Meera Iyer",
    type: 4,
    parent: "master",
    ...money(1_320_000, 1_500_000),
    ...cashDeposit(100_000),
  },
  { username: "imran", name: "Imran Qureshi", type: 4, parent: "master", ...money(45_000, 0), only_sq: 1 },
  { username: "broker2", name: "Kavita Nair", type: 5, parent: "master", sharing: 15 },
  { username: "rohan", name: "Rohan Gupta", type: 4, parent: "broker2", ...money(510_000, 500_000) },
  { username: "leela", name: "Leela Menon", type: 4, parent: "broker2", ...money(97_250, 50_000) },
  { username: "master2", name: "Harish Patel", type: 3, parent: "super", sharing: 50, ...contacts("harish") },
  { username: "broker3", name: "Nisha Verma", type: 5, parent: "master2", sharing: 10 },
  {
    username: "arjun",
    name: "Arjun Singh",
    type: 4,
    parent: "broker3",
    ...money(720_000, 700_000),
    ...cashDeposit(20_000),
  },
  { username: "divya", name: "Divya Kulkarni", type: 4, parent: "master2", ...money(33_800, 25_000) },
  { username: "super2", name: "Farah Khan", type: 2, parent: "admin", sharing: 70 },
  { username: "master3", name: "Sunil Joshi", type: 3, parent: "super2", sharing: 55 },
  { username: "tara", name: "Tara Bose", type: 4, parent: "master3", ...money(405_000, 400_000) },
  { username: "admin2", name: "Prakash Mehta", type: 1, parent: "owner", sharing: 85 },
  { username: "super3", name: "Gita Reddy", type: 2, parent: "admin2", sharing: 65 },
  { username: "master4", name: "Omar Sheikh", type: 3, parent: "super3", sharing: 45 },
  { username: "broker4", name: "Jaya Das", type: 5, parent: "master4", sharing: 12 },
  { username: "kiran", name: "Kiran Pillai", type: 4, parent: "broker4", ...money(150_000, 150_000) },
  { username: "locked", name: "Dev Malhotra", type: 4, parent: "master4", ...money(5_000, 0), status: 0 },
  {
    username: "venkataraghavan.subramaniam",
    name: "Venkataraghavan Subramaniam Krishnamurthy and Sons Trading Company",
    type: 4,
    parent: "broker2",
    ...money(12_500_000, 12_500_000),
  },
  {
    username: "rajesh",
    name: "राजेश कुमार शर्मा",
    type: 4,
    parent: "broker3",
    ...money(300_000, 300_000),
    bb_sharing: 25,
  },
  {
    username: "hetal",
    name: "હેતલબેન પટેલ",
    type: 4,
    parent: "broker4",
    ...money(640_000, 600_000),
    ...cashDeposit(25_000),
  },
  { username: "sharing2", name: "Naveen Chopra", type: 6, parent: "admin", sharing: 2.5 },
  { username: "sharing3", name: "Ritu Bansal", type: 6, parent: "super", sharing: 5 },
  { username: "sharing4", name: "Yusuf Ali", type: 6, parent: "broker", sharing: 4 },
];

/**
 * This and the two helpers below must stay function declarations. The seed list above calls them
 * while the module loads, which works because declarations are hoisted; a `const` arrow function
 * would throw there.
 */
function money(balance: number, credit: number): Partial<Account> {
  return { balance, credit };
}

/**
 * A deposit other than zero also makes the trading history give the client a long-held share
 * position.
 */
function cashDeposit(amount: number): Partial<Account> {
  return { deposit_interest: amount, deposit_interest_rate: 6 };
}

/**
 * Reads `MOBILE` while the seed list is being built, so that constant has to stay above the list.
 */
function contacts(telegram: string): Partial<Account> {
  return { whatsapp: `91${MOBILE}`, telegram, cs: `+91${MOBILE}`, support_allowed: 1 };
}

const cities = ["Mumbai", "Ahmedabad", "Delhi", "Surat", "Pune", "Jaipur", "Kolkata"];

/**
 * Turns "ACME" into "Acme". The first character is kept as it is.
 */
const titled = (brand: string) => brand.charAt(0) + brand.slice(1).toLowerCase();

/** Adds missing accounts, and missing default terms to stored ones. */
export function seedAccounts(accounts: Map<number, Account>, brands: string[]): void {
  // The passwords are hashed once per run and the hashes shared by all new accounts, since scrypt
  // is slow by design. Wrong tries are still counted per account, because their key holds the
  // account id too.
  const shared = {
    password: hashPassword(PASSWORD),
    investorPassword: hashPassword(INVESTOR_PASSWORD),
    transactionPassword: hashPassword(TRANSACTION_PASSWORD),
    mobile: MOBILE,
  };
  // Keyed by brand and username, as each brand has the same usernames.
  const known = new Map<string, Account>();
  for (const [id, account] of accounts) {
    // Stored values come last and win, so a default fills only a field that the account lacks.
    // Setting a key that exists adds no entry, so the loop over the same map still ends.
    accounts.set(id, { ...newTerms, ...account });
    known.set(`${account.server}/${account.username}`, account);
  }
  // New ids follow the highest one in use, and start at 1001 when the map is empty.
  let lastId = Math.max(1000, ...accounts.keys());

  for (const server of brands) {
    seeds.forEach(({ parent, name, ...seed }, index) => {
      const key = `${server}/${seed.username}`;
      // A stored account is left alone here, even if its seed has changed since.
      if (known.has(key)) return;
      // Later spreads win: a seed may override the shared fields, but not the brand, the city or
      // the date. Earlier seeds get earlier dates. With 34 seeds the first was created 45 + 34 ×
      // 9.3 = 361.2 days ago and the last 54.3 days ago, which is before the oldest seeded trade.
      const account = newAccount(++lastId, known.get(`${server}/${parent}`), {
        ...shared,
        ...seed,
        server,
        name: name.replace("{brand}", titled(server)),
        city: cities[index % cities.length],
        date_created: timestamp(new Date(Date.now() - (45 + (seeds.length - index) * 9.3) * DAY)),
      });
      accounts.set(account.id, account);
      // Makes the account available as an upline to the seeds that follow.
      known.set(key, account);
    });
  }
}
