import { type HierarchyChain, type ReceivedAccount, readAccountId } from "@/core/accounts/chain";
import type { AnswerOf } from "@/core/api/contract";
import type { FundFields } from "@/core/api/records";
import { formatTime, readTime } from "@/core/format/dates";
import { num, optionalId, type ReceivedId, readReceivedId, records, text } from "@/core/read";
import { readText, readUplines } from "../uplines/uplines";

export type PaymentStatus = "pending" | "success" | "rejected" | "unknown";

export const PAYMENT_STATUS = {
  pending: { label: "Pending", tone: "warning" },
  success: { label: "Success", tone: "buy" },
  rejected: { label: "Rejected", tone: "sell" },
  unknown: { label: "Unknown", tone: "neutral" },
} as const;

/** In the order of the backend's numbers. It may send the word in capitals instead. */
const STATUSES = ["pending", "success", "rejected"] as const;

const readStatus = (status: unknown): PaymentStatus =>
  STATUSES.find((word, code) => num(status, -1) === code || status === word.toUpperCase()) ?? "unknown";

/** What deposit and withdrawal requests have in common. */
export interface FundRequest {
  /** Identifies the row in its list. */
  key: string;
  /** The id that prompts show and decisions send. */
  id: ReceivedId;
  client: ReceivedAccount;
  chain: HierarchyChain;
  amount: number;
  status: PaymentStatus;
  remark: string;
  bank: string;
  accountNumber: string;
  upiId: string;
  createdAt: number | undefined;
  approvedAt: number | undefined;
  rejectedAt: number | undefined;
}

export interface DepositRequest extends FundRequest {
  paymentId: string;
  utr: string;
  /** Base64 text or a data URL of several megabytes; empty without a picture. */
  receipt: string;
}

export interface WithdrawalRequest extends FundRequest {
  accountName: string;
  ifsc: string;
  isBankPayout: boolean;
  /** The search looks at `withdrawal_id` and `upi_id` only, not at the fields that stand in for them. */
  searchable: readonly string[];
}

export interface RequestBook<Row extends FundRequest> {
  rows: Row[];
  /** The approved total, as the backend calculates it. */
  total: number;
}

const readRequest = (row: FundFields, index: number): FundRequest => ({
  key: text(row.id) || text(row.withdrawal_id) || `row-${index}`,
  id: readReceivedId(row.id),
  client: {
    id: readAccountId(row.user_id),
    receivedId: readReceivedId(row.user_id),
    username: readText(row.username),
    name: "",
  },
  chain: readUplines(row),
  amount: num(row.amount),
  status: readStatus(row.status),
  remark: text(row.msg),
  bank: readText(row.bank),
  accountNumber: readText(row.account_number),
  upiId: readText(row.upi_id),
  createdAt: readTime(row.date_created),
  approvedAt: readTime(row.success_date),
  rejectedAt: readTime(row.reject_date),
});

export const readDeposits = (answer: AnswerOf<"load_deposit">): RequestBook<DepositRequest> => ({
  total: num(answer.netdeposit),
  rows: records(answer.deposit).map((row, index) => ({
    ...readRequest(row, index),
    paymentId: text(row.payment_id),
    utr: readText(row.utr),
    receipt: text(row.base64),
  })),
});

export const readWithdrawals = (answer: AnswerOf<"load_withdrawal">): RequestBook<WithdrawalRequest> => ({
  total: num(answer.netwithdrawal),
  rows: records(answer.withdrawal).map((row, index) => {
    const request = readRequest(row, index);
    const accountName = readText(row.account_name);
    return {
      ...request,
      id: optionalId(row.withdrawal_id) ?? request.id,
      upiId: request.upiId || text(row.upi),
      accountName,
      ifsc: text(row.account_ifsc) || text(row.ifsc),
      isBankPayout: Boolean(request.accountNumber || accountName),
      searchable: [text(row.withdrawal_id), request.upiId],
    };
  }),
});

export const requestTime = (time: number | undefined, missing = "—"): string =>
  formatTime(time, "DD MMM YYYY • hh:mm A") || missing;

/** A request is decided or cancelled once. */
export const lockOf = (noun: "deposit" | "withdrawal", { key }: FundRequest): string => `${noun}:${key}`;

export const requesterName = ({ client }: FundRequest): string => client.username || `User #${client.id}`;
