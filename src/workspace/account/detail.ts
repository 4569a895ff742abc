/*
 * Turns the backend's answer about one account into typed records, and answers small questions
 * about them. The field lists drive both the types and the reading: a name added to a list becomes
 * a member of AccountDetail and is read with that list's reader. readAccountRecords takes a whole
 * answer and uses readAccountDetail for the account as well as its upline. The helpers at the end
 * work on the finished record alone.
 */
import { type AccountRef, type ReceivedAccount, readAccountId } from "@/core/accounts/chain";
import type { AnswerOf } from "@/core/api/contract";
import type { ProfileFields } from "@/core/api/records";
import {
  flag,
  isRecord,
  optionalNum,
  type ReceivedId,
  readAmount,
  readReceivedId,
  records,
  text,
} from "@/core/read";
import { isOneOf, UserRole } from "@/core/roles";
import { SEGMENTS, type SegmentKey } from "@/core/segments";

/**
 * A segment's flag is also the stem of its field names. For "mcx" the lists below gain mcx,
 * mcx_limit and mcx_mid_limit as switches, and margin_mcx, margin_mcx_carry, b_mcx and bb_mcx as
 * figures.
 */
const KEYS = SEGMENTS.map((segment) => segment.flag);

/**
 * These stay text even where they look numeric, such as max_lot. The const assertion keeps the
 * literal names, without which the types derived from the list would widen to string.
 */
const TEXT_FIELDS = [
  "id",
  "username",
  "name",
  "broker_username",
  "broker_name",
  "auto_sq_percentage",
  "sq_time",
  "limit_p",
  "profit_limit",
  "loss_limit",
  "standing_limit",
  "min_rate",
  "max_lot",
  "hold_trade",
  "fatak_alert",
] as const;

const SWITCH_FIELDS = [
  "status",
  "commission_show",
  "watch",
  "fresh_limit",
  "options_sell",
  "only_sq",
  "auto_sq",
  "trade",
  "mtrade",
  "intraday_sq",
  "ledger_view",
  "block_symbol_allow",
  "khatabook",
  "alert",
  "admin_notification",
  "super_notification",
  "master_notification",
  "broker_notification",
  "meta_theme",
  "trade_mode",
  ...KEYS.flatMap((key) => [key, `${key}_limit`, `${key}_mid_limit`] as const),
] as const;

const FIGURE_FIELDS = [
  "sharing",
  "bb_sharing",
  "deposit_total",
  "deposit_current",
  "limit_blocked",
  "dollar_rate",
  "profit_loss",
  "net_profit_loss",
  "commission",
  "net_commission",
  "user_limit",
  "super_limit",
  "master_limit",
  "broker_limit",
  "deposit_limit",
  "deposit_limit_total",
  "deposit_interest",
  "deposit_interest_rate",
  "b_mcx_lot",
  "b_mcx_volume",
  ...KEYS.flatMap((key) => [`margin_${key}`, `margin_${key}_carry`, `b_${key}`, `bb_${key}`] as const),
] as const;

/**
 * lot_volume is a switch to callers but is not in SWITCH_FIELDS, because readAccountDetail reads
 * it by a rule of its own.
 */
export type SwitchField = (typeof SWITCH_FIELDS)[number] | "lot_volume";
export type FigureField = (typeof FIGURE_FIELDS)[number];

/**
 * An account with all its settings. The members keep the backend's names, because edits name the field they change.
 * `lot_volume` is on when the MCX Future commission is by volume; `broker_id` is empty without a broker.
 */
export type AccountDetail = Readonly<
  Record<(typeof TEXT_FIELDS)[number] | "broker_id", string> &
    Record<SwitchField, boolean> &
    Record<FigureField | "type", number | undefined> & { receivedId: ReceivedId }
>;

/**
 * Every listed field ends up in the result: one that the row lacks is passed to the reader as
 * undefined. The cast restores the field names, which Object.fromEntries loses.
 */
const readEach = <Field extends keyof ProfileFields, Value>(
  row: ProfileFields,
  fields: readonly Field[],
  read: (value: unknown) => Value,
) => Object.fromEntries(fields.map((field) => [field, read(row[field])])) as Record<Field, Value>;

/**
 * The lists cover the regular fields, and the members after them need their own reading.
 * lot_volume is off only when it reads as exactly 0. Where optionalNum yields undefined it counts
 * as on, since undefined !== 0.
 */
export const readAccountDetail = (row: ProfileFields): AccountDetail => ({
  ...readEach(row, TEXT_FIELDS, text),
  ...readEach(row, SWITCH_FIELDS, flag),
  ...readEach(row, FIGURE_FIELDS, readAmount),
  receivedId: readReceivedId(row.id),
  type: optionalNum(row.type),
  broker_id: readAccountId(row.broker_id),
  lot_volume: optionalNum(row.lot_volume) !== 0,
});

export interface AccountRecords {
  account: AccountDetail;
  /** The account whose terms cap this one's. */
  upline: AccountDetail | undefined;
  /** Those that can be assigned to a client. */
  brokers: readonly ReceivedAccount[];
}

export function readAccountRecords({
  data,
  mainData,
  brokerData,
}: AnswerOf<"single_user">): AccountRecords | undefined {
  // Without an account id the whole answer counts as unusable, and the callers must handle
  // undefined: readAgain in useAccount throws a Refusal then. An unusable mainData is milder and
  // only leaves the upline undefined.
  if (!isRecord(data) || !readAccountId(data.id)) return undefined;
  return {
    account: readAccountDetail(data),
    upline: isRecord(mainData) ? readAccountDetail(mainData) : undefined,
    brokers: records(brokerData).map((row) => ({
      id: text(row.id),
      receivedId: readReceivedId(row.id),
      username: text(row.username),
      name: text(row.name),
    })),
  };
}

/**
 * An account whose type could not be read is not a client, as undefined equals no role.
 */
export const isClient = (account: AccountDetail): boolean => account.type === UserRole.client;

export const hasRole = (account: AccountDetail, roles: readonly UserRole[]): boolean =>
  isOneOf(account.type, roles);

/** The broker of a client; without an id when it has none. */
export const brokerOf = (account: AccountDetail): AccountRef => ({
  id: account.broker_id,
  username: account.broker_username,
  name: account.broker_name,
});

/** The field with the commission rate that the account pays in a segment. */
export function commissionField(account: AccountDetail, key: SegmentKey): FigureField {
  // MCX futures have two rate fields and lot_volume picks one, so b_mcx is not returned for them.
  // Any other segment has a single field, for example b_nse for "nse".
  if (key !== "mcx") return `b_${key}`;
  return account.lot_volume ? "b_mcx_volume" : "b_mcx_lot";
}
