import type { Brand } from "../settings.ts";

/**
 * The brand of a request: its entry key decides, since brands may share an address. A key that comes in at the
 * address of another brand is refused; an address that belongs to no brand (such as 127.0.0.1) takes any key.
 */
export function brandOf(brands: Brand[], entryKey: string | undefined, host = ""): Brand | undefined {
  const hostname = host.replace(/:\d+$/, "").toLowerCase();
  const brand = brands.find((candidate) => candidate.entryKey === entryKey);
  const addressOfOthers = brands.some((other) => other.host === hostname) && brand?.host !== hostname;
  return addressOfOthers ? undefined : brand;
}
