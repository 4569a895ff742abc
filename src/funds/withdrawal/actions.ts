/*
 * Sends a new withdrawal request, translating the form's payout into the field names of the
 * backend.
 */
import type { RequestOf } from "@/core/api/contract";
import { request, requireRole } from "@/core/api/request";
import { readDecimal } from "@/core/format/decimal";
import { ABOVE_BROKER, CLIENT } from "@/core/roles";
import { ifscOf } from "../bank-details";
import type { Payout } from "./payout";

export async function addWithdrawal(payout: Payout) {
  requireRole([...ABOVE_BROKER, ...CLIENT]);
  // Only the details of the chosen method are sent, so bank fields filled in before a switch to
  // UPI stay out of the request.
  const details: RequestOf<"add_withdrawal"> =
    payout.method === "upi"
      ? { upi: payout.upi }
      : {
          acc_name: payout.holder,
          acc_number: payout.accountNumber,
          ifsc: ifscOf(payout.ifsc),
          bank_name: payout.bankName,
          account_type: payout.accountType,
        };
  return request("add_withdrawal", {
    amount: readDecimal(payout.amount),
    withdrawal_type: payout.method,
    ...details,
  });
}
