import type { ShareholderFields } from "@/core/api/records";
import { formatAmount, roundTo, sumOf } from "@/core/format/numbers";
import { type List, num, records, text } from "@/core/read";

/** A login that receives a percentage of the result under its owner, paid out of the owner's own share. */
export interface SharingBroker {
  id: number;
  name: string;
  username: string;
  percent: number;
  /** For the period of the response. Positive when the sharing broker receives, negative when it pays. */
  amount: number;
  /** The day of the last login; only the owner's list carries it. */
  lastLogin: string;
}

export const readSharingBrokers = (list: List<ShareholderFields> | undefined): SharingBroker[] =>
  records(list).map((row) => ({
    id: num(row.id),
    name: text(row.name),
    username: text(row.username),
    percent: num(row.percent),
    amount: num(row.amount),
    lastLogin: text(row.last_login_date).slice(0, 10),
  }));

export const shortName = ({ name }: SharingBroker): string => name.split(" ")[0] ?? "";

/** A sharing broker's amount from the side of the account that pays it. Halves round up: -2.5 gives "+2". */
export const paidAmount = (amount: number): string =>
  formatAmount(Math.round(amount), { decimals: 0, sign: "plusFromZero", reversed: true });

export const totalPercent = (brokers: readonly SharingBroker[]): number =>
  roundTo(sumOf(brokers, ({ percent }) => percent));
