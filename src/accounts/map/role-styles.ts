/*
 * Holds the wording, icon and colours of each account level in one table, so that badges, filters,
 * columns, summary and export name a level alike.
 */
import { Briefcase, Crown, type LucideIcon, ShieldCheck, Star, User } from "lucide-react";
import type { LevelKey } from "@/core/accounts/levels";

/**
 * The class strings are written out in full because Tailwind finds classes by scanning the source
 * text; names pieced together at run time would get no styles.
 */
interface RoleStyle {
  label: string;
  /** On filter chips and summary tiles. */
  shortLabel: string;
  Icon: LucideIcon;
  text: string;
  badge: string;
  card: string;
}

/**
 * The Record type makes a missing level a type error. The two labels differ only for "super",
 * where "Super Master" is shortened to "Super".
 */
export const ROLE_STYLES: Record<LevelKey, RoleStyle> = {
  admin: {
    label: "Admin",
    shortLabel: "Admin",
    Icon: ShieldCheck,
    text: "text-purple-700 dark:text-purple-300",
    badge: "bg-purple-500/15",
    card: "bg-purple-500/7",
  },
  super: {
    label: "Super Master",
    shortLabel: "Super",
    Icon: Crown,
    text: "text-blue-700 dark:text-blue-300",
    badge: "bg-blue-500/15",
    card: "bg-blue-500/7",
  },
  master: {
    label: "Master",
    shortLabel: "Master",
    Icon: Star,
    text: "text-amber-800 dark:text-amber-300",
    badge: "bg-amber-500/15",
    card: "bg-amber-500/7",
  },
  broker: {
    label: "Broker",
    shortLabel: "Broker",
    Icon: Briefcase,
    text: "text-emerald-800 dark:text-emerald-300",
    badge: "bg-emerald-500/15",
    card: "bg-emerald-500/7",
  },
  user: {
    label: "Client",
    shortLabel: "Client",
    Icon: User,
    text: "text-cyan-800 dark:text-cyan-300",
    badge: "bg-cyan-500/15",
    card: "bg-cyan-500/7",
  },
};
