import { contrast, isHex } from "@/core/theme/colour";

/** The host's colours. They are painted on a canvas, so they cannot be CSS variables. */
export interface ChartPalette {
  /** Background of the chart, its label boxes, menu and dialog. */
  panel: string;
  grid: string;
  /** Axis borders and separators. */
  line: string;
  text: string;
  /** Axis labels, guides and the ask. */
  sub: string;
  /** Buys and the line chart. */
  up: string;
  /** Sells, stop losses and the bid. */
  down: string;
  /** Drawing objects and indicator values. */
  brand: string;
  /** A menu row under the pointer. */
  hover: string;
}

export const RISING = "#26a69a";
export const FALLING = "#ef5350";
export const TAKE_PROFIT = "#16a34a";
export const CROSSHAIR_TAG = "#475569";

/** White, unless the fill is too light to carry it. */
export const textOn = (fill: string, leastContrast = 3): string =>
  isHex(fill) && contrast(fill, "#ffffff") < leastContrast ? "#0b0e14" : "#ffffff";

/** The contrast that the small labels of buttons need. */
const SMALL_TEXT = 4.5;

/** The palette as CSS variables (`--chart-panel`, ...) for what lies over the canvas. */
export const paletteVariables = (palette: ChartPalette): Record<string, string> => ({
  ...Object.fromEntries(Object.entries(palette).map(([name, color]) => [`--chart-${name}`, color])),
  "--chart-on-brand": textOn(palette.brand, SMALL_TEXT),
  "--chart-on-up": textOn(palette.up, SMALL_TEXT),
  "--chart-on-down": textOn(palette.down, SMALL_TEXT),
});
