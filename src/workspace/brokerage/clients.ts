/*
 * Turns the user list of the backend into the rows that the brokerage table and its exports share.
 * BROKERAGE_SEGMENTS settles which segments have rates and is also the source of the panel's
 * columns. readClients goes through it for each row and lets readRates read one segment at a time.
 */
import type { AnswerOf } from "@/core/api/contract";
import type { AccountFields } from "@/core/api/records";
import { readTime } from "@/core/format/dates";
import { firstOf, flag, num, optionalNum, records, text } from "@/core/read";
import { type SegmentKey, segmentsByKey } from "@/core/segments";

/**
 * A client's rates hold these segments only, although their type promises every SegmentKey.
 * Whoever looks up rates must take the key from this list, or the result can be undefined.
 */
export const BROKERAGE_SEGMENTS = segmentsByKey([
  "nse",
  "options",
  "mcx",
  "mcx_options",
  "nse_cash",
  "comex",
  "crypto",
  "forex",
  "sgx",
  "us_stock",
  "index",
  "dgcx",
  "ncdex",
]);

/** A client's commission rates in one segment, as the backend writes them. */
interface Rates {
  isOn: boolean;
  user: string;
  broker: string;
  /** For MCX futures the lot-wise rate, whichever rate is shown. */
  sortValue: number;
}

export interface BrokerClient {
  id: string;
  brokerId: string;
  username: string;
  name: string;
  sharing: number | undefined;
  createdAt: number | undefined;
  rates: Readonly<Record<SegmentKey, Rates>>;
}

/**
 * For "mcx" the own field is b_mcx_lot. If lot_volume reads as anything but 0, the user rate comes
 * from b_mcx_volume, with b_mcx_lot as second choice, while sortValue stays with b_mcx_lot. An
 * empty rate is written as "0".
 */
function readRates(row: AccountFields, key: SegmentKey): Rates {
  const own = key === "mcx" ? "b_mcx_lot" : (`b_${key}` as const);
  const isByVolume = key === "mcx" && optionalNum(row.lot_volume) !== 0;
  return {
    isOn: flag(row[key]),
    user: text(isByVolume ? firstOf(row, "b_mcx_volume", own) : row[own]) || "0",
    broker: text(row[`bb_${key}`]) || "0",
    sortValue: num(row[own]),
  };
}

export const readClients = ({ data }: AnswerOf<"load_users">): BrokerClient[] =>
  records(data).map((row) => ({
    id: text(row.id),
    brokerId: text(row.broker_id),
    username: text(row.username),
    name: text(row.name),
    sharing: optionalNum(row.bb_sharing),
    createdAt: readTime(firstOf(row, "date_created", "date")),
    rates: Object.fromEntries(
      BROKERAGE_SEGMENTS.map(({ flag }) => [flag, readRates(row, flag)]),
    ) as BrokerClient["rates"],
  }));

/**
 * Only undefined takes the default, so a missing percentage is written as 0 and 30 becomes "30%".
 */
export const percentText = (percent = 0): string => `${text(percent)}%`;
