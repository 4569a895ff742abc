/** The role number of an account. */
export const UserRole = {
  owner: 0,
  admin: 1,
  super: 2,
  master: 3,
  client: 4,
  broker: 5,
  sharingBroker: 6,
} as const;
export type UserRole = (typeof UserRole)[keyof typeof UserRole];

interface RoleRow {
  role: UserRole;
  /** "God" is the top owner's word in titles; the places that say "Member" or "Owner" keep their own. */
  label: string;
  /** The word that names the role in request flags and in trade notices. */
  word: string;
  /** The field of a change notice that holds an account id of this role. */
  noticeField?: string;
}

const ROLES: readonly RoleRow[] = [
  { role: UserRole.owner, label: "God", word: "god" },
  { role: UserRole.admin, label: "Admin", word: "admin", noticeField: "admin" },
  { role: UserRole.super, label: "Super", word: "super", noticeField: "super" },
  { role: UserRole.master, label: "Master", word: "master", noticeField: "master" },
  { role: UserRole.client, label: "User", word: "user", noticeField: "id" },
  { role: UserRole.broker, label: "Broker", word: "broker", noticeField: "broker" },
  { role: UserRole.sharingBroker, label: "SubBroker", word: "subbroker", noticeField: "sub_broker" },
];

export const roleRow = (role: number | undefined): RoleRow | undefined =>
  ROLES.find((row) => row.role === role);

/** Whom screens and menus are for. A sharing broker belongs to none of these: he has one screen of his own. */
export const OWNER = [UserRole.owner] as const;
const ABOVE_SUPER = [...OWNER, UserRole.admin] as const;
const ABOVE_MASTER = [...ABOVE_SUPER, UserRole.super] as const;
export const ABOVE_BROKER = [...ABOVE_MASTER, UserRole.master] as const;
/** Everybody who has accounts below him. */
export const STAFF = [...ABOVE_BROKER, UserRole.broker] as const;
export const BELOW_OWNER = [UserRole.admin, UserRole.super, UserRole.master, UserRole.broker] as const;
export const CLIENT = [UserRole.client] as const;
export const EVERYBODY = [...STAFF, ...CLIENT] as const;

/** Each level has the same screens, for those who have accounts of that level below them. */
export const LEVELS = {
  Admin: OWNER,
  Super: ABOVE_SUPER,
  Master: ABOVE_MASTER,
  Broker: ABOVE_BROKER,
  User: STAFF,
} as const;

export const isStaff = (role: number | undefined): boolean => STAFF.some((one) => one === role);
