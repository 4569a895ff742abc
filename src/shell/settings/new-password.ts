import type { TextRule } from "@/core/ui/fields/RuleList";

export const PASSWORD_RULES: readonly TextRule[] = [
  ["At least 8 characters long", /.{8}/],
  ["Contains a number or symbol", /[0-9!@#$%^&*(),.?":{}|<>]/],
  ["Contains an uppercase letter", /[A-Z]/],
];

/** How many of the rules a password meets. */
export const strengthOf = (password: string): number =>
  PASSWORD_RULES.filter(([, pattern]) => pattern.test(password)).length;

export interface PasswordForm {
  oldPassword: string;
  newPassword: string;
  confirmPassword: string;
}

/** The form's validation error; empty when it is valid. */
export function validationError({ oldPassword, newPassword, confirmPassword }: PasswordForm): string {
  if (!oldPassword || !newPassword || !confirmPassword) return "All fields must be filled.";
  if (strengthOf(newPassword) < PASSWORD_RULES.length)
    return "New password does not meet system security criteria.";
  return newPassword === confirmPassword ? "" : "New passwords do not match.";
}
