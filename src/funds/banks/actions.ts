/*
 * Creates a bank account and switches an existing one. Both functions check for a role above
 * broker before anything else. Creation merges the form with the owner ids into one request, while
 * switching loads the list afresh and compares it with what the viewer saw before it sends.
 */
import type { ParentIds } from "@/core/accounts/useParentCascade";
import { requireStill } from "@/core/api/own-changes";
import { request, requireRole } from "@/core/api/request";
import { ABOVE_BROKER } from "@/core/roles";
import { getSession } from "@/core/session/session";
import { ifscOf } from "../bank-details";
import { type BankForm, ownerFields } from "./bank-form";
import { type PaymentBank, readBanks } from "./payment-bank";

export async function createBankAccount(form: BankForm, parents: ParentIds) {
  requireRole(ABOVE_BROKER);
  return request("create_bank_account", {
    ...ownerFields(getSession(), parents),
    accountName: form.accountName,
    accountNumber: form.accountNumber,
    ifscCode: ifscOf(form.ifscCode),
    accountType: form.accountType,
    bankName: form.bankName,
    upiId: form.upiId,
    qrName: form.qrName,
    tpassword: form.tpassword,
  });
}

/**
 * The request names no target state: the backend switches to the other one. So a bank that somebody else has switched
 * meanwhile is left alone.
 */
export async function toggleBankStatus({ id, receivedId, status }: PaymentBank, tpassword: string) {
  requireRole(ABOVE_BROKER);
  const { banks } = readBanks(await request("load_bank_account"));
  // A bank missing from the fresh list leaves `now` undefined, which equals no status, so a
  // removed account fails the check just like a changed one.
  const now = banks.find((bank) => bank.id === id);
  requireStill(now?.status === status, "Somebody else has already changed this bank account.");
  return request("update_bank_account", { bank_id: receivedId, tpassword });
}
