import type { Fields } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import { dollarRate, type Segment, segments } from "../market/segments.ts";
import { timestamp } from "../server/days.ts";

/** An account in the tree. Features add their own settings as further fields. */
export interface Account extends Fields {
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
export const newTerms: Fields = {
  ...Object.assign({}, ...segments.map(segmentTerms)),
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

function segmentTerms({ flag, leverage, commissionRate }: Segment): Fields {
  return {
    [flag]: 1,
    [`${flag}_limit`]: 1,
    [`${flag}_mid_limit`]: 1,
    [`margin_${flag}`]: leverage,
    [`margin_${flag}_carry`]: leverage,
    [`b_${flag}`]: commissionRate,
    [`bb_${flag}`]: 0,
  };
}

/** A demo account: virtual money and no wallet. */
export const paperMoney = (amount: number) => ({ balance: amount, credit: amount, demo: 1, intraday_sq: 0 });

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

export interface Opening extends Fields {
  server: string;
  username: string;
  name: string;
  type: UserRole;
  /** Hashed, like the other two passwords. */
  password: string;
}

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
