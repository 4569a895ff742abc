import { writeToCache } from "../platform/cache-file";
import { getPlatform, isPhoneApp } from "../platform/platform";
import { failureText } from "../read";

/** Names are built from account names: nothing in them may name a folder or hide the file. */
export function cleanFileName(name: string): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: control characters are what must go
  return name.replace(/[\u0000-\u001f\u007f/\\:*?"<>|]/g, "_").replace(/^\.+/, "");
}

type Delivery = "shared" | "downloaded" | "cancelled";

/** What the phone's share sheet says of the file. */
interface ShareTitles {
  title: string;
  text?: string;
  dialogTitle?: string;
}

/**
 * Hands a finished file to the user: through the share sheet in the phone app, as a download elsewhere. Rejects when
 * he did not get it; closing the share sheet is his own choice.
 */
export async function deliverFile(file: Blob, name: string, titles: ShareTitles): Promise<Delivery> {
  const fileName = cleanFileName(name);
  if (isPhoneApp()) return share(file, fileName, titles);
  download(file, fileName);
  return "downloaded";
}

async function share(file: Blob, fileName: string, titles: ShareTitles): Promise<Delivery> {
  const sheet = getPlatform().share;
  if (!sheet) throw new Error("Sharing is not available here");
  await askForStorage();
  const url = await writeToCache(fileName, file);
  try {
    await sheet.share({ ...titles, url, files: [url] });
    return "shared";
  } catch (failure) {
    if (/cancel|abort/i.test(failureText(failure))) return "cancelled";
    throw failure;
  }
}

async function askForStorage(): Promise<void> {
  const { files } = getPlatform();
  try {
    const permission = await files?.checkPermissions();
    if (permission?.publicStorage.startsWith("prompt")) await files?.requestPermissions();
  } catch (failure) {
    console.warn("Permission check skipped:", failureText(failure));
  }
}

function download(file: Blob, fileName: string): void {
  const link = document.createElement("a");
  link.href = URL.createObjectURL(file);
  link.download = fileName;
  document.body.append(link);
  link.click();
  link.remove();
  setTimeout(URL.revokeObjectURL, 2000, link.href);
}
