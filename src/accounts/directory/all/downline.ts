/*
 * Turns the answer of `load_users` into accounts with a total for each level, and words the age of
 * an account.
 */
import type { LevelKey } from "@/core/accounts/levels";
import type { AnswerOf } from "@/core/api/contract";
import { exchangeNow } from "@/core/format/dates";
import { num } from "@/core/read";
import { readAccounts, type SwitchedAccounts } from "../switches";

export interface Downline extends SwitchedAccounts {
  /** The backend's count of each level. */
  totals: Readonly<Record<LevelKey, number>>;
}

export const readDownline = (answer: AnswerOf<"load_users">): Downline => ({
  ...readAccounts(answer),
  totals: {
    admin: num(answer.total_admin),
    super: num(answer.total_super),
    master: num(answer.total_master),
    broker: num(answer.total_broker),
    user: num(answer.total_user),
  },
});

/** "5 min ago", "3 hr ago", "12 day ago"; "-" without a time. */
export function creationAge(createdAt: number | undefined, now = exchangeNow().getTime()): string {
  if (createdAt === undefined) return "-";
  // A creation time ahead of `now` counts as 0 minutes, so the age is never negative.
  const minutes = Math.max(Math.floor((now - createdAt) / 60_000), 0);
  if (minutes < 60) return `${minutes} min ago`;
  const hours = Math.floor(minutes / 60);
  // Each step rounds down: 1,500 minutes are 25 hours, which read "1 day ago".
  return hours < 24 ? `${hours} hr ago` : `${Math.floor(hours / 24)} day ago`;
}
