import { LEVEL } from "@/core/accounts/levels";
import type { Permission } from "@/core/accounts/permissions";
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

export interface PermissionGroup {
  title: string;
  /** The group's keys in order, each with its help text. */
  help: Partial<Record<Permission, string>>;
}

/** Two columns of groups. */
export const PERMISSION_GROUPS: Record<"left" | "right", readonly PermissionGroup[]> = {
  left: [
    {
      title: "Balance and settings",
      help: {
        edit_balance: "Add / remove balance and ledger entries",
        exchange_status: "Turn exchanges on or off",
        edit_limit: "Turn LIMIT on or off",
        edit_mid_limit: "Turn MID LIMIT on or off",
        edit_brokerage: "Change commission / brokerage",
        edit_margin: "Change margin and hold margin",
        edit_symbol_qty: "Change or reset symbol qty",
        trade_status: "Turn a user's TRADE on or off",
      },
    },
    {
      title: "Rules and alerts",
      help: { create_rules: "Add or delete rules", global_alert: "Send and switch off global alerts" },
    },
  ],
  right: [
    {
      title: "Trades and positions",
      help: {
        sq_off: "Square off one position",
        sq_off_all: "Square off all positions",
        mtrade: "Place a manual trade for a user",
        delete_trade: "Delete trades",
        delete_standing: "Delete standing positions",
        delete_pending: "Delete pending orders",
      },
    },
    {
      title: "Create accounts",
      help: {
        create_super: "Make new super accounts",
        create_master: "Make new master accounts",
        create_broker: "Make new broker accounts",
        create_user: "Make new user accounts",
      },
    },
  ],
};
