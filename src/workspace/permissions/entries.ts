import { LEVEL } from "@/core/accounts/levels";
import type { AnswerOf } from "@/core/api/contract";
import { flag, records, text } from "@/core/read";
import { BELOW_OWNER, type UserRole } from "@/core/roles";

export interface PermissionEntry {
  key: string;
  label: string;
  allowed: boolean;
  /** False when the viewer does not hold the permission. */
  canChange: boolean;
}

/** Undefined when the response has no list. */
export function readEntries({ target }: AnswerOf<"user_permissions_get">): PermissionEntry[] | undefined {
  const entries = records(target).map((row) => ({
    key: text(row.key),
    label: text(row.label),
    allowed: flag(row.allowed),
    canChange: flag(row.can_change),
  }));
  return Array.isArray(target) ? entries : undefined;
}

const CREATORS = new Map<string, readonly UserRole[]>(
  (["super", "master", "broker", "user"] as const).map((key) => [
    `create_${key}`,
    BELOW_OWNER.filter((role) => LEVEL[key].viewers.includes(role)),
  ]),
);

/** An account can only be allowed to create the levels below it. */
export const isListedFor = (type: number, { key }: PermissionEntry): boolean =>
  CREATORS.get(key)?.some((role) => role === type) ?? true;
