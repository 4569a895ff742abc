/** Readers for form fields that refuse invalid input. */
import type { BankFields } from "../../src/core/api/records.ts";
import { type Fields, text } from "../../src/core/read.ts";
import { Refused } from "./answers.ts";

export function requiredText<Row extends object>(record: Row, name: keyof Row, missing: string): string {
  const typed = text(record[name]).trim();
  if (!typed) throw new Refused(missing);
  return typed;
}

export function newPassword(record: Fields<"password">): string {
  const password = text(record.password);
  if (password.length < 6) throw new Refused("The password must have at least 6 characters.");
  return password;
}

/** The last ten digits, so that an Indian number matches with or without its prefix. */
export function mobileNumber(record: Fields<"mobile">, fewest = 10): string {
  const digits = text(record.mobile).replace(/\D/g, "");
  if (digits.length < fewest) throw new Refused("Please enter a valid mobile number.");
  return digits.slice(-10);
}

/** Throws the first message whose condition holds. */
export function refuseIf(...reasons: [condition: boolean, message: string][]): void {
  const reason = reasons.find(([condition]) => condition);
  if (reason) throw new Refused(reason[1]);
}

export function bankAccount(number: unknown, ifsc: unknown) {
  if (!/^\d{9,18}$/.test(text(number))) throw new Refused("An account number has 9 to 18 digits.");
  if (text(ifsc).length !== 11) throw new Refused("An IFSC code has 11 characters.");
  return { account_number: text(number), account_ifsc: text(ifsc) } satisfies BankFields;
}
