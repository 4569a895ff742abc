import settings from "#settings";
import { type BrandSettings, BRANDS as KEYS } from "./settings";

/** One white-label brand. */
export interface Brand extends BrandSettings {
  APP_NAME: string;
  /** Brand key: the server name that sessions and requests carry. */
  SERVER: string;
  LOGO: string;
  THEME_COLOR: string;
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

/** What a chosen brand changes in the active configuration. */
export const connectionOf = ({
  SERVER,
  API_BASE_URL,
  WEB_SOCKET,
  ENTRYKEY,
  DOMAIN,
  WEBSITE_LINK,
}: BrandRow) => ({
  SERVER,
  API_BASE_URL,
  WEB_SOCKET,
  ENTRYKEY,
  DOMAIN,
  WEBSITE_LINK,
});

const NAMES: Record<(typeof KEYS)[number], Pick<BrandRow, "KEY" | "APP_NAME" | "THEME_COLOR">> = {
  VELMORA: { KEY: "Velmora", APP_NAME: "Velmora", THEME_COLOR: "#2563EB" },
  HALV22: { KEY: "Halv22", APP_NAME: "Halv22", THEME_COLOR: "#435abd" },
  TORVANE: { KEY: "Torvane", APP_NAME: "Torvane", THEME_COLOR: "#435abd" },
  DUNMARK: { KEY: "Dunmark", APP_NAME: "Dunmark", THEME_COLOR: "#435abd" },
  Q4HALV: { KEY: "Q4Halv", APP_NAME: "q4Halv", THEME_COLOR: "#1E6BFF" },
  KIVENTA: { KEY: "Kiventa", APP_NAME: "Kiventa", THEME_COLOR: "#000000" },
};
const BRANDS = KEYS.map((SERVER) => ({ ...NAMES[SERVER], SERVER }));

/** The brands of this build: those that the settings name. */
export const BRAND_TABLE: readonly BrandRow[] = BRANDS.flatMap((brand) => {
  const own = settings.brands[brand.SERVER];
  return own ? { ...own, ...brand, LOGO: `${own.API_BASE_URL}/public/Logo/${brand.KEY}.png` } : [];
});

/** Whether a server name stands for a brand that this build does not have. */
export const isLeftOut = (server: string): boolean =>
  BRANDS.some(({ SERVER }) => SERVER === server) && !settings.brands[server];

/** Has the addresses of the first brand. */
export const DEFAULT_BRAND_CONFIG: BrandConfig = {
  ...connectionOf(BRAND_TABLE[0] as BrandRow),
  APP_NAME: "Velmora",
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
