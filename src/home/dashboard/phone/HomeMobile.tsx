/*
 * Lays out the phone's home screen as a fixed header above one scrolling column that holds the
 * week's figures, the watchlist cards and the activity card. The dashboard state is handed in by
 * the parent, while the week's figures are loaded here. Two separate loads therefore feed the
 * screen, and the refresh button restarts both together.
 */
import { WatchlistCardsEditor } from "@/admin";
import { LazyBoundary } from "@/core/lazy";
import { HelpButton } from "@/core/ui/controls/HelpButton";
import { RefreshButton } from "@/core/ui/controls/RefreshButton";
import { WordMark } from "@/core/ui/page/WordMark";
import { NoticeMarquee, WatchlistCards } from "@/market";
import { MenuButton } from "../../MenuButton";
import type { Dashboard } from "../useDashboard";
import { ActivityCard } from "./ActivityCard";
import { WeekOverview } from "./WeekOverview";
import { useWeekFigures } from "./week";

export function HomeMobile({ dashboard }: { dashboard: Dashboard }) {
  // Only the dashboard's first load counts as loading for the refresh button; the state of the
  // week's load is not consulted there.
  const { isFirst, reload } = dashboard.load;
  // Loaded here and not inside `WeekOverview`, because the refresh button in the header needs its
  // `reload` too.
  const week = useWeekFigures();
  return (
    <div className="flex h-full flex-col bg-page">
      <header className="shrink-0 border-line border-b bg-surface">
        <div className="flex h-14 items-center gap-1 pr-1.5 pl-3">
          <MenuButton label="Open menu" />
          <h1 className="flex-1 pl-2">
            <WordMark className="text-lg" />
          </h1>
          <HelpButton size={18} />
          <RefreshButton
            load={{ isLoading: isFirst, reload: () => Promise.all([reload(), week.reload()]) }}
            disabledWhileLoading
          />
        </div>
        <div className="-mt-1 px-3 text-xs empty:hidden">
          <NoticeMarquee />
        </div>
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto pb-19">
        <WeekOverview week={week.data} />
        <LazyBoundary>
          <WatchlistCards layout="grid" Editor={WatchlistCardsEditor} />
        </LazyBoundary>
        <ActivityCard dashboard={dashboard} />
      </div>
    </div>
  );
}
