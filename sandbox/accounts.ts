/*
 * Fills a map of accounts with the same sample tree for each brand, from the owner down to the
 * clients. `seedAccounts` goes through the seeds in order and has `newAccount` join the default
 * terms, the upline ids and the seed's own fields. A stored account is then laid over the result,
 * so its values win.
 */
import { seal } from "./passwords.ts";
import type { Account, Fields, Role } from "./types.ts";

/** Logs in every account that the sandbox makes; the view-only login and the transaction have their own. */
export const PASSWORD = "trade123";
export const INVESTOR_PASSWORD = "view123";
/** Six characters: what the question after a login takes. */
export const TRANSACTION_PASSWORD = "246810";

/** The number that the one-time codes of every account made here go to. */
export const MOBILE = "9876543210";

/**
 * Any further field, such as `balance` or `only_sq`, passes through `Fields` into the account and
 * replaces the default term of that name.
 */
interface Seed extends Fields {
  username: string;
  name: string;
  type: Role;
  /** The account directly above it. */
  parent?: string;
}

/**
 * A parent has to stand above its children. If it were not yet known, a new child would get 0 for
 * its upline ids, and once stored it would keep them on later runs.
 */
const seeds: Seed[] = [
  { username: "owner", name: "Owner", type: 0 },
  { username: "admin", name: "Admin", type: 1, parent: "owner", sharing: 90 },
  { username: "super", name: "Super", type: 2, parent: "admin", sharing: 80 },
  { username: "master", name: "Master", type: 3, parent: "super", sharing: 60 },
  { username: "broker", name: "Broker", type: 5, parent: "master", sharing: 20 },
  { username: "sharing", name: "Sharing Broker", type: 6, parent: "master", sharing: 10 },
  { username: "client", name: "Client", type: 4, parent: "broker", balance: 1_000_000, credit: 1_000_000 },
  { username: "demo", name: "Demo", type: 4, parent: "broker", balance: 1_000_000, demo: 1 },
  { username: "asha", name: "Asha Rao", type: 4, parent: "broker", balance: 250_000, credit: 200_000 },
  { username: "vikram", name: "Vikram Shah", type: 4, parent: "broker", balance: 84_500, credit: 100_000 },
  { username: "meera", name: "Meera Iyer", type: 4, parent: "master", balance: 1_320_000, credit: 1_500_000 },
  {
    username: "imran",
    name: "Imran Qureshi",
    type: 4,
    parent: "master",
    balance: 45_000,
    only_sq: 1,
  },
  { username: "broker2", name: "Kavita Nair", type: 5, parent: "master", sharing: 15 },
  { username: "rohan", name: "Rohan Gupta", type: 4, parent: "broker2", balance: 510_000, credit: 500_000 },
  { username: "leela", name: "Leela Menon", type: 4, parent: "broker2", balance: 97_250, credit: 50_000 },
  { username: "master2", name: "Harish Patel", type: 3, parent: "super", sharing: 50 },
  { username: "broker3", name: "Nisha Verma", type: 5, parent: "master2", sharing: 10 },
  { username: "arjun", name: "Arjun Singh", type: 4, parent: "broker3", balance: 720_000, credit: 700_000 },
  { username: "divya", name: "Divya Kulkarni", type: 4, parent: "master2", balance: 33_800, credit: 25_000 },
  { username: "super2", name: "Farah Khan", type: 2, parent: "admin", sharing: 70 },
  { username: "master3", name: "Sunil Joshi", type: 3, parent: "super2", sharing: 55 },
  { username: "tara", name: "Tara Bose", type: 4, parent: "master3", balance: 405_000, credit: 400_000 },
  { username: "admin2", name: "Prakash Mehta", type: 1, parent: "owner", sharing: 85 },
  { username: "super3", name: "Gita Reddy", type: 2, parent: "admin2", sharing: 65 },
  { username: "master4", name: "Omar Sheikh", type: 3, parent: "super3", sharing: 45 },
  { username: "broker4", name: "Jaya Das", type: 5, parent: "master4", sharing: 12 },
  { username: "kiran", name: "Kiran Pillai", type: 4, parent: "broker4", balance: 150_000, credit: 150_000 },
  { username: "locked", name: "Locked", type: 4, parent: "master4", status: 0 },
];

/** Of each market segment: how many times his money a client may trade for, and his brokerage rate. */
const segmentTerms: [flag: string, margin: number, brokerage: number][] = [
  ["nse", 50, 2000],
  ["nse_cash", 5, 0.05],
  ["options", 1, 20],
  ["mcx", 50, 40],
  ["mcx_options", 1, 20],
  ["comex", 100, 5],
  ["crypto", 20, 5],
  ["forex", 100, 5],
  ["us_stock", 10, 1],
  ["sgx", 50, 2000],
  ["index", 100, 5],
  ["dgcx", 50, 2],
  ["ncdex", 20, 40],
];

/**
 * Spreads one row over the field names of its segment: `["nse_cash", 5, 0.05]` sets `nse_cash` and
 * `nse_cash_limit` to 1, `margin_nse_cash` and `margin_nse_cash_carry` to 5, and `b_nse_cash` to
 * 0.05.
 */
