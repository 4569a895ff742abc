/**
 * Holds one table of the indicators a user can choose from, and derives the types, titles and menu
 * lists from it. The ids form a closed union that keys the formula table in compute.ts, so an
 * entry added here without a formula there does not type-check. The params are display text only:
 * the formulas carry their own periods, so a change to one must be made in both places. "All" is a
 * menu choice that matches every entry, and no entry names it as its group.
 */
export const INDICATOR_GROUPS = ["All", "Trend", "Oscillators", "Volumes", "Bill Williams"] as const;
export type IndicatorGroup = (typeof INDICATOR_GROUPS)[number];

/**
 * `as const` keeps each id a literal type, while `satisfies` checks the shape without widening it
 * to string. The order here does not reach the menus, which sort by name. Empty params make the
 * title the bare name.
 */
export const INDICATOR_CATALOGUE = [
  { id: "ma", name: "Moving Average", params: "10, Close", group: "Trend" },
  { id: "ema", name: "Exponential Moving Average", params: "20, Close", group: "Trend" },
  { id: "bb", name: "Bollinger Bands", params: "20, 2", group: "Trend" },
  { id: "env", name: "Envelopes", params: "14, 0.10%", group: "Trend" },
  { id: "sar", name: "Parabolic SAR", params: "0.02, 0.2", group: "Trend" },
  { id: "std", name: "Standard Deviation", params: "20", group: "Trend" },
  { id: "macd", name: "MACD", params: "12, 26, 9, Close", group: "Oscillators" },
  { id: "rsi", name: "Relative Strength Index", params: "14", group: "Oscillators" },
  { id: "stoch", name: "Stochastic Oscillator", params: "5, 3, 3", group: "Oscillators" },
  { id: "atr", name: "Average True Range", params: "14", group: "Oscillators" },
  { id: "cci", name: "Commodity Channel Index", params: "14", group: "Oscillators" },
  { id: "mom", name: "Momentum", params: "14", group: "Oscillators" },
  { id: "wpr", name: "Williams' Percent Range", params: "14", group: "Oscillators" },
  { id: "dem", name: "DeMarker", params: "14", group: "Oscillators" },
  { id: "bears", name: "Bears Power", params: "13", group: "Oscillators" },
  { id: "bulls", name: "Bulls Power", params: "13", group: "Oscillators" },
  { id: "vol", name: "Volumes", params: "", group: "Volumes" },
  { id: "obv", name: "On Balance Volume", params: "", group: "Volumes" },
  { id: "ao", name: "Awesome Oscillator", params: "", group: "Bill Williams" },
  { id: "ac", name: "Accelerator Oscillator", params: "", group: "Bill Williams" },
  { id: "alligator", name: "Alligator", params: "13, 8, 5", group: "Bill Williams" },
] as const satisfies readonly { id: string; name: string; params: string; group: IndicatorGroup }[];

export type IndicatorInfo = (typeof INDICATOR_CATALOGUE)[number];

/**
 * Accepts any string and compares it with the entries, so a name that plain objects inherit, such
 * as "constructor", gives undefined.
 */
export const findIndicator = (id: string): IndicatorInfo | undefined =>
  INDICATOR_CATALOGUE.find((info) => info.id === id);

/** "Bollinger Bands (20, 2)". */
export const indicatorTitle = ({ name, params }: IndicatorInfo): string =>
  params ? `${name} (${params})` : name;

/** A group's indicators as menus list them: by name. */
export const indicatorsOf = (group: IndicatorGroup): IndicatorInfo[] =>
  INDICATOR_CATALOGUE.filter((info) => group === "All" || info.group === group).sort((a, b) =>
    a.name.localeCompare(b.name),
  );
