import type { Brand } from "../settings.ts";

/**
 * The entry key determines the brand, since brands may share a host. A key used on another brand's host is refused;
 * a host that belongs to no brand (such as 127.0.0.1) accepts any key.
 */
export function brandOf(brands: Brand[], entryKey: string | undefined, host = ""): Brand | undefined {
  const hostname = host.replace(/:\d+$/, "").toLowerCase();
  const brand = brands.find((candidate) => candidate.entryKey === entryKey);
  const addressOfOthers = brands.some((other) => other.host === hostname) && brand?.host !== hostname;
  return addressOfOthers ? undefined : brand;
}
