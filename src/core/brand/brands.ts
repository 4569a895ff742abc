import settings from "#settings";
import type { BrandSettings } from "./settings";

/** One white-label brand. */
export interface Brand extends BrandSettings {
  APP_NAME: string;
  /** Brand key: the server name that sessions and requests carry. */
  SERVER: string;
  LOGO: string;
  THEME_COLOR: string;
  WEBSITE_LINK?: string;
}

export interface BrandRow extends Brand {
  /** The brand key as it is shown. */
  KEY: string;
}

/** The active brand, with the page's icons. */
export interface BrandConfig extends Brand {
  ICO: string;
  LOGO192: string;
  LOGO512: string;
}

const unset: BrandSettings = { API_BASE_URL: "", WEB_SOCKET: "", ENTRYKEY: "", DOMAIN: "" };

function row(KEY: string, APP_NAME: string, THEME_COLOR: string): BrandRow {
  const SERVER = KEY.toUpperCase();
  const brand = settings.brands[SERVER] ?? unset;
  return {
    ...brand,
    KEY,
    APP_NAME,
    SERVER,
    THEME_COLOR,
    LOGO: `${brand.API_BASE_URL}/public/Logo/${KEY}.png`,
  };
}

export const BRAND_TABLE: readonly BrandRow[] = [
  row("Velmora", "Velmora", "#2563EB"),
  row("Halv22", "Halv22", "#435abd"),
  row("Torvane", "Torvane", "#435abd"),
  row("Dunmark", "Dunmark", "#435abd"),
  row("Q4Halv", "q4Halv", "#1E6BFF"),
  row("Kiventa", "Kiventa", "#000000"),
];

export const DEFAULT_BRAND_CONFIG: BrandConfig = {
  ...(settings.brands.VELMORA ?? unset),
  APP_NAME: "Velmora",
  SERVER: "VELMORA",
  LOGO: "./logo.png",
  ICO: "./favicon.ico",
  LOGO192: "./logo192.png",
  LOGO512: "./logo512.png",
  THEME_COLOR: "#2563EB",
};

export const services = settings.services;

/** The default password of new accounts: the brand's own if it has one, else the general one. */
export function defaultAccountPassword(server?: string): string | undefined {
  const passwords = settings.accountPasswords ?? {};
  return (server && passwords[server.trim().toUpperCase()]) || passwords.general;
}
