import { getPlatform } from "../platform/platform";
import { failureText } from "../read";

export interface SharedLink {
  title: string;
  text: string;
  url: string;
}

/**
 * Opens the device's share sheet. False when there is none or it refused, as most do for a link that is no web
 * address; closing it is no failure.
 */
export async function openShareSheet(link: SharedLink): Promise<boolean> {
  const sheet = getPlatform().share ?? ("share" in navigator ? navigator : undefined);
  if (!sheet) return false;
  try {
    await sheet.share(link);
    return true;
  } catch (failure) {
    if (/cancel|abort/i.test(String(failure))) return true;
    console.warn("The link could not be shared:", failureText(failure));
    return false;
  }
}
