import type {
  AccountFields,
  ChainFields,
  PickListFields,
  ProfileFields,
} from "../../src/core/api/records.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Broker } from "../broker.ts";
import { resultOf } from "../finance/results.ts";
import { currentWeek } from "../finance/weeks.ts";
import { clientsOf } from "../trading/clients.ts";
import { fromCents } from "../trading/money.ts";
import { type Account, newTerms, settingNames } from "./account.ts";
import { uplineLevelOf, uplineLevels } from "./levels.ts";

/** Ids and names of an account's uplines; empty where the chain skips a level. */
export function uplineNames(broker: Broker, account: Account): ChainFields {
  const uplines: ChainFields = {};
  for (const level of uplineLevels) {
    const upline = broker.account(account[`${level}_id`]);
    uplines[`${level}_id`] = upline?.id ?? 0;
    uplines[`${level}_username`] = upline?.username ?? "";
    uplines[`${level}_name`] = upline?.name ?? "";
  }
  return uplines;
}

/** The same with the account's own, if its level has such fields. */
export function chainNames(broker: Broker, account: Account): ChainFields {
  const chain = uplineNames(broker, account);
  const level = uplineLevelOf(account.type);
  if (!level) return chain;
  chain[`${level}_id`] = account.id;
  chain[`${level}_username`] = account.username;
  chain[`${level}_name`] = account.name;
  return chain;
}

/** An account's id and names, with those of its uplines. */
export function identityOf(broker: Broker, account: Account): PickListFields {
  const { id, username, name } = account;
  return { ...chainNames(broker, account), id, user_id: id, username, name };
}

/** The results of an account's clients: this week's, and the `net_` ones since the beginning. */
function tradingResults(broker: Broker, account: Account): AccountFields {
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

const INTERNAL: ReadonlySet<string> = new Set<keyof Account>([
  "password",
  "investorPassword",
  "transactionPassword",
  "apiPassword",
  "fcm_token",
  "balance",
  "credit",
]);

const isShown = (name: string): name is keyof ProfileFields => !INTERNAL.has(name);

/** An account as the backend shows it: without its secrets, with its results and the names of its uplines. */
export function profileOf(broker: Broker, account: Account): ProfileFields {
  // Filled in a loop: spreading a hundred fields is ten times slower, which shows in a list of 10,000.
  const profile: ProfileFields = Object.create(null);
  for (const name in account) if (isShown(name)) profile[name] = account[name];
  Object.assign(profile, tradingResults(broker, account), uplineNames(broker, account));
  profile.user_type = account.type;
  profile.deposit_current = account.balance;
  profile.deposit_total = account.credit;
  return profile;
}

/** The account as it sees itself: a client is not told the names of its uplines. */
export function ownProfileOf(broker: Broker, account: Account): ProfileFields {
  const profile = profileOf(broker, account);
  if (account.type !== UserRole.client) return profile;
  for (const level of uplineLevels) {
    delete profile[`${level}_username`];
    delete profile[`${level}_name`];
  }
  return profile;
}

const termNames = settingNames(newTerms);

/** The trading terms alone, which are the upper limits for the downline. */
export const termsOf = (account: Account): AccountFields =>
  Object.fromEntries(termNames.map((name) => [name, account[name]]));

/** The upline whose terms cap an account's. A client's broker only takes a part of them, so it is skipped. */
export const termsUplineOf = (broker: Broker, account: Account): Account | undefined =>
  broker.uplinesOf(account).find(({ type }) => type !== UserRole.broker);

/** Makes the account's application reload its profile. */
export const notifyAccount = (broker: Broker, { id }: Account) =>
  broker.notify("client", { id, category: "settings", type: "settings", title: "", body: "" });
