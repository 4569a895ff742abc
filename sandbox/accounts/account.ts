import type { AccountFields, ProfileFields } from "../../src/core/api/records.ts";
import type { Fields } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import { dollarRate, segments } from "../market/segments.ts";
import { timestamp } from "../server/days.ts";

/** The terms and settings of an account: those that responses show, and some that only the local broker has. */
export type AccountSettings = ProfileFields &
  Fields<"isDollar" | "apiPassword" | "whatsapp" | "telegram" | "cs"> &
  Fields<"support_allowed" | "support_allow_below">;

export const settingNames = (settings: AccountSettings) => Object.keys(settings) as (keyof AccountSettings)[];

/** An account in the tree. */
export interface Account extends AccountSettings {
  id: number;
  server: string;
  username: string;
  name: string;
  type: UserRole;
  /** Hashed; check it with `passwordMatches`. */
  password: string;
  /** The transaction password; empty when none was set. */
  transactionPassword: string;
  /** Password of the view-only login. */
  investorPassword: string;
  admin_id: number;
  super_id: number;
  master_id: number;
  broker_id: number;
  /** Changed only by `broker.journal.post`. */
  readonly balance: number;
  readonly credit: number;
  status: 0 | 1;
}

/** Default trading terms: every segment enabled, with its leverage and brokerage. */
export const newTerms: AccountSettings = {
  ...segmentTerms(),
  b_mcx_lot: 40,
  b_mcx_volume: 2000,
  lot_volume: 0,
  mtrade: 1,
  // Enables the client's wallet: deposits, withdrawals and overnight positions.
  intraday_sq: 1,
  trade: 1,
  only_sq: 0,
  auto_sq: 1,
  auto_sq_percentage: "90%",
  options_sell: 1,
  fresh_limit: 1,
  commission_show: 1,
  ledger_view: 1,
  isDollar: 0,
  dollar_rate: dollarRate,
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

function segmentTerms(): AccountFields {
  const terms: AccountFields = {};
  for (const { flag, leverage, commissionRate } of segments) {
    terms[flag] = 1;
    terms[`${flag}_limit`] = 1;
    terms[`${flag}_mid_limit`] = 1;
    terms[`margin_${flag}`] = leverage;
    terms[`margin_${flag}_carry`] = leverage;
    terms[`b_${flag}`] = commissionRate;
    terms[`bb_${flag}`] = 0;
  }
  return terms;
}

/** A demo account: virtual money and no wallet. */
export const paperMoney = (amount: number): Partial<Account> => ({
  balance: amount,
  credit: amount,
  demo: 1,
  intraday_sq: 0,
});

/** The upline ids of a direct child of `parent`. */
function chainUnder(
  parent: Account | undefined,
): Pick<Account, "admin_id" | "super_id" | "master_id" | "broker_id"> {
  const at = (type: UserRole, above: number | undefined) =>
    parent?.type === type ? parent.id : (above ?? 0);
  return {
    admin_id: at(UserRole.admin, parent?.admin_id),
    super_id: at(UserRole.super, parent?.super_id),
    master_id: at(UserRole.master, parent?.master_id),
    broker_id: at(UserRole.broker, parent?.broker_id),
  };
}

/** What a new account is opened with. Its passwords are hashed. */
export type Opening = Partial<Account> & Pick<Account, "server" | "username" | "name" | "type" | "password">;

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
