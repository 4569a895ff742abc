import { type CSSProperties, useMemo } from "react";
import { useBrandConfig } from "@/core/brand/brand";
import {
  BRAND_STYLES,
  type BrandFamily,
  type BrandSkin,
  EVERY_TOKEN,
  findFamily,
  startParameter,
} from "@/core/brand/families";
import { getPlatform } from "@/core/platform/platform";
import { paletteOf, shadesOf, themeAccents } from "@/core/theme/palette";
import { useIsDark } from "@/core/theme/ThemeProvider";

export interface ProfileSkin extends Pick<BrandSkin, "rows" | "icon" | "title" | "page"> {
  /** ZENTARO signs out from the last row of its menu. */
  signOut?: "outline" | "text" | "tint" | "solid" | "gold";
  /** Shows a row's state as a chip in place of plain text. */
  hasValueChips?: boolean;
}

export const PROFILE_SKINS: Record<BrandFamily, ProfileSkin> = {
  HALV22: { ...BRAND_STYLES.HALV22, signOut: "outline" },
  TORVANE: { ...BRAND_STYLES.TORVANE, signOut: "text" },
  DUNMARK: { ...BRAND_STYLES.DUNMARK, signOut: "tint" },
  VELMORA: { ...BRAND_STYLES.VELMORA, signOut: "solid" },
  Q4HALV: { ...BRAND_STYLES.Q4HALV, signOut: "gold" },
  KIVENTA: { ...BRAND_STYLES.KIVENTA, signOut: "gold" },
  ZENTARO: { rows: "group", icon: "square", title: "caps", hasValueChips: true },
};

/** The iOS app ignores the start parameter. */
function detectProfileBrand(server: string): BrandFamily {
  const parameter = getPlatform().system === "ios" ? "" : startParameter();
  return findFamily(parameter, EVERY_TOKEN) ?? findFamily(server, EVERY_TOKEN) ?? "VELMORA";
}

/** The theme's variables in a brand's colours: a start parameter can choose another skin than the theme's own. */
function coloursOf(brand: BrandFamily, isDark: boolean): CSSProperties {
  const accents = themeAccents({ SERVER: brand, THEME_COLOR: "" });
  const palette = paletteOf(isDark ? "dark" : "light", accents);
  const variables = Object.entries({ ...palette, ...shadesOf(palette, accents) });
  return Object.fromEntries(variables.map(([name, value]) => [`--${name}`, value]));
}

export function useProfileBrand() {
  const brand = detectProfileBrand(useBrandConfig().SERVER);
  const isDark = useIsDark();
  // ZENTARO has no colours of its own.
  const colours = useMemo(
    () => (brand === "ZENTARO" ? undefined : coloursOf(brand, isDark)),
    [brand, isDark],
  );
  return { brand, skin: PROFILE_SKINS[brand], colours };
}
