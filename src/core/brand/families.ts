import { getBrandConfig } from "./brand";
import { BRANDS } from "./settings";

/** The brands' skins. ZENTARO is a skin without a backend of its own. */
export type BrandFamily = (typeof BRANDS)[number] | "ZENTARO";

/** A substring of a brand key, and the family it selects. */
export type BrandToken<F extends BrandFamily = BrandFamily> = readonly [token: string, family: F];

/**
 * The family of a brand key: the first token that the upper-cased key contains. Each caller has its own order, since
 * a key may contain two tokens ("Q4HALV" contains "HALV").
 */
export function findFamily<F extends BrandFamily>(
  key: string,
  tokens: readonly BrandToken<F>[],
): F | undefined {
  const upper = key.toUpperCase();
  return tokens.find(([token]) => upper.includes(token))?.[1];
}

export const KIV: BrandToken<"KIVENTA"> = ["KIV", "KIVENTA"];
export const Q4: BrandToken<"Q4HALV"> = ["Q4", "Q4HALV"];
export const DUN: BrandToken<"DUNMARK"> = ["DUN", "DUNMARK"];
export const TOR: BrandToken<"TORVANE"> = ["TOR", "TORVANE"];
export const VELMO: BrandToken<"VELMORA"> = ["VELMO", "VELMORA"];
export const HALV: BrandToken<"HALV22"> = ["HALV", "HALV22"];
export const ZEN: BrandToken<"ZENTARO"> = ["ZEN", "ZENTARO"];
/** The brands' own keys: the end of every list, so that a new brand is found there. */
export const OWN_KEYS: readonly BrandToken<StyledFamily>[] = BRANDS.map((key) => [key, key]);
/** For callers that distinguish all brands with a backend. */
export const STYLED_TOKENS: readonly BrandToken<StyledFamily>[] = [KIV, Q4, DUN, TOR, VELMO, ...OWN_KEYS];
/** For callers that distinguish all families. */
export const EVERY_TOKEN: readonly BrandToken[] = [DUN, ZEN, VELMO, TOR, KIV, Q4, HALV, ...OWN_KEYS];

/** The `theme`, else the `server` URL parameter. It only selects a skin, never an address or a path. */
export function startParameter(): string {
  const query = new URLSearchParams(window.location.search);
  return query.get("theme") || query.get("server") || "";
}

/** The brand whose styles the shared components and the gold-brand helpers use. */
export const resolveStyleBrand = (): StyledFamily =>
  styledFamily(startParameter() || getBrandConfig().SERVER);

/** The family whose toasts and component styles a brand key gets. */
export const styledFamily = (key: string): StyledFamily => findFamily(key, STYLED_TOKENS) ?? "HALV22";

/** A brand's style options: a new brand is one more row. Accents are six-digit hex. */
export interface BrandSkin {
  accent: string;
  /** The accent on light backgrounds, if different. */
  accentLight?: string;
  /** The accent in dark mode, if different. */
  accentDark?: string;
  /** The text colour on an accent fill, if not white. */
  onAccent?: string;
  /** Rows of lists: cards of their own, the same with thin borders, flat rows divided by rules, or one block of rows. */
  rows: "cards" | "cardsBorder" | "lines" | "group";
  icon: "circle" | "plain" | "square" | "smallSquare";
  title: "caps" | "spaced" | "bold" | "gold";
  summary: "solid" | "tint" | "outline" | "gold";
  /** The palette colour of the page background; the gold brands have their own black and white. */
  page?: "background" | "surface";
  toast: "bar" | "pill" | "tile" | "stripe" | "gold";
}

const GOLD: BrandSkin = {
  accent: "#D4A537",
  accentLight: "#A67C1A",
  onAccent: "#000",
  rows: "lines",
  icon: "plain",
  title: "gold",
  summary: "gold",
  toast: "gold",
};

/** The families that the theme, the toasts and the shared components distinguish. */
export type StyledFamily = Exclude<BrandFamily, "ZENTARO">;

export const BRAND_STYLES: Record<StyledFamily, BrandSkin> = {
  HALV22: {
    accent: "#435abd",
    accentDark: "#6d82e0",
    rows: "cards",
    icon: "circle",
    title: "caps",
    summary: "solid",
    page: "background",
    toast: "bar",
  },
  TORVANE: {
    accent: "#1E4FD8",
    accentDark: "#4f78ee",
    rows: "lines",
    icon: "plain",
    title: "spaced",
    summary: "tint",
    page: "surface",
    toast: "pill",
  },
  DUNMARK: {
    accent: "#435abd",
    accentDark: "#6d82e0",
    rows: "cardsBorder",
    icon: "square",
    title: "bold",
    summary: "outline",
    page: "background",
    toast: "tile",
  },
  VELMORA: {
    accent: "#2563EB",
    rows: "group",
    icon: "smallSquare",
    title: "caps",
    summary: "solid",
    page: "background",
    toast: "stripe",
  },
  Q4HALV: GOLD,
  KIVENTA: GOLD,
};

/** How each brand writes its name: in two parts for headers, and as a word. */
interface BrandName {
  name: string;
  parts: readonly [string, string];
}

export const BRAND_NAMES: Record<BrandFamily, BrandName> = {
  VELMORA: { name: "Velmora", parts: ["VELMO", "RA"] },
  HALV22: { name: "Halv22", parts: ["HALV", "22"] },
  TORVANE: { name: "Torvane", parts: ["TOR", "VANE"] },
  DUNMARK: { name: "Dunmark", parts: ["DUN", "MARK"] },
  Q4HALV: { name: "Q4 Halv", parts: ["Q4", "HALV"] },
  KIVENTA: { name: "Kiventa", parts: ["KIV", "ENTA"] },
  ZENTARO: { name: "Zentaro", parts: ["ZEN", "TARO"] },
};

/** A brand's logo in the build. */
export const logoOf = (brand: StyledFamily): string => `./brands/${brand.toLowerCase()}.svg`;

const GOLD_BRANDS = {
  Q4HALV: {
    ...BRAND_NAMES.Q4HALV,
    key: "Q4HALV",
    caps: "Q4 HALV",
    short: "q4Halv",
    logo: logoOf("Q4HALV"),
  },
  KIVENTA: {
    ...BRAND_NAMES.KIVENTA,
    key: "KIVENTA",
    caps: "KIVENTA",
    short: "Kiventa",
    logo: logoOf("KIVENTA"),
  },
};

export const isGoldBrand = (key: string = resolveStyleBrand()): boolean =>
  Object.hasOwn(GOLD_BRANDS, key.toUpperCase());

export const getGoldBrand = () => GOLD_BRANDS[resolveStyleBrand() === "KIVENTA" ? "KIVENTA" : "Q4HALV"];
