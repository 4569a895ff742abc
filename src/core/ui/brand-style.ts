import { useMemo } from "react";
import { getBrandConfig, useBrandConfig } from "../brand/brand";
import {
  BRAND_STYLES,
  type BrandSkin,
  isGoldBrand,
  resolveStyleBrand,
  type StyledFamily,
} from "../brand/families";
import { readable, tint } from "../theme/colour";
import { ownColour } from "../theme/palette";
import { useIsDark } from "../theme/ThemeProvider";

/** The colours and shapes of a brand's page components. Theme values follow the palette. */
export interface BrandStyle extends Omit<BrandSkin, "page"> {
  brand: StyledFamily;
  dark: boolean;
  accentText: string;
  /** `accentText`, darkened or lightened until it has enough contrast with the page. */
  accentInk: string;
  onAccent: string;
  /** The accent colour at the given opacity. */
  tint: (alpha?: number) => string;
  page: string;
  card: string;
  line: string;
  text: string;
  muted: string;
}

let cached: { config: unknown; style: BrandStyle } | undefined;

/** Cached, because every row of a phone list asks for it. */
export function brandStyle(dark: boolean): BrandStyle {
  const brand = resolveStyleBrand();
  const config = getBrandConfig();
  if (cached?.config !== config || cached.style.brand !== brand || cached.style.dark !== dark)
    cached = { config, style: buildStyle(brand, dark) };
  return cached.style;
}

function buildStyle(brand: StyledFamily, dark: boolean): BrandStyle {
  const skin = BRAND_STYLES[brand];
  const accent = ownColour(brand, getBrandConfig()) ?? skin.accent;
  const accentText = dark ? accent : (skin.accentLight ?? accent);
  const isGold = isGoldBrand(brand);
  const goldPage = dark ? "#000" : "#fff";
  return {
    ...skin,
    brand,
    dark,
    accent,
    accentText,
    accentInk: readable(accentText, dark ? "#1C222D" : "#F2F5F9"),
    onAccent: skin.onAccent ?? "#fff",
    tint: (alpha = 0.1) => tint(accent, alpha),
    page: skin.page ? `var(--${skin.page})` : goldPage,
    card: isGold && dark ? "#111" : "var(--surface)",
    line: isGold && dark ? "#2a2414" : "var(--border)",
    text: "var(--text)",
    muted: "var(--textSecondary)",
  };
}

export function useBrandStyle(): BrandStyle {
  const config = useBrandConfig();
  const dark = useIsDark();
  // biome-ignore lint/correctness/useExhaustiveDependencies: `brandStyle` reads the current brand config
  return useMemo(() => brandStyle(dark), [config, dark]);
}
