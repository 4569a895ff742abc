import type { AnswerOf } from "@/core/api/contract";
import { roundTo } from "@/core/format/numbers";
import { num, record, text } from "@/core/read";
import { readSharingBrokers, type SharingBroker } from "./sharing-broker";

/** One week of the logged-in account's sharing brokers. */
export interface SharingReport {
  week: string;
  /** The result under the account, from the clients' side, and the three figures it is made of. */
  base: number;
  booked: number;
  commission: number;
  brokerage: number;
  sharing: number;
  /** What remains of `sharing` after the sharing brokers. */
  keptPercent: number;
  totalPercent: number;
  totalAmount: number;
  brokers: readonly SharingBroker[];
}

export function readSharingReport(answer: AnswerOf<"sharing_broker_report">): SharingReport {
  const pl = record(answer.pl);
  return {
    week: text(record(answer.week).label),
    base: num(pl.base),
    booked: num(pl.booked),
    commission: num(pl.commission),
    brokerage: num(pl.level_brokerage),
    sharing: num(record(answer.owner).sharing),
    keptPercent: num(answer.owner_left_percent),
    totalPercent: num(answer.total_percent),
    totalAmount: num(answer.total_amount),
    brokers: readSharingBrokers(answer.brokers),
  };
}

/** Halves round up: -2.5 gives -2. The inner rounding only drops the floating-point error. */
export const keptAmount = (base: number, keptPercent: number): number =>
  Math.round(roundTo((-base * keptPercent) / 100, 6)) || 0;
