import { writeToCache } from "../platform/cache-file";
import { getPlatform } from "../platform/platform";
import { readUrl } from "../read";

const LARGEST = 2_000_000;

/** An external image is fetched over HTTPS or not at all. */
export const secureAddress = (address: string): string | undefined =>
  readUrl(address)?.protocol === "https:" ? address : undefined;

/** The URI of an image in the phone's cache, downloaded first if necessary; undefined on failure. */
export async function cachedPicture(address: string): Promise<string | undefined> {
  const name = (new URL(address).pathname.split("/").pop() ?? "").replace(/[^\w.]/g, "");
  const path = `nicon_${name}`;
  try {
    const kept = await getPlatform()
      .files?.stat({ path, directory: "CACHE" })
      .catch(() => undefined);
    if (kept) return kept.uri;
    const response = await fetch(address);
    const picture = await response.blob();
    if (!response.ok || picture.size > LARGEST) return undefined;
    return await writeToCache(path, picture);
  } catch {
    return undefined;
  }
}
