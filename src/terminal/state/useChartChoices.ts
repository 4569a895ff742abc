/*
 * Keeps what the user has chosen for a chart and offers it in two forms: props to spread on the
 * chart, and setters and toggles for the toolbar. Timeframe, type and indicators go through
 * useStoredSetting under the layout's keys; the crosshair and the drawing tool are plain state and
 * start afresh with each mount.
 */
import { useRef, useState } from "react";
import {
  CHART_TIMEFRAMES,
  type ChartHandle,
  type ChartType,
  type DrawingTool,
  readChartType,
  readIndicators,
} from "@/chart";
import { useStoredSetting } from "@/core/platform/useStoredSetting";

export const CHART_TYPE_LABELS: Record<ChartType, string> = {
  candles: "Candlesticks",
  bars: "Bar chart",
  line: "Line chart",
};

/**
 * Returns a new list and leaves the given one alone: toggling a in [a, b] gives [b], and toggling
 * it again gives [b, a].
 */
export const toggled = <T>(list: readonly T[], item: T): T[] =>
  list.includes(item) ? list.filter((one) => one !== item) : [...list, item];

const readTimeframe = (stored: unknown): string => (typeof stored === "string" && stored ? stored : "1h");

interface ChartDefaults {
  keys: Record<"timeframe" | "type" | "indicators", string>;
  indicators: readonly string[];
  crosshair: boolean;
}

/** What a layout's toolbar chooses for its chart. */
export function useChartChoices({ keys, ...defaults }: ChartDefaults) {
  const ref = useRef<ChartHandle>(null);
  const [tf, setTimeframe] = useStoredSetting(keys.timeframe, readTimeframe);
  const [type, setType] = useStoredSetting(keys.type, readChartType);
  // The defaults apply only when nothing is stored. An empty list is kept by ??, so cleared
  // indicators do not come back.
  const [inds, setIndicators] = useStoredSetting(keys.indicators, (stored) =>
    readIndicators(stored ?? defaults.indicators),
  );
  const [crosshair, setCrosshair] = useState(defaults.crosshair);
  const [tool, setTool] = useState<DrawingTool>();
  const clearTool = () => setTool(undefined);
  return {
    /** For `CandleChart`. */
    props: { ref, tf, type, inds, crosshair, tool, onToolDone: clearTool },
    timeframeLabel: CHART_TIMEFRAMES.find(({ key }) => key === tf)?.label ?? "H1",
    setTimeframe,
    setType,
    toggleIndicator: (id: string) => setIndicators(toggled(inds, id)),
    clearIndicators: () => setIndicators([]),
    toggleCrosshair: () => setCrosshair(!crosshair),
    // Choosing the active tool again puts it away.
    toggleTool: (next: DrawingTool) => setTool(next === tool ? undefined : next),
    clearTool,
  };
}

export type ChartChoices = ReturnType<typeof useChartChoices>;
