export type AccountType = "Savings" | "Current";

export const ACCOUNT_TYPES = (["Savings", "Current"] as const).map((type) => ({ value: type, label: type }));

export const IFSC_LENGTH = 11;

export const digitsOnly = (typed: string): string => typed.replace(/\D/g, "");

/** The message for an empty or blank field. */
export const requiredError = (typed: string, message: string): string | undefined =>
  typed.trim() ? undefined : message;

export const accountNumberError = ({ length }: string): string | undefined =>
  length < 9 || length > 18 ? "Account number should be 9-18 digits" : undefined;

export const ifscError = ({ length }: string): string | undefined =>
  length === IFSC_LENGTH ? undefined : "IFSC code should be 11 characters";
