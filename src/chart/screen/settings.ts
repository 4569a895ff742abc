/*
 * The chart's timeframe, type and indicators, kept as stored settings. What comes out of storage
 * is unknown, so each value passes a reader that falls back to "5m", candles or an empty list.
 */
import { useStoredSetting } from "@/core/platform/useStoredSetting";
import type { ChartType } from "../engine/viewport";
import { findIndicator } from "../indicators/catalogue";

export const SCREEN_TIMEFRAMES = ["5s", "1m", "3m", "5m", "15m", "30m", "1h", "4h", "1D", "1W"];

const readTimeframe = (stored: unknown): string => SCREEN_TIMEFRAMES.find((key) => key === stored) ?? "5m";

export const readChartType = (stored: unknown): ChartType =>
  stored === "bars" || stored === "line" ? stored : "candles";

/**
 * Duplicates go first; an id that the catalogue lacks then becomes an empty list, which flatMap
 * drops.
 */
export const readIndicators = (stored: unknown): string[] =>
  Array.isArray(stored) ? [...new Set(stored)].flatMap((id) => findIndicator(id)?.id ?? []) : [];

export function useChartSettings() {
  const [timeframe, setTimeframe] = useStoredSetting("chart_tf", readTimeframe);
  const [type, setType] = useStoredSetting("chart_type2", readChartType);
  const [indicators, setIndicators] = useStoredSetting("chart_inds2", readIndicators);
  return { timeframe, setTimeframe, type, setType, indicators, setIndicators };
}
