import { writeToCache } from "../platform/cache-file";
import { getPlatform, isPhoneApp } from "../platform/platform";
import { failureText } from "../read";

/** File names contain account names, which must not be able to add a path or hide the file. */
export function cleanFileName(name: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: removing them is the point
  return name.replace(/[\u0000-\u001f\u007f/\\:*?"<>|]/g, "_").replace(/^\.+/, "");
}

export type Delivery = "shared" | "downloaded" | "cancelled";

export interface ShareTitles {
  title: string;
  text?: string;
  dialogTitle?: string;
}

/**
 * Delivers a file through the share sheet in the phone app and as a download elsewhere. Rejects on failure;
 * dismissing the share sheet is not one.
 */
export async function deliverFile(file: Blob, name: string, titles: ShareTitles): Promise<Delivery> {
  const fileName = cleanFileName(name);
  if (isPhoneApp()) return share(file, fileName, titles);
  const url = URL.createObjectURL(file);
  setTimeout(URL.revokeObjectURL, 2000, url);
  download(url, fileName);
  return "downloaded";
}

async function share(file: Blob, fileName: string, titles: ShareTitles): Promise<Delivery> {
  const sheet = getPlatform().share;
  if (!sheet) throw new Error("Sharing is not available here");
  await requestStoragePermission();
  const url = await writeToCache(fileName, file);
  try {
    await sheet.share({ ...titles, url, files: [url] });
    return "shared";
  } catch (failure) {
    if (/cancel|abort/i.test(String(failure))) return "cancelled";
    throw failure;
  }
}

async function requestStoragePermission(): Promise<void> {
  const { files } = getPlatform();
  try {
    const permission = await files?.checkPermissions();
    if (permission?.publicStorage.startsWith("prompt")) await files?.requestPermissions();
  } catch (failure) {
    console.warn("Permission check skipped:", failureText(failure));
  }
}

export function download(url: string, fileName: string, target = ""): void {
  const link = Object.assign(document.createElement("a"), { href: url, download: fileName, target });
  link.rel = "noopener noreferrer";
  document.body.append(link);
  link.click();
  link.remove();
}
