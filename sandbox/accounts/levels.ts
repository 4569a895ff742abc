import type { Role } from "./account.ts";

/** The levels below the top owner, by the words that the protocol has for them. */
export const levels = { admin: 1, super: 2, master: 3, broker: 5, user: 4 } as const satisfies Record<
  string,
  Role
>;

export type Level = keyof typeof levels;

export const levelNames = Object.keys(levels) as Level[];

/** Levels that have people below them, from the top; an account names those above it as `admin_id` and so on. */
export const uplineLevels = ["admin", "super", "master", "broker"] as const;

export const uplineLevelOf = (role: Role) => uplineLevels.find((level) => levels[level] === role);
