/*
 * Draws a row of buttons that show how many accounts each level has and that filter the list by
 * level. The selection belongs to the caller: `tab` comes in, a click reports the next value
 * through `onTab`, and the highlight follows only when the new `tab` arrives. `levels` decides
 * which cards appear and in what order, and `CARDS` adds the label and icon.
 */
import { Briefcase, Crown, type LucideIcon, ShieldCheck, UserCog, Users } from "lucide-react";
import type { Level, LevelKey } from "@/core/accounts/levels";
import { LEVEL_TINT } from "@/core/accounts/RoleBadge";
import { grouped } from "@/core/format/numbers";
import { cx } from "@/core/ui/cx";
import type { Downline } from "./downline";

export type LevelTab = LevelKey | "all";

/**
 * Typed over every `LevelKey`, so the lookup by key finds a card for whichever levels are passed
 * in, and a new level does not compile without one.
 */
const CARDS: Record<LevelKey, { label: string; Icon: LucideIcon }> = {
  admin: { label: "Admins", Icon: ShieldCheck },
  super: { label: "Super", Icon: Crown },
  master: { label: "Master", Icon: UserCog },
  broker: { label: "Brokers", Icon: Briefcase },
  user: { label: "Users", Icon: Users },
};

interface CountCardsProps {
  levels: readonly Level[];
  /**
   * Undefined shows "--" on each card, which keeps a count not yet known apart from a real 0.
   */
  totals: Downline["totals"] | undefined;
  tab: LevelTab;
  /**
   * Receives the tab to select, not the card clicked: with "broker" selected, clicking the broker
   * card reports "all" and clicking the master card reports "master".
   */
  onTab: (tab: LevelTab) => void;
}

/** The number of accounts on each level. A card filters the list by its level; a second click clears the filter. */
export function CountCards({ levels, totals, tab, onTab }: CountCardsProps) {
  return (
    <div className="flex shrink-0 divide-x divide-line border-line border-b bg-card">
      {levels.map(({ key }) => {
        const { label, Icon } = CARDS[key];
        return (
          <button
            key={key}
            type="button"
            aria-pressed={tab === key}
            onClick={() => onTab(tab === key ? "all" : key)}
            className={cx(
              "flex min-w-0 flex-1 items-center gap-3 py-2.5 -outline-offset-2 max-sm:justify-center sm:px-3 sm:text-left lg:px-5",
              tab === key ? "bg-brand/5 shadow-[inset_0_-2px_var(--primary)]" : "hover:bg-hover",
            )}
          >
            <span
              className={cx(
                "grid size-8 shrink-0 place-items-center rounded-lg max-sm:hidden",
                LEVEL_TINT[key],
              )}
            >
              <Icon aria-hidden="true" className="size-4" />
            </span>
            <span className="grid font-semibold">
              <span className="text-3xs text-muted uppercase tracking-wide sm:text-2xs">{label}</span>
              <span className="text-base tabular-nums">{totals ? grouped(totals[key]) : "--"}</span>
            </span>
          </button>
        );
      })}
    </div>
  );
}
