/*
 * Defines what a new password must satisfy and checks the whole form before it is sent. strengthOf
 * counts the matching rules and passwordProblem demands all of them, so a rule added to the list
 * is enforced without further changes.
 */
import type { Problem } from "@/core/api/submit";
import type { TextRule } from "@/core/ui/fields/RuleList";

/**
 * The patterns are unanchored, so /.{8}/ accepts eight or more characters.
 */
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

/** Why the form cannot be sent; undefined when it can. */
export function passwordProblem(form: PasswordForm): Problem<keyof PasswordForm> | undefined {
  const { newPassword, confirmPassword } = form;
  // The first empty field in this order is the one reported. A space counts as filled.
  const empty = (["oldPassword", "newPassword", "confirmPassword"] as const).find((name) => !form[name]);
  if (empty) return ["All fields must be filled.", empty];
  if (strengthOf(newPassword) < PASSWORD_RULES.length)
    return ["New password does not meet system security criteria.", "newPassword"];
  return newPassword === confirmPassword ? undefined : ["New passwords do not match.", "confirmPassword"];
}
