import { Refused } from "./answers.ts";
import type { Fields } from "./types.ts";

/** A text member of a request; numbers count as their digits, everything else as empty. */
export function text(record: Fields, name: string): string {
  const value = record[name];
  return typeof value === "string" || typeof value === "number" ? String(value) : "";
}

export function requiredText(record: Fields, name: string, missing: string): string {
  const value = text(record, name).trim();
  if (!value) throw new Refused(missing);
  return value;
}

export function newPassword(record: Fields, name = "password"): string {
  const password = text(record, name);
  if (password.length < 6) throw new Refused("The password must have at least 6 characters.");
  return password;
}

/** The last ten digits, which is how an Indian number is told apart whatever prefix was typed. */
export function mobileNumber(record: Fields, fewest = 10): string {
  const digits = text(record, "mobile").replace(/\D/g, "");
  if (digits.length < fewest) throw new Refused("Please enter a valid mobile number.");
  return digits.slice(-10);
}
