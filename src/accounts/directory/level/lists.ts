import type { LevelKey } from "@/core/accounts/levels";
import type { NewAccountNotice } from "@/core/channel/events";
import { UserRole } from "@/core/roles";

/** What differs between the five account lists, beyond the level's own word and uplines. */
export interface ListDescriptor {
  /** The fields of an `add_user` notice that reload the list when they name the viewer. */
  noticeFields: readonly (keyof NewAccountNotice)[];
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
    noticeFields: ["admin_id"],
    limitsRole: UserRole.owner,
    nameTitle: "User",
    resultLabels: ["Profit / Loss", "Net P/L"],
  },
  super: {
    ...USERS,
    noticeFields: ["super_id"],
    limitsRole: UserRole.admin,
    nameTitle: "Super",
    rowHint: "Double Click to copy message",
    resultLabels: WEEKLY,
  },
  master: {
    ...USERS,
    noticeFields: ["master_id"],
    limitsRole: UserRole.super,
    nameTitle: "Master",
    resultLabels: WEEKLY,
  },
  broker: {
    plural: "brokers",
    emptyText: "No Brokers Found",
    noticeFields: ["broker_id"],
    limitsRole: UserRole.master,
    nameTitle: "Broker",
  },
  user: { ...USERS, noticeFields: ["user_id", "parent_id"], limitsRole: UserRole.master, nameTitle: "User" },
};

export type StatusTab = "all" | "active" | "suspended";
