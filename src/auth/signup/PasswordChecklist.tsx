import { RuleList, type TextRule } from "@/core/ui/fields/RuleList";

/** Hints for a good password; only the first is required. */
const REQUIREMENTS: readonly TextRule[] = [
  ["At least 6 characters", /.{6}/],
  ["Number or symbol", /[0-9!@#$%^&*(),.?":{}|<>]/],
  ["Uppercase letter", /[A-Z]/],
];

export const PasswordChecklist = ({ password }: { password: string }) =>
  password && <RuleList rules={REQUIREMENTS} typed={password} className="lg:col-span-2" />;
