import type { ParentIds } from "@/core/accounts/useParentCascade";
import { request, requireRole } from "@/core/api/request";
import { ABOVE_BROKER } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { type BankForm, ownerFields } from "./bank-form";

export async function createBankAccount(form: BankForm, parents: ParentIds) {
  requireRole(ABOVE_BROKER);
  return request("create_bank_account", {
    ...ownerFields(getSession(), parents),
    accountName: form.accountName,
    accountNumber: form.accountNumber,
    ifscCode: form.ifscCode,
    accountType: form.accountType,
    bankName: form.bankName,
    upiId: form.upiId,
    qrName: form.qrName,
    tpassword: form.tpassword,
  });
}

/** The request names no target state: the backend switches to the other one. */
export async function toggleBankStatus(bankId: string, tpassword: string) {
  requireRole(ABOVE_BROKER);
  return request("update_bank_account", { bank_id: bankId, tpassword });
}
