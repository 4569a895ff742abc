import type { Fields } from "../../src/core/read.ts";
import type { Broker } from "../broker.ts";
import { tradingResults } from "../trading/results.ts";
import { type Account, newTerms } from "./account.ts";
import { uplineLevels } from "./levels.ts";

/** Ids and names of everybody above an account, empty where its chain skips a level. */
export function uplineNames(account: Account, broker: Broker): Fields {
  const uplines: Fields = {};
  for (const level of uplineLevels) {
    const upline = broker.account(account[`${level}_id`]);
    uplines[`${level}_id`] = upline?.id ?? 0;
    uplines[`${level}_username`] = upline?.username ?? "";
    uplines[`${level}_name`] = upline?.name ?? "";
  }
  return uplines;
}

/** An account's record as the backend shows it: without its secrets, with the names of those above it. */
export function profileOf(account: Account, broker: Broker): Fields {
  const { password, investorPassword, transactionPassword, fcm_token, balance, credit, ...shown } = account;
  return {
    ...tradingResults(broker, account),
    ...shown,
    ...uplineNames(account, broker),
    user_type: account.type,
    deposit_current: balance,
    deposit_total: credit,
  };
}

/** Only what caps the terms of the accounts below. */
export const termsOf = (account: Account): Fields =>
  Object.fromEntries(Object.keys(newTerms).map((name) => [name, account[name]]));
