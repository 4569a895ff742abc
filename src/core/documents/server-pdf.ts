import { getBrandConfig } from "../brand/brand";
import { openAddress } from "../device/open-address";
import { writeToFolder } from "../platform/cache-file";
import { isPhoneApp } from "../platform/platform";
import { failureText, readUrl } from "../read";
import { cleanFileName, type Delivery, deliverFile, download, type ShareTitles } from "./deliver";

/** True for an http(s) address on the brand's API host. No other address from the backend is opened or fetched. */
export function isServerAddress(url: string): boolean {
  const { protocol = "", origin } = readUrl(url) ?? {};
  return (
    /^https?:$/.test(protocol) && origin === new URL(getBrandConfig().API_BASE_URL, location.href).origin
  );
}

/** "opened": the file could not be fetched or stored, so its address was handed to the browser. */
type Outcome = Delivery | "stored" | "opened" | "failed";

/** The bytes of a PDF made by the backend; undefined when the address holds anything else. Rejects without a response. */
export async function fetchPdf(url: string): Promise<Blob | undefined> {
  if (!isServerAddress(url)) return undefined;
  const response = await fetch(url, { credentials: "omit", referrerPolicy: "no-referrer" });
  const file = new Blob([await response.arrayBuffer()], { type: "application/pdf" });
  return response.ok && (await file.slice(0, 1024).text()).includes("%PDF-") ? file : undefined;
}

/**
 * Saves a PDF made by the backend: as a download, or in the phone app into the Documents folder (through the share sheet
 * when `share` is given). Shows no toast and never rejects. A caller that needs the bytes too passes them as `fetched`.
 */
export async function saveFetchedPdf(
  url: string,
  name: string,
  share?: ShareTitles,
  fetched: Blob | Promise<Blob | undefined> = fetchPdf(url),
): Promise<Outcome> {
  const fileName = cleanFileName(name);
  try {
    const file = await fetched;
    if (!file) return "failed";
    if (share || !isPhoneApp()) return await deliverFile(file, fileName, share ?? { title: fileName });
    await writeToFolder("DOCUMENTS", fileName, file);
    return "stored";
  } catch (failure) {
    console.warn("PDF download error:", failureText(failure));
    if (isPhoneApp()) await openAddress(url);
    else download(url, fileName, "_blank");
    return "opened";
  }
}
