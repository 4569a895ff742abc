import { getPlatform } from "../platform/platform";
import { readUrl } from "../read";

/** The URL if it is a web address, or a store link in the Android app; undefined for anything else. */
export function outsideAddress(address: string): string | undefined {
  const schemes = ["https:", "http:", ...(getPlatform().system === "android" ? ["market:"] : [])];
  return schemes.includes(readUrl(address)?.protocol ?? "") ? address : undefined;
}

/**
 * Opens an external page: in the in-app browser where there is one, else in a window without an opener. False when
 * the URL is not allowed.
 */
export async function openAddress(address: string): Promise<boolean> {
  const url = outsideAddress(address);
  if (!url) return false;
  const { kind, inAppBrowser } = getPlatform();
  try {
    if (inAppBrowser && !url.startsWith("market:")) {
      await inAppBrowser.open({ url });
      return true;
    }
  } catch {
    // Fall back to the system browser.
  }
  window.open(url, kind === "phone" ? "_system" : "_blank", "noopener,noreferrer");
  return true;
}
