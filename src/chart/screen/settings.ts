import { useState } from "react";
import { deviceStore } from "@/core/platform/storage";
import type { ChartType } from "../engine/viewport";
import { findIndicator } from "../indicators/catalogue";

export const SCREEN_TIMEFRAMES = ["5s", "1m", "3m", "5m", "15m", "30m", "1h", "4h", "1D", "1W"];

/** A setting stored as JSON. `read` turns whatever is stored into a valid value. */
function useStoredSetting<T>(key: string, read: (stored: unknown) => T): [T, (value: T) => void] {
  const [value, setValue] = useState(() => read(deviceStore.json(key)));
  const change = (next: T) => {
    deviceStore.set(key, JSON.stringify(next));
    setValue(next);
  };
  return [value, change];
}

const readTimeframe = (stored: unknown): string => SCREEN_TIMEFRAMES.find((key) => key === stored) ?? "5m";

const readType = (stored: unknown): ChartType =>
  stored === "bars" || stored === "line" ? stored : "candles";

const readIndicators = (stored: unknown): string[] =>
  Array.isArray(stored) ? [...new Set(stored)].flatMap((id) => findIndicator(id)?.id ?? []) : [];

export function useChartSettings() {
  const [timeframe, setTimeframe] = useStoredSetting("chart_tf", readTimeframe);
  const [type, setType] = useStoredSetting("chart_type2", readType);
  const [indicators, setIndicators] = useStoredSetting("chart_inds2", readIndicators);
  return { timeframe, setTimeframe, type, setType, indicators, setIndicators };
}
