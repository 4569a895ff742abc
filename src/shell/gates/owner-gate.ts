import { windowStore } from "@/core/platform/storage";
import { getSession, onSessionEnd } from "@/core/session/session";
import type { TextRule } from "@/core/ui/fields/RuleList";

export const TRANSACTION_PASSWORD_RULES: readonly TextRule[] = [
  ["At least 8 characters", /.{8}/],
  ["A letter", /[A-Za-z]/],
  ["A number", /[0-9]/],
  ["A symbol, for example @ # $ !", /[^A-Za-z0-9]/],
];

export interface NewPassword {
  login: string;
  password: string;
  again: string;
}

/** The validation error of a new transaction password; empty when it is valid. */
export function validationError({ login, password, again }: NewPassword): string {
  if (!login) return "Enter your login password.";
  const broken = TRANSACTION_PASSWORD_RULES.find(([, pattern]) => !pattern.test(password));
  if (broken) return `New transaction password: ${broken[0].toLowerCase()} is missing.`;
  return password === again ? "" : "The two new transaction passwords are not the same.";
}

const MARK_PREFIX = "tp_ok_";

/** The mark that this login has passed the gate in this window. */
function passedMark(): string {
  const { id, token } = getSession();
  return `${MARK_PREFIX}${id}_${token.slice(-12)}`;
}

export const hasPassed = (): boolean => windowStore.get(passedMark()) === "1";
export const rememberPassed = (): boolean => windowStore.set(passedMark(), "1");

// The key holds a part of the session token.
onSessionEnd(() => {
  for (const key of windowStore.keys()) if (key.startsWith(MARK_PREFIX)) windowStore.remove(key);
});

const time = new Intl.DateTimeFormat("en-IN", { hour: "numeric", minute: "2-digit", second: "2-digit" });

/** The lock-out message after wrong tries; empty when not locked out. */
export function lockOutText(until: unknown): string {
  const moment = typeof until === "number" ? until : Date.parse(String(until));
  return Number.isNaN(moment) ? "" : `Too many wrong tries. Try again after ${time.format(moment)}.`;
}
