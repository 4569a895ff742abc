import { ABOVE_BROKER, ABOVE_MASTER, ABOVE_SUPER, isOneOf, OWNER, STAFF, UserRole } from "../roles";

/** Also the flag that names the level in a request (`{ master: "1" }`) and the name of its trade notice. */
export type LevelKey = "admin" | "super" | "master" | "broker" | "user";
/** The levels that have accounts below them. */
export type UplineKey = Exclude<LevelKey, "user">;

/** A level of the account tree below the owner. Lists, forms, bills and positions have one screen per level. */
export interface Level {
  key: LevelKey;
  role: UserRole;
  /** In titles, column heads and routes: "Master", "/MasterList". */
  word: "Admin" | "Super" | "Master" | "Broker" | "User";
  /** Where a position, order, trade or account names its account of this level. */
  idField: `${LevelKey}_id`;
  nameField: "username" | `${UplineKey}_username`;
  /** Where a `reload` notice names its account of this level. */
  noticeField: "id" | UplineKey;
  /** The roles above it: those who have accounts of this level below them. */
  viewers: readonly UserRole[];
}

export const LEVEL: Readonly<Record<LevelKey, Level>> = {
  admin: {
    key: "admin",
    role: UserRole.admin,
    word: "Admin",
    idField: "admin_id",
    nameField: "admin_username",
    noticeField: "admin",
    viewers: OWNER,
  },
  super: {
    key: "super",
    role: UserRole.super,
    word: "Super",
    idField: "super_id",
    nameField: "super_username",
    noticeField: "super",
    viewers: ABOVE_SUPER,
  },
  master: {
    key: "master",
    role: UserRole.master,
    word: "Master",
    idField: "master_id",
    nameField: "master_username",
    noticeField: "master",
    viewers: ABOVE_MASTER,
  },
  broker: {
    key: "broker",
    role: UserRole.broker,
    word: "Broker",
    idField: "broker_id",
    nameField: "broker_username",
    noticeField: "broker",
    viewers: ABOVE_BROKER,
  },
  user: {
    key: "user",
    role: UserRole.client,
    word: "User",
    idField: "user_id",
    nameField: "username",
    noticeField: "id",
    viewers: STAFF,
  },
};

/** From the top down. */
export const LEVELS: readonly Level[] = Object.values(LEVEL);

/** The levels that have accounts below them, from the top down. */
export const UPLINE_KEYS = ["admin", "super", "master", "broker"] as const;

/** The owner and the sharing broker belong to no level. */
export const levelOf = (role: number | undefined): Level | undefined =>
  LEVELS.find((level) => level.role === role);

export const levelsAbove = (level: Level): Level[] => LEVELS.slice(0, LEVELS.indexOf(level));

/** The levels under a role, from the top down: all five for the owner, none for a client. */
export const levelsBelow = (role: number | undefined): Level[] =>
  LEVELS.filter(({ viewers }) => isOneOf(role, viewers));

/** A role's name in titles. Screens that call the owner "Member" or "Owner" say so themselves. */
export function roleLabel(role: number | undefined): string | undefined {
  if (role === UserRole.owner) return "God";
  return role === UserRole.sharingBroker ? "SubBroker" : levelOf(role)?.word;
}

/** A role that only the books and the logs give a name. */
const SUB_SHARING_BROKER = 7;

/** A role's name in the books and the logs, which have their own word for the owner and for unknown roles. */
export function accountRoleLabel(role: number | undefined, fallback: string): string {
  if (role === SUB_SHARING_BROKER) return "SsubBroker";
  return (role !== UserRole.owner && roleLabel(role)) || fallback;
}
