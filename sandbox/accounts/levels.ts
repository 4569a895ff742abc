import { UserRole } from "../../src/core/roles.ts";

/** The role number of each level below the owner, by its name in the protocol. */
export const levels = {
  admin: UserRole.admin,
  super: UserRole.super,
  master: UserRole.master,
  broker: UserRole.broker,
  user: UserRole.client,
};

export type Level = keyof typeof levels;

export const levelNames = Object.keys(levels) as Level[];

/** Levels that have a downline, from the top. An account refers to its uplines as `admin_id` and so on. */
export const uplineLevels = ["admin", "super", "master", "broker"] as const;

export const uplineLevelOf = (role: UserRole) => uplineLevels.find((level) => levels[level] === role);

export const ADMIN_TO_MASTER = [UserRole.admin, UserRole.super, UserRole.master] as const;

export const hasRole = ({ type }: { type: UserRole }, roles: readonly UserRole[]): boolean =>
  roles.includes(type);
