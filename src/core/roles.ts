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

/** The audiences of screens and menus. The sharing broker is in none of them: that role has a single screen. */
export const OWNER = [UserRole.owner] as const;
export const ABOVE_SUPER = [...OWNER, UserRole.admin] as const;
export const ABOVE_MASTER = [...ABOVE_SUPER, UserRole.super] as const;
export const ABOVE_BROKER = [...ABOVE_MASTER, UserRole.master] as const;
/** Every role that has accounts below it. */
export const STAFF = [...ABOVE_BROKER, UserRole.broker] as const;
export const BELOW_OWNER = [UserRole.admin, UserRole.super, UserRole.master, UserRole.broker] as const;
export const CLIENT = [UserRole.client] as const;
export const EVERYBODY = [...STAFF, ...CLIENT] as const;

export const isOneOf = (role: number | undefined, roles: readonly number[]): boolean =>
  role !== undefined && roles.includes(role);

export const isStaff = (role: number | undefined): boolean => isOneOf(role, STAFF);
