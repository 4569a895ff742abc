import type { Brand } from "@/core/brand/brands";

/** The values of the brand placeholders in the legal texts. */
export interface BrandWords {
  appName: string;
  legalName: string;
  website: string;
  legalMail: string;
  removeMail: string;
  optOutMail: string;
}

export function brandWords(brand: Partial<Brand>, host: string): BrandWords {
  const ownDomain = brand.APP_NAME ? `${brand.APP_NAME.toLowerCase()}.com` : "localhost";
  const found = brand.DOMAIN || (host === "localhost" ? "" : host) || ownDomain;
  // A missing setting may have been stored as the text "null" or "undefined".
  const domain = found === "null" || found === "undefined" ? ownDomain : found;
  const appName = brand.APP_NAME || "Platform";
  return {
    appName,
    legalName: `${appName} Private Limited`,
    website: brand.WEBSITE_LINK || `https://${domain}`,
    legalMail: `legal@${domain}`,
    removeMail: `remove@${domain}`,
    optOutMail: `opt-out@${domain}`,
  };
}

/** A text with the placeholders filled in and without markup, for searching and copying. */
export function plainWords(wording: string, words: BrandWords): string {
  return wording
    .replace(/\{(\w+)\}/g, (marker, name) => words[name as keyof BrandWords] ?? marker)
    .replaceAll("**", "");
}
