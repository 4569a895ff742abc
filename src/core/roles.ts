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

export interface RoleRow {
  role: UserRole;
  /** "God" is the top owner's word in titles; the places that say "Member" or "Owner" keep their own. */
  label: string;
  /** The word that names the role in request flags and in trade notices. */
  word: string;
  /** The field of a change notice that holds an account id of this role. */
  noticeField?: string;
}

export const ROLES: readonly RoleRow[] = [
  { role: 0, label: "God", word: "god" },
  { role: 1, label: "Admin", word: "admin", noticeField: "admin" },
  { role: 2, label: "Super", word: "super", noticeField: "super" },
  { role: 3, label: "Master", word: "master", noticeField: "master" },
  { role: 4, label: "User", word: "user", noticeField: "id" },
  { role: 5, label: "Broker", word: "broker", noticeField: "broker" },
  { role: 6, label: "SubBroker", word: "subbroker", noticeField: "sub_broker" },
];

export function roleRow(role: number | undefined): RoleRow | undefined {
  return ROLES.find((row) => row.role === role);
}

/** The roles that have accounts below them. */
export const isStaff = (role: number | undefined): boolean =>
  role !== undefined && [0, 1, 2, 3, 5].includes(role);

/** Whom screens and menus are for: a level and those above it, or one side of the house. */
export const OWNER = [0] as const;
export const TO_SUPER = [0, 1] as const;
export const TO_MASTER = [0, 1, 2] as const;
export const TO_BROKER = [0, 1, 2, 3] as const;
export const STAFF = [0, 1, 2, 3, 5] as const;
export const BELOW_OWNER = [1, 2, 3, 5] as const;
export const CLIENT = [4] as const;
export const EVERYBODY = [0, 1, 2, 3, 4, 5] as const;
