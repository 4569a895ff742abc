import type { Role } from "./account.ts";

/** The role number of each level below the owner, by its name in the protocol. */
export const levels = { admin: 1, super: 2, master: 3, broker: 5, user: 4 } as const satisfies Record<
  string,
  Role
>;

export type Level = keyof typeof levels;

export const levelNames = Object.keys(levels) as Level[];

/** Levels that have a downline, from the top. An account refers to its uplines as `admin_id` and so on. */
export const uplineLevels = ["admin", "super", "master", "broker"] as const;

export const uplineLevelOf = (role: Role) => uplineLevels.find((level) => levels[level] === role);
