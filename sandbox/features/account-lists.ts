/*
 * Answers a list request with the accounts below a parent account, each reduced to a fixed set of
 * fields. The request chooses the parent, one level and, through a flag, a book in which an
 * account's clients must have entries. Accounts are narrowed in that order and only the survivors
 * become rows. Without a level, the rows of all levels are returned together with a count for each
 * level.
 */
import type { AccountFields } from "../../src/core/api/records.ts";
import type { Fields } from "../../src/core/read.ts";
import { UserRole } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { type Level, levelNames, levels, uplineLevels } from "../accounts/levels.ts";
import { identityOf, profileOf } from "../accounts/profile.ts";
import type { Broker } from "../broker.ts";
import type { Feature, Received } from "../feature.ts";
import { segments } from "../market/segments.ts";
import { success } from "../server/answers.ts";
import { withinDays } from "../server/days.ts";
import { book } from "../trading/books.ts";
import { clientsOf } from "../trading/clients.ts";

/** A request can name the parent account to list, in the id field of its level. */
const parentFields = ["user_id", "broker_id", "master_id", "super_id", "admin_id"] as const;

/** A picker can request only the accounts that have positions, orders or trades. */
const books = [
  { flag: "standing", name: "positions" },
  { flag: "pending", name: "pending_orders" },
  { flag: "trade", name: "trades" },
] as const;

/**
 * The first flag that equals 1 wins, in the order of the list above, and later ones are ignored.
 * Without a flag every account passes and the dates of the request play no part.
 */
function bookFilter(broker: Broker, record: Received<"load_users">): (account: Account) => boolean {
  const chosen = books.find(({ flag }) => String(record[flag]) === "1");
  if (!chosen) return () => true;
  const inPeriod = withinDays(record.start_date, record.end_date);
  const entries = [...book(broker, chosen.name).values()];
  // As in the lists of orders, one that still waits counts whatever its date.
  const isWaiting = (entry: (typeof entries)[number]) => "status" in entry && entry.status === 0;
  // Built once, before the test is returned, so that checking many accounts does not scan the
  // whole book again for each of them.
  const withEntries = new Set(
    entries.filter((entry) => isWaiting(entry) || inPeriod(entry.date_created)).map(({ user_id }) => user_id),
  );
  // An account passes as soon as one of the clients returned for it owns a matching entry, which
  // lets the uplines of such a client stay in the list.
  return (account) => clientsOf(broker, account).some(({ id }) => withEntries.has(id));
}

const BROKER_RATES: AccountName[] = segments.map(({ flag }) => `bb_${flag}` as const);

type AccountName = keyof AccountFields;

/** List rows leave out most of the profile, to keep a response of 10,000 accounts small. */
const ROW_FIELDS: AccountName[] = [
  "id",
  "username",
  "name",
  "type",
  "user_type",
  "status",
  "only_sq",
  "date_created",
  "sharing",
  "bb_sharing",
  "profit_loss",
  "net_profit_loss",
  "commission",
  "net_commission",
  "deposit_total",
  "deposit_current",
  ...uplineLevels.flatMap((level) => [`${level}_id`, `${level}_username`, `${level}_name`] as const),
  ...segments.flatMap(({ flag }) => [flag, `b_${flag}`] as const),
  "b_mcx_lot",
  "b_mcx_volume",
  "lot_volume",
  "auto_sq",
  "intraday_sq",
];

/**
 * Copies only the named fields out of the full profile. The transaction password itself never
 * enters the row, just whether one is set.
 */
function rowOf(account: Account, broker: Broker, fields: readonly AccountName[]): AccountFields {
  const profile = profileOf(broker, account);
  const row: AccountFields = { tpassword: account.transactionPassword ? "set" : "" };
  for (const name of fields) row[name] = profile[name];
  return row;
}

export default {
  operations: {
    load_users({ caller, record }, broker) {
      // Takes the first id that is filled in, so user_id wins over admin_id when both are sent,
      // and an empty field is skipped.
      const parent = parentFields.map((field) => record[field]).find(Boolean);
      const level = levelNames.find((name) => String(record[name]) === "1");
      const accounts = broker
        .below(broker.target(caller, parent))
        .filter((account) => account.type !== UserRole.sharingBroker);
      const ofLevel = (name: Level) => accounts.filter((account) => account.type === levels[name]);
      // A broker's client list also shows the broker's own rates.
      const fields = record.broker_id ? [...ROW_FIELDS, ...BROKER_RATES] : ROW_FIELDS;
      // The identity fields are assigned last, so they replace row fields of the same name.
      const row = (account: Account) =>
        Object.assign(rowOf(account, broker, fields), record.list ? identityOf(broker, account) : {});
      // Totals are counted before the book filter runs: with 40 clients below the parent and 3
      // holding positions, total_user is 40 although only those 3 clients stay in data. When a
      // level is chosen this stays empty and adds nothing to the answer.
      const totals: Fields<`total_${Level}`> = {};
      if (!level) for (const name of levelNames) totals[`total_${name}`] = ofLevel(name).length;
      return success("", {
        data: (level ? ofLevel(level) : accounts).filter(bookFilter(broker, record)).map(row),
        ...totals,
      });
    },
  },
} satisfies Feature;
