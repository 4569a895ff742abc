import { deviceStore } from "../platform/storage";
import { getBrandConfig } from "./brand";

/** The brands' looks. ZENTARO is a skin without a backend of its own. */
export type BrandFamily = "VELMORA" | "HALV22" | "TORVANE" | "DUNMARK" | "Q4HALV" | "KIVENTA" | "ZENTARO";

/** A word of a brand key, and the family it stands for. */
export type BrandToken = readonly [token: string, family: BrandFamily];

/**
 * The family of a brand key: the first token that the upper-cased key contains.
 * Each place keeps its own order, since a key may contain two of them ("Q4HALV" contains "HALV").
 */
export function findFamily(key: string, tokens: readonly BrandToken[]): BrandFamily | undefined {
  const upper = key.toUpperCase();
  return tokens.find(([token]) => upper.includes(token))?.[1];
}

export const KIV: BrandToken = ["KIV", "KIVENTA"];
export const Q4: BrandToken = ["Q4", "Q4HALV"];
export const DUN: BrandToken = ["DUN", "DUNMARK"];
export const TOR: BrandToken = ["TOR", "TORVANE"];
export const VELMO: BrandToken = ["VELMO", "VELMORA"];
export const HALV: BrandToken = ["HALV", "HALV22"];
export const ZEN: BrandToken = ["ZEN", "ZENTARO"];

/** The `theme`, else the `server` parameter of the page address. It picks looks, never an address or a path. */
export function startParameter(): string {
  const query = new URLSearchParams(window.location.search);
  return query.get("theme") || query.get("server") || "";
}

/** The style brand, by which the style kit and the gold-brand helpers choose their looks. */
export function resolveStyleBrand(): BrandFamily {
  const key = startParameter() || getBrandConfig().SERVER || deviceStore.get("server") || "";
  return findFamily(key, [KIV, Q4, DUN, TOR, VELMO]) ?? "HALV22";
}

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

export interface GoldBrand {
  key: "Q4HALV" | "KIVENTA";
  name: string;
  caps: string;
  short: string;
  parts: readonly [string, string];
  logo: string;
}

export const GOLD_BRANDS: Record<GoldBrand["key"], GoldBrand> = {
  Q4HALV: {
    key: "Q4HALV",
    name: "Q4 Halv",
    caps: "Q4 HALV",
    short: "q4Halv",
    parts: ["Q4", "HALV"],
    logo: "./brands/q4halv.svg",
  },
  KIVENTA: {
    key: "KIVENTA",
    name: "Kiventa",
    caps: "KIVENTA",
    short: "Kiventa",
    parts: ["KIV", "ENTA"],
    logo: "./brands/kiventa.svg",
  },
};

export const isGoldBrand = (key: string = resolveStyleBrand()): boolean =>
  ["Q4HALV", "KIVENTA"].includes(key.toUpperCase());

export const getGoldBrand = (): GoldBrand =>
  resolveStyleBrand() === "KIVENTA" ? GOLD_BRANDS.KIVENTA : GOLD_BRANDS.Q4HALV;
