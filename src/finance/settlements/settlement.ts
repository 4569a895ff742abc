import type { AnswerOf } from "@/core/api/contract";
import type { SettlementClientFields } from "@/core/api/records";
import { roundTo } from "@/core/format/numbers";
import { num, records, text } from "@/core/read";
import { readSharingBrokers, type SharingBroker } from "../sharing/sharing-broker";

export type GroupKey = "god" | "admin" | "super" | "master";

/** One level's part of a settlement. A figure that the response leaves out is undefined. */
export interface LevelGroup {
  profitLoss: number | undefined;
  brokerage: number | undefined;
  interest: number | undefined;
  sharing: number | undefined;
  /** Only an admin's settlement has it. */
  percent: string;
}

export interface SegmentBrokerage {
  brokerage: number;
  returned: number;
}

export interface SettlementClientRow {
  /** Its place in the response, from 1. */
  position: number;
  id: string;
  username: string;
  booked: number;
  brokerage: number;
  interest: number;
  brokerBrokerage: number;
  directBrokerage: number;
  /** `directBrokerage` where the response has it, else `brokerBrokerage`. */
  returned: number;
  /** The upline's share of his result: positive when the upline gains. */
  sharing: number;
  percent: number;
  segments: Record<"MCX" | "NSE" | "OPTIONS", SegmentBrokerage>;
}

/** Amounts are from the clients' side: positive when the clients gained. */
export interface WeeklySettlement {
  username: string;
  booked: number;
  m2m: number;
  commission: number;
  profitLoss: number;
  weeklyInterest: number;
  /** Whether the response has an interest figure. The text "0" counts as one; the number 0 does not. */
  hasInterest: boolean;
  totalInterest: number;
  netAmount: number;
  netProfitLoss: number;
  sharing: number;
  groups: Record<GroupKey, LevelGroup>;
  clients: SettlementClientRow[];
  sharingBrokers: { brokers: SharingBroker[]; percent: number; amount: number };
}

/** Text is read up to the end of its leading number. */
const amountOf = (value: unknown): number =>
  num(typeof value === "string" ? Number.parseFloat(value) : value);

const optionalAmount = (value: unknown): number | undefined => (text(value) ? amountOf(value) : undefined);

const readGroup = (answer: AnswerOf<"load_settlement">, key: GroupKey, percent?: unknown): LevelGroup => ({
  profitLoss: optionalAmount(answer[`${key}_profit_loss`]),
  brokerage: optionalAmount(answer[`${key}_commission`]),
  interest: optionalAmount(answer[`${key}_intrest`]),
  sharing: optionalAmount(answer[`${key}_sharing`]),
  percent: text(percent),
});

const readSegment = (brokerage: unknown, returned: unknown): SegmentBrokerage => ({
  brokerage: amountOf(brokerage),
  returned: amountOf(returned),
});

/**
 * Backends disagree on the sign of `broker_net_amount`, so it gives the size alone. An upline gains what its client loses
 * before brokerage, which is divided separately.
 */
function uplineShare(row: SettlementClientFields): number {
  const size = Math.abs(amountOf(row.broker_net_amount));
  return amountOf(row.user_booked) + amountOf(row.user_brokerage) > 0 ? -size : size;
}

/** A field's second name also stands in for the number 0, but not for the text "0": hence `||`. */
const readClient = (row: SettlementClientFields, index: number): SettlementClientRow => ({
  position: index + 1,
  id: text(row.user_id),
  username: text(row.username),
  booked: amountOf(row.user_booked),
  brokerage: amountOf(row.user_brokerage),
  interest: amountOf(row.user_interest),
  brokerBrokerage: amountOf(row.broker_brokerage),
  directBrokerage: amountOf(row.direct_brokerage_sharing),
  returned: amountOf(row.direct_brokerage_sharing || row.broker_brokerage),
  sharing: uplineShare(row),
  percent: amountOf(row.bb_sharing),
  segments: {
    MCX: readSegment(row.mcx_brokerage, row.mcx_return || row.mcx_sharing),
    NSE: readSegment(row.nse_brokerage, row.nse_return || row.nse_sharing),
    OPTIONS: readSegment(row.options_brokerage || row.opt_brokerage, row.options_return || row.opt_return),
  },
});

export const readSettlement = (answer: AnswerOf<"load_settlement">): WeeklySettlement => ({
  username: text(answer.username),
  booked: amountOf(answer.booked),
  m2m: amountOf(answer.m2m),
  commission: amountOf(answer.commission),
  profitLoss: amountOf(answer.profit_loss),
  weeklyInterest: amountOf(answer.weekly_interest),
  hasInterest: Boolean(answer.weekly_interest),
  totalInterest: amountOf(answer.totalInterest),
  netAmount: amountOf(answer.netAmount),
  netProfitLoss: amountOf(answer.netProfitLoss),
  sharing: amountOf(answer.sharing),
  groups: {
    god: readGroup(answer, "god", answer.god_sharing_p),
    admin: readGroup(answer, "admin", answer.admin_sharing_p),
    super: readGroup(answer, "super"),
    master: readGroup(answer, "master"),
  },
  clients: records(answer.user_details).map(readClient),
  sharingBrokers: {
    brokers: readSharingBrokers(answer.sharing_brokers),
    percent: amountOf(answer.sharing_brokers_percent),
    amount: amountOf(answer.sharing_brokers_amount),
  },
});

export const clientTotal = ({ booked, brokerage, interest }: SettlementClientRow): number =>
  booked + brokerage + interest;

/** A client's result with the commission that is returned to the broker. */
export const grossOf = ({ booked, returned }: SettlementClientRow): number => booked + returned;

/** What a broker settles with the master for a client. */
export const netOfRow = (client: SettlementClientRow): number => grossOf(client) + client.sharing;

/** What an upline account settles with its parent. */
export const netWithParent = ({ booked, sharing }: WeeklySettlement): number => roundTo(booked + sharing);

/** What a client settles. The commission is already part of `booked`. */
export const netOfClient = ({ booked, weeklyInterest }: WeeklySettlement): number =>
  roundTo(booked - weeklyInterest);
