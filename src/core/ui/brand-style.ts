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

/** What the page parts of a brand are drawn with. Values of the theme follow its palette. */
export interface BrandStyle extends Omit<BrandSkin, "page"> {
  brand: StyledFamily;
  dark: boolean;
  accentText: string;
  /** `accentText`, as much darker or lighter as it takes to be read on the page. */
  accentInk: string;
  onAccent: string;
  /** The accent with an opacity of its own. */
  tint: (alpha?: number) => string;
  page: string;
  card: string;
  line: string;
  text: string;
  muted: string;
}

export function brandStyle(dark: boolean): BrandStyle {
  const brand = resolveStyleBrand();
  const look = BRAND_STYLES[brand];
  const accent = ownColour(brand, getBrandConfig()) ?? look.accent;
  const accentText = dark ? accent : (look.accentLight ?? accent);
  const isGold = isGoldBrand(brand);
  const goldPage = dark ? "#000" : "#fff";
  return {
    ...look,
    brand,
    dark,
    accent,
    accentText,
    accentInk: readable(accentText, dark ? "#1C222D" : "#F2F5F9"),
    onAccent: look.onAccent ?? "#fff",
    tint: (alpha = 0.1) => tint(accent, alpha),
    page: look.page ? `var(--${look.page})` : goldPage,
    card: isGold && dark ? "#111" : "var(--surface)",
    line: isGold && dark ? "#2a2414" : "var(--border)",
    text: "var(--text)",
    muted: "var(--textSecondary)",
  };
}

export function useBrandStyle(): BrandStyle {
  const config = useBrandConfig();
  const dark = useIsDark();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the style is that of the brand in force
  return useMemo(() => brandStyle(dark), [config, dark]);
}