const termsOf = ([flag, margin, brokerage]: (typeof segmentTerms)[number]): Fields => ({
  [flag]: 1,
  [`${flag}_limit`]: 1,
  [`${flag}_mid_limit`]: 0,
  [`margin_${flag}`]: margin,
  [`margin_${flag}_carry`]: margin,
  [`b_${flag}`]: brokerage,
  [`bb_${flag}`]: 0,
});

/** The trading terms of a new account: every segment open, with its margin multiple and its brokerage. */
const newTerms: Fields = {
  ...Object.assign({}, ...segmentTerms.map(termsOf)),
  b_mcx_lot: 40,
  b_mcx_volume: 2000,
  lot_volume: 0,
  mtrade: 1,
  intraday_sq: 0,
  trade: 1,
  only_sq: 0,
  auto_sq: 1,
  auto_sq_percentage: "90%",
  options_sell: 1,
  fresh_limit: 1,
  commission_show: 1,
  ledger_view: 1,
  isDollar: 0,
  dollar_rate: 84,
  meta_theme: 0,
  trade_mode: 0,
  demo: 0,
  sharing: 0,
  bb_sharing: 0,
  deposit_interest: 0,
  deposit_interest_rate: 0,
  user_limit: 0,
  super_limit: 0,
  master_limit: 0,
  broker_limit: 0,
  deposit_limit: 0,
  deposit_limit_total: 0,
};

/** The upline ids of an account that stands directly under `parent`. */
export function chainUnder(
  parent: Account | undefined,
): Pick<Account, "admin_id" | "super_id" | "master_id" | "broker_id"> {
  // Takes the parent's own id at the parent's level and copies the other ids from it. Under a
  // broker with id 1005, `broker_id` is 1005 and the admin, super and master are the broker's own.
  // Without a parent all four are 0.
  const at = (type: Role, above: number | undefined) => (parent?.type === type ? parent.id : (above ?? 0));
  return {
    admin_id: at(1, parent?.admin_id),
    super_id: at(2, parent?.super_id),
    master_id: at(3, parent?.master_id),
    broker_id: at(5, parent?.broker_id),
  };
}

/** The backend writes moments as local time, "YYYY-MM-DD HH:mm:ss". */
export function timestamp(moment = new Date()): string {
  // `toISOString` writes UTC, so the moment is first shifted by the local offset. At UTC+5:30 the
  // offset is -330 minutes, and 06:30 UTC is written as 12:00:00.
  const local = new Date(moment.getTime() - moment.getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 19).replace("T", " ");
}

/**
 * The fields that `newAccount` has no default for. The caller seals the passwords, since
 * `newAccount` stores them as they come.
 */
export interface Opening extends Fields {
  server: string;
  username: string;
  name: string;
  type: Role;
  /** Sealed, as the other two passwords. */
  password: string;
}

/**
 * The order of the spreads decides: `opening` comes last and so replaces any default, such as
 * `balance`, `status` or `sharing`.
 */
export function newAccount(id: number, parent: Account | undefined, opening: Opening): Account {
  return {
    ...newTerms,
    ...chainUnder(parent),
    id,
    transactionPassword: "",
    investorPassword: "",
    balance: 0,
    credit: 0,
    status: 1,
    date_created: timestamp(),
    ...opening,
  };
}

/**
 * Lowers everything after the first letter, which stays as it is: "ALPHA" becomes "Alpha".
 */
const titled = (brand: string) => brand.charAt(0) + brand.slice(1).toLowerCase();

/** Adds the accounts that are missing, and to the stored ones the settings that came later. */
export function seedAccounts(accounts: Map<number, Account>, brands: string[]): void {
  // Sealed once per call, so the accounts added in one run share the same sealed values.
  const shared = {
    password: seal(PASSWORD),
    investorPassword: seal(INVESTOR_PASSWORD),
    transactionPassword: seal(TRANSACTION_PASSWORD),
    mobile: MOBILE,
    city: "Mumbai",
  };
  // The key joins brand and username, because each brand has an "owner", a "client" and so on.
  const known = new Map(
    [...accounts.values()].map((account) => [`${account.server}/${account.username}`, account]),
  );
  // New ids start at 1001 in an empty map, and otherwise above the highest id in use, so they
  // cannot replace another account.
  let lastId = Math.max(1000, ...accounts.keys());

  for (const server of brands) {
    for (const { parent, name, ...seed } of seeds) {
      const key = `${server}/${seed.username}`;
      const stored = known.get(key);
      const opening = { ...shared, ...seed, server, name: `${name} (${titled(server)})` };
      // A stored account keeps its id, and `++lastId` runs just for a missing one, so no numbers
      // are skipped. The owner has no parent, finds none here and gets 0 for its upline ids.
      const fresh = newAccount(stored?.id ?? ++lastId, known.get(`${server}/${parent}`), opening);
      // The stored fields come last: a client whose balance has fallen to 5,000 keeps it, while a
      // setting that the stored account lacks is filled in from `fresh`.
      const account = { ...fresh, ...stored };
      accounts.set(account.id, account);
      // Later seeds look up their parent in `known`, so the account has to be entered before the
      // loop moves on.
      known.set(key, account);
    }
  }
}
