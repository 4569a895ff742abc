/*
 * Decides which audiences each role may address and puts a stored audience into words. An audience
 * is a string throughout, either "all" or role numbers with commas, and goes to the backend in
 * that form.
 */
import { levelOf } from "@/core/accounts/levels";
import { capitalise } from "@/core/format/text";
import { num } from "@/core/read";
import { UserRole } from "@/core/roles";

type Target = readonly [targetRoles: string, label: string];

const EVERYONE_BELOW = "Everyone under you";
const USERS: Target = ["4", "Users only"];
const BELOW_MASTER: Target[] = [["5", "Brokers only"], USERS];
/**
 * Each list puts its own level before the shorter list of the level below.
 */
const BELOW_SUPER: Target[] = [["3", "Masters only"], ...BELOW_MASTER];

const ALERT_TARGETS_BY_ROLE: Record<number, readonly Target[]> = {
  [UserRole.owner]: [
    ["all", "Everyone"],
    ["1", "Admins only"],
    ["2,3,5", "Supers, masters & brokers"],
    USERS,
  ],
  [UserRole.admin]: [["all", EVERYONE_BELOW], ["2", "Supers only"], ...BELOW_SUPER],
  [UserRole.super]: [["all", EVERYONE_BELOW], ...BELOW_SUPER],
  [UserRole.master]: [["all", "Brokers & users"], ...BELOW_MASTER],
  [UserRole.broker]: [["4", "Your users"]],
};

/** The audiences that a sender can choose; the first is the default. */
export const targetsOf = (role: number | undefined): readonly Target[] =>
  ALERT_TARGETS_BY_ROLE[role ?? -1] ?? [];

/** "2,3,5" is "Supers, masters, brokers". */
export function describeTargetRoles(targetRoles: string): string {
  // An empty audience reads the same as "all".
  if (!targetRoles || targetRoles === "all") return EVERYONE_BELOW;
  // Numbers without a known level are dropped, as flatMap flattens the empty array away: if 9 is
  // unknown, "2,9" names only the level of 2.
  const words = targetRoles
    .split(",")
    .flatMap((role) => levelOf(num(role, -1)) ?? [])
    .map(({ key }) => `${key}s`)
    .join(", ");
  return capitalise(words);
}
