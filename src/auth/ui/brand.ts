import { type CSSProperties, useMemo } from "react";
import { getSelectedBrand, useBrandConfig } from "@/core/brand/brand";
import { BRAND_TABLE, type Brand, isLeftOut } from "@/core/brand/brands";
import { EVERY_TOKEN, findFamily, startParameter } from "@/core/brand/families";
import { getPlatform } from "@/core/platform/platform";
import { styleValues, themeAccents } from "@/core/theme/palette";
import { useIsDark } from "@/core/theme/ThemeProvider";

/** A brand record. `KEY` selects the logo; only records of the brand table have one. */
export type BrandRecord = Brand & { KEY?: string };

/** The broker that the sign-in screens show and send their requests to. */
export interface SignInBrand {
  /** Selects the skin, and is the `server` of every request, which goes to that brand's backend. */
  key: string;
  record: BrandRecord;
}

/** The brand named in the URL, if the build has it, else the active one. The iOS app has no URL parameters. */
export function useSignInBrand(): SignInBrand {
  const activeBrand = useBrandConfig();
  const named = getPlatform().system === "ios" ? "" : startParameter().trim().toUpperCase();
  const family = findFamily(named, EVERY_TOKEN) ?? named;
  const key = family && !isLeftOut(family) ? family : activeBrand.SERVER.toUpperCase();
  const row = (server: string) => BRAND_TABLE.find((brand) => brand.SERVER === server);
  return { key, record: row(key) ?? getSelectedBrand() ?? row(activeBrand.SERVER) ?? activeBrand };
}

/** CSS variables for a brand that only the URL names, since the theme follows the active brand. */
export function useBrandColours(): CSSProperties | undefined {
  const { key } = useSignInBrand();
  const activeBrand = useBrandConfig();
  const isDark = useIsDark();
  return useMemo(() => {
    if (key === activeBrand.SERVER) return undefined;
    return styleValues(isDark ? "dark" : "light", themeAccents({ ...activeBrand, SERVER: key }));
  }, [key, activeBrand, isDark]);
}
