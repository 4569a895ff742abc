import { getPlatform } from "../platform/platform";

/** The address when it is one of the web, or of the store in the Android app; undefined for anything else. */
export function outsideAddress(address: string): string | undefined {
  const schemes = ["https:", "http:", ...(getPlatform().system === "android" ? ["market:"] : [])];
  return URL.canParse(address) && schemes.includes(new URL(address).protocol) ? address : undefined;
}

/**
 * Opens an outside page: inside the phone app where it can, else in a window that knows nothing of this one.
 * False when it is no address to open.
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
    // The system's browser takes it.
  }
  window.open(url, kind === "phone" ? "_system" : "_blank", "noopener,noreferrer");
  return true;
}
