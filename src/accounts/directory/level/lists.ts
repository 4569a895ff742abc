import type { LevelKey } from "@/core/accounts/levels";
import { UserRole } from "@/core/roles";

/** What differs between the five account lists, beyond the level's own word and uplines. */
export interface ListDescriptor {
  /** The viewer who sees their own limits here. */
  limitsRole: UserRole;
  /** The noun in the failure texts. */
  plural: "users" | "brokers";
  emptyText: string;
  nameTitle: string;
  rowHint?: string;
  /** The labels of the two results on the detailed card. Lists without them have the compact card. */
  resultLabels?: readonly [gross: string, net: string];
}

const USERS = { plural: "users", emptyText: "No Users Found" } as const;
const WEEKLY = ["Weekly P/L", "Lifetime P/L"] as const;

export const LISTS: Readonly<Record<LevelKey, ListDescriptor>> = {
  admin: {
    ...USERS,
    limitsRole: UserRole.owner,
    nameTitle: "User",
    resultLabels: ["Profit / Loss", "Net P/L"],
  },
  super: {
    ...USERS,
    limitsRole: UserRole.admin,
    nameTitle: "Super",
    rowHint: "Double Click to copy message",
    resultLabels: WEEKLY,
  },
  master: {
    ...USERS,
    limitsRole: UserRole.super,
    nameTitle: "Master",
    resultLabels: WEEKLY,
  },
  broker: {
    plural: "brokers",
    emptyText: "No Brokers Found",
    limitsRole: UserRole.master,
    nameTitle: "Broker",
  },
  user: { ...USERS, limitsRole: UserRole.master, nameTitle: "User" },
};

export type StatusTab = "all" | "active" | "suspended";
