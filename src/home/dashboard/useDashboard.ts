import { useEffect, useMemo, useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { useStoredChoice } from "@/core/platform/useStoredChoice";
import { useIsPhoneLayout } from "@/core/ui/breakpoints";
import { BLOCK_KEYS, BLOCKS, type BlockKey, type HomeSection } from "./blocks";
import { filterTrades, type MarketOrderFilter } from "./filters";
import { NO_ACTIVITY, readHomeSummary } from "./summary";

const TEXTS = { network: "Failed to connect to market server" };

/** The state that the desktop and phone layouts share, so that it survives a switch between them. */
export function useDashboard() {
  const load = useLoad("home", {}, { read: readHomeSummary, texts: TEXTS });
  useReloadOnEvent(load.reload);
  const all = load.data ?? NO_ACTIVITY;

  const [filter, setFilter] = useState<MarketOrderFilter>("ALL");
  const summary = useMemo(() => ({ ...all, trades: filterTrades(all.trades, filter) }), [all, filter]);

  const isPhone = useIsPhoneLayout();
  // A phone's chips share one row, where each that came or went would move the others under the thumb. By the unfiltered
  // lists: a filter that leaves nothing must not hide its own buttons.
  const offered = BLOCK_KEYS.filter((key) => isPhone || load.isFirst || all[BLOCKS[key].list].length > 0);
  const [stored, setSection] = useStoredChoice("home_active_section");
  const section: HomeSection = offered.find((key) => key === stored) ?? "ALL";
  const isGone = load.data !== undefined && stored !== null && stored !== section;
  useEffect(() => {
    if (isGone) setSection("ALL");
  }, [isGone, setSection]);

  return {
    load,
    /** The first load failed, so there is nothing to show. */
    hasFailed: !load.isFirst && !load.data,
    /** With the trades that the filter leaves. */
    summary,
    countOf: (key: BlockKey) => (load.data ? summary[BLOCKS[key].list].length : "--"),
    filter,
    setFilter,
    /** Changes when new entries in the blocks above push this one; undefined until all are loaded. */
    placeOf: (key: BlockKey) =>
      load.data &&
      BLOCK_KEYS.slice(0, BLOCK_KEYS.indexOf(key))
        .map((above) => all[BLOCKS[above].list].length)
        .join(" "),
    /** The blocks that have a chip. */
    offered,
    section,
    setSection,
  };
}

export type Dashboard = ReturnType<typeof useDashboard>;
