/** The keys of the brands. */
export const BRANDS = ["VELMORA", "HALV22", "TORVANE", "DUNMARK", "Q4HALV", "KIVENTA"] as const;

/** The settings file of a build (`brands.json`, or the file that `BRANDS_FILE` names). */
export interface Settings {
  services: {
    /** Answers a plain GET with the caller's address and approximate position. */
    ipLocation: string;
    reverseGeocoding: string;
    /** The base address of a map site that can be embedded; https only, except on localhost. */
    map: string;
    /** Click-to-chat addresses; the phone number or user name is appended. */
    whatsAppChat: string;
    telegramChat: string;
    /** The video platform's embeddable player, the same on its privacy-enhanced host, and its watch page up to the video id. */
    videoPlayer: string;
    videoPlayerPrivate: string;
    videoWatch: string;
    /** The public share links of the two messengers, without a query. */
    whatsAppShare: string;
    telegramShare: string;
  };
  /** The password of new accounts, as welcome messages print it: `general`, or a brand key with a value of its own. */
  accountPasswords?: Record<string, string>;
  /** By brand key. A brand that is left out does not exist in the build. */
  brands: Record<string, BrandSettings>;
}

export interface BrandSettings {
  API_BASE_URL: string;
  WEB_SOCKET: string;
  ENTRYKEY: string;
  DOMAIN: string;
  /** The brand's website, if it is not at its domain. */
  WEBSITE_LINK?: string;
}
