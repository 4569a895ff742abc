/*
 * Holds the starting values of the form for a new bank account, its checks and the owner ids sent
 * with it. Errors come back under the keys of the fields, so a field can find its own message. The
 * owner ids come from the session and the chosen parents, not from the form.
 */
import type { ParentIds } from "@/core/accounts/useParentCascade";
import type { RequestOf } from "@/core/api/contract";
import { UserRole } from "@/core/roles";
import type { Session } from "@/core/session/session";
import { type AccountType, accountNumberError, ifscError, requiredError } from "../bank-details";

export interface BankForm {
  accountName: string;
  accountNumber: string;
  ifscCode: string;
  accountType: AccountType;
  bankName: string;
  upiId: string;
  qrName: string;
  tpassword: string;
}

export type BankFormErrors = Partial<Record<keyof BankForm, string>>;

export const EMPTY_BANK_FORM: BankForm = {
  accountName: "",
  accountNumber: "",
  ifscCode: "",
  accountType: "Savings",
  bankName: "",
  upiId: "",
  qrName: "",
  tpassword: "",
};

/**
 * Format checks run only after the required check has passed, so an empty field gets one message.
 * The five keys exist even for a valid form: test the values, not the number of keys.
 */
export const checkBankForm = (form: BankForm): BankFormErrors => ({
  accountName: requiredError(form.accountName, "Account name is required"),
  accountNumber:
    requiredError(form.accountNumber, "Account number is required") ?? accountNumberError(form.accountNumber),
  ifscCode: requiredError(form.ifscCode, "IFSC code is required") ?? ifscError(form.ifscCode),
  bankName: requiredError(form.bankName, "Bank name is required"),
  tpassword: requiredError(form.tpassword, "Transaction password is required"),
});

/** The viewer's own id at its level, the chosen ids below it and null above it. A bank always belongs to a master. */
export function ownerFields(
  { id, role }: Pick<Session, "id" | "role">,
  parents: ParentIds,
): RequestOf<"create_bank_account"> {
  // A viewer at the super level with id 7 who has chosen only master 9 sends admin null, super 7,
  // and 9 as both master and user. `||` also turns an empty id into null.
  const idAt = (key: "admin" | "super" | "master") => (role === UserRole[key] ? id : parents[key] || null);
  return {
    user_id: idAt("master"),
    admin_id: idAt("admin"),
    super_id: idAt("super"),
    master_id: idAt("master"),
  };
}
