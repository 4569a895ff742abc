import type { CSSProperties } from "react";
import { BRAND_STYLES, isGoldBrand, type StyledFamily } from "@/core/brand/families";
import { readable } from "@/core/theme/colour";

/** What every layout of the gate receives. */
export interface GateProps {
  gate: {
    rules: readonly { position: number; text: string }[];
    fetching: boolean;
    isChecked: boolean;
    setChecked: (isChecked: boolean) => void;
    onAccept: () => void;
  };
}

/** Overrides the theme's variables, so the shared controls inside take the brand's own accent. */
export function gateColours(
  brand: StyledFamily,
  isDark: boolean,
): CSSProperties & Record<`--${string}`, string> {
  const { accent, onAccent = "#fff" } = BRAND_STYLES[brand];
  const gold: Record<string, string> = isDark
    ? { "--background": "#000", "--card": "#111", "--border": "#2a2414" }
    : { "--background": "#fff" };
  return {
    "--primary": accent,
    "--brand-fill": accent,
    "--brand-ink": readable(accent, isDark ? "#1C222D" : "#F2F5F9"),
    "--on-brand": onAccent,
    ...(isGoldBrand(brand) && gold),
  };
}
