/*
 * Turns the backend's answer about bank accounts into the records that the rest of the funds code
 * works with. `readBanks` is the way in: it maps each row and, when there is one, the summary.
 * Every field passes through a reader, so screens need not deal with the raw names and types of
 * the backend.
 */
import type { HierarchyChain } from "@/core/accounts/chain";
import type { AnswerOf } from "@/core/api/contract";
import type { BankFields, BankSummaryFields } from "@/core/api/records";
import { flag, isRecord, num, type ReceivedId, readReceivedId, records, text } from "@/core/read";
import { CONNECTION_ERROR } from "../texts";
import { readUplines } from "../uplines/uplines";

export type BankStatus = "active" | "inactive" | "unknown";

/** A master's bank account that clients pay their deposits into. */
export interface PaymentBank {
  id: string;
  /**
   * The id kept for sending back in a request; `id` is the text form used for comparing banks and
   * as a key in lists.
   */
  receivedId: ReceivedId;
  bank: string;
  type: string;
  accountNumber: string;
  accountName: string;
  ifsc: string;
  upiId: string;
  qrName: string;
  /** The source of the stored QR picture; empty without a safe one. */
  qrPicture: string;
  status: BankStatus;
  chain: HierarchyChain;
  totalDeposit: number;
  totalWithdrawal: number;
}

export interface BankSummary {
  accounts: number;
  active: number;
  inactive: number;
  deposits: number;
  withdrawals: number;
  netBalance: number;
}

export const BANK_LOAD_TEXTS = { refused: "Failed to load bank accounts", network: CONNECTION_ERROR };

/**
 * The order matters: an active flag wins, then false or a zero means inactive, and the rest is
 * unknown. The fallback of -1 keeps a status that is no number from passing for 0 and so for
 * inactive.
 */
function readStatus(status: unknown): BankStatus {
  if (flag(status)) return "active";
  return status === false || num(status, -1) === 0 ? "inactive" : "unknown";
}

const readBank = (row: BankFields): PaymentBank => ({
  id: text(row.id),
  receivedId: readReceivedId(row.id),
  bank: text(row.bank),
  type: text(row.type),
  accountNumber: text(row.account_number),
  accountName: text(row.account_name),
  ifsc: text(row.account_ifsc),
  upiId: text(row.upi_id),
  qrName: text(row.qr_name),
  qrPicture: /^(https:|data:image\/)/i.test(text(row.qr_code)) ? text(row.qr_code) : "",
  status: readStatus(row.status),
  chain: readUplines(row),
  totalDeposit: num(row.total_deposit),
  totalWithdrawal: num(row.total_withdrawal),
});

const readSummary = (summary: BankSummaryFields): BankSummary => ({
  accounts: num(summary.total_bank_accounts),
  active: num(summary.active_accounts),
  inactive: num(summary.inactive_accounts),
  deposits: num(summary.total_deposits),
  withdrawals: num(summary.total_withdrawals),
  netBalance: num(summary.total_net_balance),
});

/**
 * A missing summary stays undefined, so a caller can tell it from one whose totals are zero.
 */
export const readBanks = ({ data, summary }: AnswerOf<"load_bank_account">) => ({
  banks: records(data).map(readBank),
  summary: isRecord(summary) ? readSummary(summary) : undefined,
});

/**
 * Spreading splits the name by code points, so a first character made of a surrogate pair stays
 * whole. An empty name gives "B".
 */
export const bankInitial = ({ bank }: PaymentBank): string => [...bank][0] ?? "B";
