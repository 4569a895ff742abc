/*
 * Holds the colours of two terminal layouts, with a light and a dark set for both, and puts the
 * fitting set on the page. usePalette picks the set by the theme, writes it to the body as CSS
 * variables and returns the same object for code that needs the colours as values. The body is
 * shared, so two layouts mounted together would overwrite each other's variables.
 */
import { useLayoutEffect } from "react";
import type { ChartPalette } from "@/chart";
import { readable } from "@/core/theme/colour";
import { useIsDark } from "@/core/theme/ThemeProvider";

interface TerminalPalette extends ChartPalette {
  /** Behind section bars and between panels. */
  background: string;
  /** Header strips and table heads. */
  head: string;
  /** Sheets, menus and dialogs. */
  sheet: string;
  /** Colours of one layout only, published as CSS variables of these names. */
  own: Record<string, string>;
}

type Palettes = Record<"light" | "dark", TerminalPalette>;

export const DESK_PALETTES: Palettes = {
  light: {
    background: "#eef0f4",
    panel: "#ffffff",
    head: "#f6f7f9",
    sheet: "#ffffff",
    line: "#dde1e8",
    grid: "#eef0f4",
    text: "#1c2230",
    sub: "#636c7e",
    brand: "#435abd",
    up: "#2f6fd6",
    down: "#e0413a",
    hover: "#f0f2f7",
    own: { selection: "#e4e9fa", band: "#eef0f4" },
  },
  dark: {
    background: "#0f1218",
    panel: "#161a22",
    head: "#1c212b",
    sheet: "#1c212b",
    line: "#2b3240",
    grid: "#1f2530",
    text: "#e2e6ee",
    sub: "#939cad",
    brand: "#6d84e6",
    up: "#5b9bff",
    down: "#ff6259",
    hover: "#242a37",
    own: { selection: "#252e4d", band: "#232936" },
  },
};

export const KIT_PALETTES: Palettes = {
  light: {
    background: "#f2f2f7",
    panel: "#ffffff",
    head: "#f9f9fb",
    sheet: "#ffffff",
    line: "#e5e5ea",
    grid: "#f2f2f7",
    text: "#111111",
    sub: "#8e8e93",
    brand: "#1a73e8",
    up: "#1a73e8",
    down: "#e53935",
    hover: "#f2f2f7",
    own: { green: "#2e9d4f", orange: "#f39c12", purple: "#5856d6" },
  },
  dark: {
    background: "#1c1c1e",
    panel: "#000000",
    head: "#111113",
    sheet: "#1c1c1e",
    line: "#2c2c2e",
    grid: "#1c1c1e",
    text: "#f2f2f7",
    sub: "#8e8e93",
    brand: "#4d8dff",
    up: "#4d8dff",
    down: "#ff5a4f",
    hover: "#1c1c1e",
    own: { green: "#34c759", orange: "#ff9f0a", purple: "#7d7aff" },
  },
};

/** A shade that can carry white text. */
const fill = (colour: string): string => readable(colour, "#ffffff", 3.4);

/**
 * Gives a colour under two names, as it is and as a shade passed through fill: an entry green
 * yields green and green-fill, which end up as --green and --green-fill.
 */
const withFills = (colours: Record<string, string>) =>
  Object.entries(colours).flatMap(([name, colour]): [string, string][] => [
    [name, colour],
    [`${name}-fill`, fill(colour)],
  ]);

/**
 * Later pairs win when they are written to the body, and the layout's own colours come last. An
 * own colour named like a shared one, such as text or buy, would therefore replace it.
 */
const themeVariables = (palette: TerminalPalette): [name: string, colour: string][] => [
  ...Object.entries({
    background: palette.background,
    surface: palette.panel,
    head: palette.head,
    card: palette.sheet,
    border: palette.line,
    text: palette.text,
    primary: palette.brand,
    "muted-ink": palette.sub,
    "brand-ink": palette.brand,
    "buy-ink": palette.up,
    "sell-ink": palette.down,
    "on-brand": "#ffffff",
  }),
  ...withFills({ brand: palette.brand, buy: palette.up, sell: palette.down, ...palette.own }),
];

/**
 * Overrides the theme's variables on the body while a layout is mounted, so that the theme utilities and the shared
 * overlays take the layout's colours.
 */
export function usePalette(palettes: Palettes): ChartPalette {
  const palette = palettes[useIsDark() ? "dark" : "light"];
  // A layout effect runs before the browser paints, so no frame shows the layout in the theme's
  // colours. It depends on the palette object itself: pass constants, since a palette built during
  // render would rewrite the variables on each render.
  useLayoutEffect(() => {
    const { style } = document.body;
    const variables = themeVariables(palette);
    for (const [name, colour] of variables) style.setProperty(`--${name}`, colour);
    // Removing the inline values lets the theme's own variables apply again. On a switch between
    // light and dark this runs before the new set is written.
    return () => {
      for (const [name] of variables) style.removeProperty(`--${name}`);
    };
  }, [palette]);
  return palette;
}
