/*
 * Shows a scrolling strip with the live total, one tile for each level below the viewer and the
 * watchlist cards. The counts come from the caller, while the live total updates through LiveSum
 * and does not depend on them. The role in the session decides which levels get a tile.
 */
import type { ComponentProps } from "react";
import { WatchlistCardsEditor } from "@/admin";
import { levelsBelow } from "@/core/accounts/levels";
import { LazyBoundary } from "@/core/lazy";
import { LiveSum } from "@/core/live/LiveSum";
import { useSession } from "@/core/session/session";
import { cx } from "@/core/ui/cx";
import { summaryPl } from "@/core/valuation/tally";
import { WatchlistCards } from "@/market";
import type { HomeSummary } from "../summary";

/** The live total, the number of accounts at each level and the watchlist cards. */
export function Tiles({ counts }: { counts: HomeSummary["counts"] | undefined }) {
  // A missing count shows "--", but a count of 0 shows 0, since ?? replaces just null and
  // undefined.
  const role = useSession((session) => session.role);
  return (
    <div className="no-scrollbar flex shrink-0 gap-2 overflow-x-auto *:shrink-0">
      <dl className="flex grow divide-x divide-line rounded-xl border border-line bg-card">
        {/* Wide enough for crores, so that a moving total does not push its neighbours. */}
        <Tile label="LIVE P&L" data-tour="live-pl" className="min-w-44">
          <LiveSum tally={summaryPl} signed />
        </Tile>
        {levelsBelow(role).map(({ key, word }) => (
          <Tile key={key} label={word}>
            {counts?.[key] ?? "--"}
          </Tile>
        ))}
      </dl>
      <LazyBoundary>
        <WatchlistCards Editor={WatchlistCardsEditor} />
      </LazyBoundary>
    </div>
  );
}

/**
 * The remaining props go to the outer div, which is how data-tour gets there. className is taken
 * out first, so that it adds to the tile's own classes instead of being lost. The div keeps each
 * dt and dd together inside the dl.
 */
const Tile = ({ label, className, children, ...rest }: ComponentProps<"div"> & { label: string }) => (
  <div {...rest} className={cx("grow px-3.5 py-2.5", className)}>
    <dt className="font-semibold text-muted text-xs">
      <span>{label}</span>
    </dt>
    <dd className="whitespace-nowrap font-bold text-lg tabular-nums">{children}</dd>
  </div>
);
