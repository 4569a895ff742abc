import { BRAND_TABLE, type BrandRow } from "@/core/brand/brands";

export const normaliseBrandText = (text: string): string => text.toLowerCase().replace(/[\s._-]/g, "");

/** The exact forms by which a broker is found: his name, server or domain. */
const brandSearchKeys = ({ APP_NAME, KEY, SERVER, DOMAIN }: BrandRow): string[] =>
  [APP_NAME, KEY, SERVER, `${SERVER}live`, `${SERVER}demo`, DOMAIN].map(normaliseBrandText);

/** Brokers are found by their full name only: the list is nobody's to browse. */
export function findBrokers(typed: string): BrandRow[] {
  const query = normaliseBrandText(typed);
  return query ? BRAND_TABLE.filter((brand) => brandSearchKeys(brand).includes(query)) : [];
}
