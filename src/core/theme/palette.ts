import type { BrandConfig } from "../brand/brands";
import {
  BRAND_STYLES,
  DUN,
  findFamily,
  isGoldBrand,
  KIV,
  OWN_KEYS,
  Q4,
  type StyledFamily,
  TOR,
  VELMO,
} from "../brand/families";
import { channelsOf, isHex, readable, towards } from "./colour";

/** The theme's CSS variables, by name. */
export interface Palette {
  mode: "light" | "dark";
  background: string;
  surface: string;
  card: string;
  primary: string;
  primaryDark: string;
  secondary: string;
  text: string;
  textPrimary: string;
  textSecondary: string;
  border: string;
  accent: string;
  buy: string;
  sell: string;
  white: string;
  black: string;
  shadowColor: string;
}

interface BrandAccents {
  family: StyledFamily;
  light: string;
  dark: string;
}

/** The CSS variables of one mode, for a part of the page that keeps its own theme. */
export function styleValues(mode: Palette["mode"], accents: BrandAccents): Record<string, string> {
  const palette = paletteOf(mode, accents);
  const values = Object.entries({ ...palette, ...shadesOf(palette, accents) });
  return Object.fromEntries(values.map(([name, value]) => [`--${name}`, value]));
}

/** The accent of a brand without a skin of its own: it gets the default skin in this colour. */
export function ownColour(
  family: StyledFamily,
  { SERVER, THEME_COLOR }: Pick<BrandConfig, "SERVER" | "THEME_COLOR">,
): string | undefined {
  const hasSkin = family !== "HALV22" || SERVER.toUpperCase().includes("HALV22");
  return !hasSkin && isHex(THEME_COLOR) ? THEME_COLOR : undefined;
}

export function themeAccents(config: Pick<BrandConfig, "SERVER" | "THEME_COLOR">): BrandAccents {
  const family = findFamily(config.SERVER, [KIV, Q4, TOR, DUN, VELMO, ...OWN_KEYS]) ?? "HALV22";
  const own = ownColour(family, config);
  if (own) return { family, light: own, dark: towards(255, 0.3, own) };
  const { accent, accentLight = accent, accentDark = accent } = BRAND_STYLES[family];
  return { family, light: accentLight, dark: accentDark };
}

const BACKGROUNDS = {
  light: {
    background: "#F2F5F9",
    surface: "#FFFFFF",
    card: "#FFFFFF",
    text: "#0F172A",
    textSecondary: "#64748B",
    border: "#E2E8F0",
    buy: "#10B981",
    sell: "#EF4444",
    shadowColor: "rgba(30,80,255,0.08)",
  },
  dark: {
    background: "#0B0E14",
    surface: "#151921",
    card: "#1C222D",
    text: "#F8FAFC",
    textSecondary: "#94A3B8",
    border: "#2D3748",
    buy: "#22C55E",
    sell: "#F43F5E",
    shadowColor: "rgba(0,0,0,0.4)",
  },
};
const GOLD_BACKGROUNDS = {
  light: { background: "#FBF8F1", text: "#1a1408", border: "#efe7d6" },
  dark: { background: "#000000", surface: "#111111", card: "#161616", text: "#e7e1d1", border: "#2a2414" },
};

export function paletteOf(mode: Palette["mode"], accents: BrandAccents): Palette {
  const accent = accents[mode];
  return {
    mode,
    ...BACKGROUNDS[mode],
    ...(isGoldBrand(accents.family) && GOLD_BACKGROUNDS[mode]),
    accent,
    primary: accent,
    primaryDark: accent,
    secondary: accent,
    textPrimary: accent,
    white: "#FFFFFF",
    black: "#000000",
  };
}

/**
 * Shades with enough contrast: `-ink` as text on every page background, `-fill` behind white or `on-brand` text. Gold
 * is bright enough for black text.
 */
export function shadesOf(palette: Palette, { family, light }: BrandAccents): Record<string, string> {
  const background = palette.mode === "dark" ? palette.card : palette.background;
  // Slightly more than required, since text is also shown on tints of its own colour.
  const ink = (colour: string) => readable(colour, background, 5);
  const { accent, onAccent } = BRAND_STYLES[family];
  return {
    "brand-rgb": channelsOf(palette.primary).join(" "),
    // In the dark it is also shown on highlighted rows, which are lighter than any surface.
    "brand-ink": readable(palette.primary, background, palette.mode === "dark" ? 5.8 : 5.2),
    "brand-fill": onAccent ? accent : readable(light, "#ffffff"),
    "on-brand": onAccent ?? "#ffffff",
    "muted-ink": ink(palette.textSecondary),
    "buy-ink": ink(palette.buy),
    "buy-fill": readable(palette.buy, "#ffffff"),
    // A badge in a tinted row lies on two tints, which take more of the contrast.
    "sell-ink": readable(palette.sell, background, palette.mode === "dark" ? 5.8 : 5.4),
    "sell-fill": readable(palette.sell, "#ffffff"),
    // Amber is bright, so its own tint takes more of the contrast.
    "warning-ink": readable("#D97706", background, palette.mode === "dark" ? 6.5 : 5.4),
  };
}
