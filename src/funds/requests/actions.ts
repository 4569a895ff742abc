/*
 * Sends staff decisions on deposits and withdrawals, and a client's own cancellation, to the
 * backend. Each function calls `requireRole` before `request`, with the roles for that operation,
 * and returns the result of `request` to its caller.
 */
import type { RequestOf } from "@/core/api/contract";
import { request, requireRole } from "@/core/api/request";
import { ABOVE_BROKER, CLIENT, UserRole } from "@/core/roles";
import type { FundRequest } from "./fund-request";

export type Verdict = "approve" | "reject";

/**
 * These match the order `readStatus` reads back: approve sends 1, which is "success" there, and
 * reject sends 2, "rejected".
 */
const STATUS_CODE = { approve: 1, reject: 2 };

export const DEPOSIT_DECIDERS = [UserRole.admin, UserRole.super, UserRole.master];

export async function decideDeposit({ id, client }: FundRequest, verdict: Verdict, tpassword: string) {
  requireRole(DEPOSIT_DECIDERS);
  return request("update_deposit_status", {
    payment_id: id,
    user_id: client.receivedId,
    tpassword,
    status: STATUS_CODE[verdict],
  });
}

/**
 * Leaves out the password, because a decision adds it and a cancellation sends these fields as
 * they are.
 */
const withdrawalFields = (
  { id, client }: FundRequest,
  verdict: Verdict,
): RequestOf<"update_withdrawal_status"> => ({
  withdrawal_id: id,
  user_id: client.receivedId,
  status: STATUS_CODE[verdict],
});

export async function decideWithdrawal(withdrawal: FundRequest, verdict: Verdict, tpassword: string) {
  requireRole(ABOVE_BROKER);
  return request("update_withdrawal_status", { ...withdrawalFields(withdrawal, verdict), tpassword });
}

/** A client rejects their own request, without a password. */
export async function cancelWithdrawal(withdrawal: FundRequest) {
  requireRole(CLIENT);
  return request("update_withdrawal_status", withdrawalFields(withdrawal, "reject"));
}
