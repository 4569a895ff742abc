import type { BrandConfig } from "@/core/brand/brands";
import { type BrandFamily, type BrandToken, findFamily, KIV, Q4 } from "@/core/brand/families";

/** The colour of each brand's splash. The order decides for a key that contains two of the names. */
export const SPLASH_COLOURS: Record<BrandFamily, string> = {
  HALV22: "#435abd",
  TORVANE: "#1E4FD8",
  DUNMARK: "#22A447",
  ZENTARO: "#2563EB",
  VELMORA: "#2563EB",
  Q4HALV: "#D4A537",
  KIVENTA: "#D4A537",
};

const FAMILIES = Object.keys(SPLASH_COLOURS) as BrandFamily[];
const TOKENS: readonly BrandToken[] = [KIV, Q4, ...FAMILIES.map((family) => [family, family] as const)];

/** The brand of the splash: the application's name takes precedence over the brand key. */
export function splashBrand({ APP_NAME, SERVER }: Pick<BrandConfig, "APP_NAME" | "SERVER">) {
  const name = APP_NAME.replace(/[^a-z0-9]/gi, "").toUpperCase();
  return FAMILIES.find((family) => family === name) ?? findFamily(SERVER, TOKENS);
}
