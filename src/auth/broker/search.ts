import { BRAND_TABLE, type BrandRow } from "@/core/brand/brands";

export const normaliseBrandText = (text: string): string => text.toLowerCase().replace(/[\s._-]/g, "");

/** The exact terms that find a broker: name, server or domain. */
const brandSearchKeys = ({ APP_NAME, KEY, SERVER, DOMAIN }: BrandRow): string[] =>
  [APP_NAME, KEY, SERVER, `${SERVER}live`, `${SERVER}demo`, DOMAIN].map(normaliseBrandText);

/** Brokers are found by their full name only, so that the list cannot be browsed. */
export function findBrokers(typed: string): BrandRow[] {
  const query = normaliseBrandText(typed);
  return query ? BRAND_TABLE.filter((brand) => brandSearchKeys(brand).includes(query)) : [];
}
