import type { LucideIcon } from "lucide-react";
import type { ReactNode } from "react";

/** A row either leads to a route, runs an action, or holds a switch or a control of its own. */
export interface ProfileMenuRow {
  icon: LucideIcon;
  title: string;
  sub?: string;
  /** A key of `DESTINATIONS`, which decides who sees the row. */
  to?: string;
  onClick?: () => void;
  /** Makes the row a switch; without `onClick` it is disabled. */
  toggle?: boolean;
  control?: ReactNode;
  /** The current state, shown in place of the chevron. */
  value?: string;
  valueOn?: boolean;
  badge?: string;
  count?: number;
  isDanger?: boolean;
}

export interface ProfileMenuSection {
  title: string;
  rows: readonly ProfileMenuRow[];
  isHighlighted?: boolean;
}
