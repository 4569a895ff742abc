/*
 * Turns the loosely typed answer of `home` into a `HomeSummary` with fixed types. Each list goes
 * through `readList`, which gives its rows keys and passes them to the reader for that kind of
 * entry. Square-offs and margin calls both begin with `readOwner`, so they carry the client and
 * the chain in the same shape. No state is kept: the same answer gives the same figures.
 */
import { type ChainedRow, readAccountId, readChain } from "@/core/accounts/chain";
import type { LevelKey } from "@/core/accounts/levels";
import type { AnswerOf } from "@/core/api/contract";
import type { HomeFundFields, HomeTradeFields, MarginCallFields, SquareOffFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import { flag, type List, num, readPicture, records, text } from "@/core/read";
import { type Keyed, withKeys } from "@/core/table/keyed";
import { readTrade, type Trade } from "@/portfolio";

export interface HomeTradeEntry extends Trade {
  isSuspected: boolean;
}

/**
 * Covers a client's request as well as a ledger entry; the presence of `ledger` tells them apart.
 */
export interface FundActivityEntry {
  kind: "deposit" | "withdrawal" | "other";
  /** The backend's word for the kind. */
  type: string;
  /**
   * Taken over as sent, with no sign added for a withdrawal; the direction is in `kind`.
   */
  amount: number;
  status: "verified" | "rejected" | "pending";
  time: number | undefined;
  /** The picture of the payment; empty when there is none. */
  receipt: string;
  /**
   * A ledger entry gets `L` and its ledger id, such as `L9`. A deposit uses its payment id, and
   * both other kinds use the withdrawal id.
   */
  reference: string;
  /** Empty for entries made by the system. */
  username: string;
  /** Missing for a client's request. */
  ledger?: { isCash: boolean; remarks: string; comment: string };
}

export interface SquareOffLogEntry extends Required<ChainedRow> {
  pnl: number;
  time: number | undefined;
}

export interface MarginCall extends Required<ChainedRow> {
  id: string;
  title: string;
  body: string;
  /**
   * A blank status stays undefined, so it cannot be mistaken for a number that the backend sent.
   */
  status: number | undefined;
  time: number | undefined;
  deposit: number;
  balance: number;
  marginUsed: number;
  /** In percent. */
  marginLevel: number;
}

/** The response of `home`. */
export interface HomeSummary {
  counts: Record<LevelKey, number>;
  trades: readonly Keyed<HomeTradeEntry>[];
  funds: readonly Keyed<FundActivityEntry>[];
  squareOffs: readonly Keyed<SquareOffLogEntry>[];
  marginCalls: readonly Keyed<MarginCall>[];
}

const readHomeTrade = (row: HomeTradeFields): HomeTradeEntry => ({
  ...readTrade(row),
  isSuspected: flag(row.watch),
});

/**
 * The patterns ignore case and must match the whole word: "PayIn" is a deposit, but a longer text
 * that merely contains "deposit" falls to "other", as does an empty type.
 */
function fundKindOf(type: string): FundActivityEntry["kind"] {
  if (/^(payin|deposit)$/i.test(type)) return "deposit";
  return /^(payout|withdrawal)$/i.test(type) ? "withdrawal" : "other";
}

function readFundActivity(row: HomeFundFields): FundActivityEntry {
  // Kept beside `kind`, which folds unknown words into "other", so that a card can still show a
  // word such as "bonus".
  const type = text(row.transaction_type);
  const kind = fundKindOf(type);
  // Decides both the form of the reference and whether `ledger` is filled, so the two agree.
  const isLedger = row.source === "ledger";
  // 1 means verified and 2 rejected; any other number counts as pending, and so does a row without
  // a status.
  const status = num(row.status);
  return {
    kind,
    type,
    amount: num(row.amount),
    status: status === 1 ? "verified" : status === 2 ? "rejected" : "pending",
    time: readTime(row.date_created),
    receipt: readPicture(row.base64),
    reference: isLedger
      ? `L${text(row.ledger_id)}`
      : text(kind === "deposit" ? row.payment_id : row.withdrawal_id),
    username: text(row.username),
    ledger: isLedger
      ? { isCash: row.ledger_kind === "cash", remarks: text(row.remarks), comment: text(row.comment) }
      : undefined,
  };
}

/**
 * Fills both the client and the chain, which is what lets the entries built on it promise
 * `Required<ChainedRow>`.
 */
const readOwner = (row: SquareOffFields | MarginCallFields): Required<ChainedRow> => ({
  client: { id: readAccountId(row.user_id), username: text(row.username), name: text(row.name) },
  chain: readChain(row),
});

const readSquareOff = (row: SquareOffFields): SquareOffLogEntry => ({
  ...readOwner(row),
  pnl: num(row.profit_loss),
  time: readTime(row.date_created),
});

const readMarginCall = (row: MarginCallFields): MarginCall => ({
  ...readOwner(row),
  id: text(row.id),
  title: text(row.title),
  body: text(row.body),
  status: text(row.status) === "" ? undefined : num(row.status, -1),
  time: readTime(row.date_created),
  deposit: num(row.deposit_total),
  balance: num(row.deposit_current),
  marginUsed: num(row.margin_used),
  // The backend sends 0 when it has not calculated the level.
  marginLevel: num(row.margin_level) || 100,
});

/**
 * These row types share `username` and `date_created`, the two fields from which `readList` makes
 * its keys.
 */
type EntryFields = HomeTradeFields | HomeFundFields | SquareOffFields | MarginCallFields;

/**
 * Most entries have no id. Keys made of account and time keep a row's element when new rows arrive above it, so a
 * scrolled list stays where it is.
 */
const readList = <Row extends EntryFields, Entry>(
  list: List<Row> | undefined,
  read: (row: Row) => Entry,
): Keyed<Entry>[] =>
  withKeys(records(list), ({ username, date_created }) => `${text(username)} ${text(date_created)}`).map(
    (row) => ({ ...read(row), key: row.key }),
  );

/**
 * A list that is missing from the answer is accepted and becomes an empty one, so callers can read
 * the length of each list without a check.
 */
export const readHomeSummary = (answer: AnswerOf<"home">): HomeSummary => ({
  counts: {
    admin: num(answer.admin),
    super: num(answer.super),
    master: num(answer.master),
    broker: num(answer.broker),
    user: num(answer.user),
  },
  trades: readList(answer.trade, readHomeTrade),
  funds: readList(answer.recentTransactions, readFundActivity),
  squareOffs: readList(answer.recentfsq, readSquareOff),
  marginCalls: readList(answer.margincall, readMarginCall),
});

/**
 * Built once and shared. `useDashboard` falls back to it while there is no data, and as it remains
 * the same object, the memoised summary there is not recomputed at each render. It must not be
 * modified.
 */
export const NO_ACTIVITY = readHomeSummary({});
