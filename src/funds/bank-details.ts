export type AccountType = "Savings" | "Current";

export const ACCOUNT_TYPES = (["Savings", "Current"] as const).map((type) => ({ value: type, label: type }));

export const digitsOnly = (typed: string): string => typed.replace(/\D/g, "");

/** The message for an empty or blank field. */
export const requiredError = (typed: string, message: string): string | undefined =>
  typed.trim() ? undefined : message;

export const accountNumberError = ({ length }: string): string | undefined =>
  length < 9 || length > 18 ? "Account number should be 9-18 digits" : undefined;

/** Its field keeps the code as typed: a phone's keyboard repeats letters that change while it composes them. */
export const ifscOf = (typed: string): string => typed.replace(/\s/g, "").toUpperCase();

export const ifscError = (typed: string): string | undefined =>
  ifscOf(typed).length === 11 ? undefined : "IFSC code should be 11 characters";

/** Shows a field's text as it will be sent. */
export const IN_CAPITALS = "[&_input:not(:placeholder-shown)]:uppercase";
