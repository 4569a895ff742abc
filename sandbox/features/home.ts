/*
 * Builds the start page for staff from the accounts below the caller: how many there are per
 * level, and what happened to them lately. The lists come from trades, fund requests, journal
 * entries and margin calls, but their rows share an id, an owner and a date. That lets one path
 * sort them, cut them to length and add the owner's fields.
 */
import type {
  HomeFundFields,
  MarginCallFields,
  SquareOffFields,
  TradeFields,
} from "../../src/core/api/records.ts";
import { type Fields, num } from "../../src/core/read.ts";
import { STAFF } from "../../src/core/roles.ts";
import type { Account } from "../accounts/account.ts";
import { hasRole, type Level, levelNames, levels } from "../accounts/levels.ts";
import type { Broker } from "../broker.ts";
import type { Feature, RowOf } from "../feature.ts";
import { requestsOf } from "../finance/wallet.ts";
import { Refused, success } from "../server/answers.ts";
import { book, type Trade } from "../trading/books.ts";
import { FORCED_REMARK } from "../trading/closing.ts";
import { usedMargin } from "../trading/figures.ts";
import { clientFields } from "../trading/list-scope.ts";
import { marginCalls, marginLevel } from "../trading/margin-calls.ts";
import { fromCents, toCents } from "../trading/money.ts";

const MOST_TRADES = 50;
const MOST_ENTRIES = 30;

interface Dated {
  id: number;
  user_id: number;
  date_created: string;
}

/**
 * Dates are compared as text, so they must be in a format that sorts by time. With equal dates the
 * higher id comes first, which keeps the order the same between calls.
 */
const newestFirst = (a: Dated, b: Dated): number =>
  a.date_created === b.date_created ? b.id - a.id : a.date_created < b.date_created ? 1 : -1;

/**
 * sort changes the array it is given, so pass one built for this call and not a stored list.
 */
const latest = <Row extends Dated>(rows: Row[], most: number): Row[] => rows.sort(newestFirst).slice(0, most);

/** Deposit and withdrawal requests, with the credit and cash that uplines posted. */
function fundMovements(broker: Broker, account: Account): (Dated & HomeFundFields)[] {
  const requests = (table: "deposits" | "withdrawals", transaction_type: string) =>
    requestsOf(broker, table)
      .of(account)
      .map(({ id, user_id, date_created, amount, status, base64 = "" }): Dated & HomeFundFields => ({
        id,
        user_id,
        date_created,
        amount,
        status,
        base64,
        transaction_type,
        payment_id: table === "deposits" ? id : undefined,
        withdrawal_id: table === "withdrawals" ? id : undefined,
      }));
  // Wallet entries are left out because an approved deposit is posted as one, and it would be
  // listed twice, as a request and as an entry. The sign of an entry moves into its type: -2,500
  // cents become a withdrawal of 25.
  const postings = broker.journal
    .of(account)
    .filter(({ kind }) => kind === "credit" || kind === "cash")
    .map(({ id, user_id, date_created, kind, cents, remarks, comment }): Dated & HomeFundFields => ({
      id,
      user_id,
      date_created,
      remarks,
      comment,
      source: "ledger",
      ledger_id: id,
      ledger_kind: kind,
      transaction_type: cents < 0 ? "withdrawal" : "deposit",
      amount: fromCents(Math.abs(cents)),
      status: 1,
    }));
  return [...requests("deposits", "payin"), ...requests("withdrawals", "payout"), ...postings];
}

/** One entry per forced square-off, with the result of all the positions that it closed. */
function forcedSquareOffs(trades: readonly Trade[]): (Dated & SquareOffFields)[] {
  const events = new Map<string, Dated & SquareOffFields>();
  for (const { id, user_id, date_created, other, profit_loss } of trades) {
    if (other !== FORCED_REMARK) continue;
    // Positions closed together are recognised by having the same owner and the very same
    // date_created.
    const key = `${user_id} ${date_created}`;
    // Adding in cents avoids fractions that drift: -10.10 and -20.20 become -1,010 and -2,020,
    // together -30.30. The first trade of an event finds no earlier entry and starts from 0, and
    // the entry ends up with the id of its last trade.
    const cents = toCents(num(events.get(key)?.profit_loss)) + toCents(profit_loss);
    events.set(key, { id, user_id, date_created, profit_loss: fromCents(cents) });
  }
  return [...events.values()];
}

/**
 * Gives at most one entry per account, so home can pass the number of accounts as the limit
 * without cutting any.
 */
function openMarginCalls(broker: Broker, account: Account): (Dated & MarginCallFields)[] {
  const call = marginCalls(broker).get(account.id);
  const margin_level = call ? marginLevel(broker, account) : Number.POSITIVE_INFINITY;
  // A level that is not finite cannot be shown as a percentage, so such a call is left out even if
  // it is still recorded.
  if (!call || !Number.isFinite(margin_level)) return [];
  return [
    {
      ...call,
      title: "Margin call",
      body: `Equity covers ${Math.round(margin_level)}% of the margin in use. Add funds or reduce positions.`,
      status: 0,
      deposit_total: account.credit,
      deposit_current: account.balance,
      margin_used: fromCents(usedMargin(broker, account)),
      margin_level,
    },
  ];
}

export default {
  operations: {
    home({ caller }, broker) {
      if (!hasRole(caller, STAFF)) throw new Refused("This login has no accounts below it.");
      const below = broker.below(caller);
      const countOf = (role: number) => below.filter(({ type }) => type === role).length;
      const trades = below.flatMap((account) => book(broker, "trades").of(account));
      const fieldsOf = clientFields(broker);
      const ownerOf = (id: number): TradeFields => ({ ...fieldsOf(id), name: broker.account(id)?.name });
      // Owner fields are looked up after the cut, so only for rows that are returned. They are
      // spread last and replace fields of the same name in the row.
      const listed = <Row extends Dated>(rows: Row[], most: number) =>
        latest(rows, most).map((row) => ({ ...row, ...ownerOf(row.user_id) }));
      const counts: Fields<Level> = {};
      for (const level of levelNames) counts[level] = countOf(levels[level]);
      return success("", {
        ...counts,
        recentfsq: listed(forcedSquareOffs(trades), MOST_ENTRIES),
        trade: listed(trades, MOST_TRADES).map(
          (row): RowOf<"home", "trade"> => ({
            ...row,
            watch: num(broker.account(row.user_id)?.watch),
          }),
        ),
        recentTransactions: listed(
          below.flatMap((account) => fundMovements(broker, account)),
          MOST_ENTRIES,
        ),
        margincall: listed(
          below.flatMap((account) => openMarginCalls(broker, account)),
          below.length,
        ),
      });
    },
  },
} satisfies Feature;
