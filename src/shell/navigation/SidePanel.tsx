import { Activity, useEffect, useState } from "react";
import { useBrandStyle } from "@/core/ui/brand-style";
import { cx } from "@/core/ui/cx";
import { Spinner } from "@/core/ui/states/Spinner";
import { SideMenuTree } from "./SideMenuTree";
import type { OpenTab } from "./tabs";
import { SideWatchlist } from "./watch/SideWatchlist";
import { useSideWatchlist } from "./watch/useSideWatchlist";

interface SidePanelProps {
  /** Whether the drawer that holds the panel is open; it stays mounted while closed. */
  open: boolean;
  openTab: OpenTab;
}

/** The time that the drawer takes to slide out. */
const SLIDE_MS = 300;

/** True until the drawer has slid out, so that a hidden panel subscribes to no prices. */
function useIsVisible(open: boolean): boolean {
  const [isGone, setGone] = useState(!open);
  useEffect(() => {
    const timer = setTimeout(setGone, open ? 0 : SLIDE_MS, !open);
    return () => clearTimeout(timer);
  }, [open]);
  return open || !isGone;
}

const TABS = ["Watchlist", "Menu"] as const;

/** The account's watchlist at a glance, and the menu tree. */
export function SidePanel({ open, openTab }: SidePanelProps) {
  const [tab, setTab] = useState<(typeof TABS)[number]>("Watchlist");
  const watchlist = useSideWatchlist(open);
  const { accent, onAccent } = useBrandStyle();
  return (
    <Activity mode={useIsVisible(open) ? "visible" : "hidden"}>
      <div className="relative flex min-h-0 flex-1 flex-col">
        {tab === "Menu" ? (
          <SideMenuTree openTab={openTab} />
        ) : (
          <SideWatchlist {...watchlist} openTab={openTab} />
        )}
        {watchlist.isSaving && (
          <p
            role="status"
            className="absolute right-3 bottom-14 flex items-center gap-1.5 rounded-full bg-ink px-2.5 py-1 font-semibold text-2xs text-surface shadow-card"
          >
            <Spinner className="size-3" /> SAVING
          </p>
        )}
        <div className="flex shrink-0 gap-1 border-line border-t p-1.5">
          {TABS.map((name) => (
            <button
              key={name}
              type="button"
              aria-pressed={name === tab}
              onClick={() => setTab(name)}
              className={cx(
                "h-10 flex-1 rounded-lg font-semibold text-sm lg:h-8",
                name !== tab && "text-muted hover:bg-hover hover:text-ink",
              )}
              style={name === tab ? { background: accent, color: onAccent } : undefined}
            >
              {name}
            </button>
          ))}
        </div>
      </div>
    </Activity>
  );
}
