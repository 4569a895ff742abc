/**
 * Lists the timeframes and resolves a key to its bar length in seconds, which the time scale and
 * labels work with.
 */
export interface Timeframe {
  /** What the backend calls it. */
  key: string;
  label: string;
  seconds: number;
}

const HOUR = 3600;
export const DAY = 24 * HOUR;
export const WEEK = 7 * DAY;

/**
 * Keys are case-sensitive: "1m" is a minute and "1M" a month, which counts as 30 days.
 */
export const CHART_TIMEFRAMES: readonly Timeframe[] = [
  { key: "1m", label: "M1", seconds: 60 },
  { key: "5m", label: "M5", seconds: 300 },
  { key: "15m", label: "M15", seconds: 900 },
  { key: "30m", label: "M30", seconds: 1800 },
  { key: "1h", label: "H1", seconds: HOUR },
  { key: "4h", label: "H4", seconds: 4 * HOUR },
  { key: "1D", label: "D1", seconds: DAY },
  { key: "1W", label: "W1", seconds: WEEK },
  { key: "1M", label: "MN", seconds: 30 * DAY },
];

const ALL_TIMEFRAMES: readonly Timeframe[] = [
  { key: "5s", label: "5S", seconds: 5 },
  { key: "3m", label: "3M", seconds: 180 },
  ...CHART_TIMEFRAMES,
];

/**
 * An unlisted key still gets a timeframe: "2h" becomes "2H" with bars of one hour.
 */
export const timeframeOf = (key: string): Timeframe =>
  ALL_TIMEFRAMES.find((timeframe) => timeframe.key === key) ?? {
    key,
    label: key.toUpperCase(),
    seconds: HOUR,
  };
