import { type CSSProperties, useMemo } from "react";
import { getSelectedBrand, useBrandConfig } from "@/core/brand/brand";
import { BRAND_TABLE, type Brand } from "@/core/brand/brands";
import { EVERY_TOKEN, findFamily, startParameter } from "@/core/brand/families";
import { getPlatform } from "@/core/platform/platform";
import { styleValues, themeAccents } from "@/core/theme/palette";
import { useIsDark } from "@/core/theme/ThemeProvider";

/** A brand's record. `KEY` names its picture; a record from elsewhere than the brand table has none. */
export type BrandRecord = Brand & { KEY?: string };

/** What the sign-in screens show and ask for: the visitor's broker. */
export interface SignInBrand {
  /** Picks the skin and is the `server` of every request, which goes to that brand's backend. */
  key: string;
  record: BrandRecord;
}

/** The brand that the page's address names, else the one in force. An iPhone's app has no address to name one. */
export function useSignInBrand(): SignInBrand {
  const inForce = useBrandConfig();
  const named = getPlatform().system === "ios" ? "" : startParameter().trim().toUpperCase();
  const key = named ? (findFamily(named, EVERY_TOKEN) ?? named) : inForce.SERVER.toUpperCase();
  const row = (server: string) => BRAND_TABLE.find((brand) => brand.SERVER === server);
  return { key, record: row(key) ?? getSelectedBrand() ?? row(inForce.SERVER) ?? inForce };
}

/** The style values of a brand that only the page's address names: the theme follows the one in force. */
export function useBrandColours(): CSSProperties | undefined {
  const { key } = useSignInBrand();
  const inForce = useBrandConfig();
  const isDark = useIsDark();
  return useMemo(() => {
    if (key === inForce.SERVER) return undefined;
    return styleValues(isDark ? "dark" : "light", themeAccents({ ...inForce, SERVER: key }));
  }, [key, inForce, isDark]);
}
