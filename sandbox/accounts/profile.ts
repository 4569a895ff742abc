import type { Fields } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Broker } from "../broker.ts";
import { resultOf } from "../finance/results.ts";
import { currentWeek } from "../finance/weeks.ts";
import { clientsOf } from "../trading/clients.ts";
import { fromCents } from "../trading/money.ts";
import { type Account, newTerms } from "./account.ts";
import { levelNames, levels, uplineLevels } from "./levels.ts";

/** Ids and names of an account's uplines; empty where the chain skips a level. */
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

/** An account's id and names, also under the fields of its own level (`super_id` ...), and those of its uplines. */
export function identityOf(account: Account, broker: Broker): Fields {
  const { id, username, name } = account;
  const level = levelNames.find((known) => levels[known] === account.type);
  return Object.assign(
    uplineNames(account, broker),
    { id, user_id: id, username, name },
    {
      [`${level}_id`]: id,
      [`${level}_username`]: username,
      [`${level}_name`]: name,
    },
  );
}

/** The results of an account's clients: this week's, and the `net_` ones since the beginning. */
function tradingResults(broker: Broker, account: Account): Fields {
  const clients = clientsOf(broker, account);
  const week = resultOf(broker, clients, currentWeek().includes);
  const all = resultOf(broker, clients, () => true);
  return {
    profit_loss: fromCents(week.gross),
    net_profit_loss: fromCents(all.gross),
    commission: fromCents(week.brokerage),
    net_commission: fromCents(all.brokerage),
  };
}

const INTERNAL = new Set([
  "password",
  "investorPassword",
  "transactionPassword",
  "apiPassword",
  "fcm_token",
  "balance",
  "credit",
]);

/** An account as the backend shows it: without its secrets, with its results and the names of its uplines. */
export function profileOf(account: Account, broker: Broker): Fields {
  // Filled in a loop: spreading a hundred fields is ten times slower, which shows in a list of 10,000.
  const profile: Fields = Object.create(null);
  for (const name in account) if (!INTERNAL.has(name)) profile[name] = account[name];
  return Object.assign(profile, tradingResults(broker, account), uplineNames(account, broker), {
    user_type: account.type,
    deposit_current: account.balance,
    deposit_total: account.credit,
  });
}

/** The trading terms alone, which are the upper limits for the downline. */
export const termsOf = (account: Account): Fields =>
  Object.fromEntries(Object.keys(newTerms).map((name) => [name, account[name]]));

/** The upline whose terms cap an account's. A client's broker only takes a part of them, so it is skipped. */
export const termsUplineOf = (account: Account, broker: Broker): Account | undefined =>
  broker.uplinesOf(account).find(({ type }) => type !== UserRole.broker);

/** Makes the account's application reload its profile. */
export const notifyAccount = (broker: Broker, { id }: Account) =>
  broker.notify("client", { id, category: "settings", type: "settings", title: "", body: "" });
