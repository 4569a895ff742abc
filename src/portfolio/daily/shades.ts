/** Four shades per theme and direction, weakest first. */
const DAILY_PL_SHADES = {
  light: {
    gain: ["#bbf7d0", "#86efac", "#4ade80", "#16a34a"],
    loss: ["#fecaca", "#f87171", "#ef4444", "#b91c1c"],
  },
  dark: {
    gain: ["#14532d", "#15803d", "#22c55e", "#4ade80"],
    loss: ["#7f1d1d", "#b91c1c", "#ef4444", "#f87171"],
  },
} as const;

/** The colour of a result, measured against the largest one in its view. A result of 0 has none. */
export function dailyPlShade(net: number | undefined, max: number, dark: boolean): string | undefined {
  if (!net) return undefined;
  const level = Math.min(Math.floor((Math.abs(net) / (max || 1)) * 4), 3);
  return DAILY_PL_SHADES[dark ? "dark" : "light"][net > 0 ? "gain" : "loss"][level];
}
