import { useEffect, useMemo, useState } from "react";
import { useLoad } from "@/core/api/useLoad";
import { useReloadOnEvent } from "@/core/channel/useReloadOnEvent";
import { useStoredChoice } from "@/core/platform/useStoredChoice";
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

  // By the unfiltered lists: a filter that leaves nothing must not hide its own buttons.
  const offered = BLOCK_KEYS.filter((key) => load.isFirst || all[BLOCKS[key].list].length > 0);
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
    /** The blocks that have a chip. */
    offered,
    section,
    setSection,
  };
}

export type Dashboard = ReturnType<typeof useDashboard>;
