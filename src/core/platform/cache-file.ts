import { getPlatform } from "./platform";

/** The native bridge takes file contents in base64. */
function base64(bytes: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).split(",")[1] ?? "");
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(bytes);
  });
}

/** Writes a file into one of the phone app's folders and returns its address. */
export async function writeToFolder(
  directory: "CACHE" | "DOCUMENTS",
  path: string,
  bytes: Blob,
): Promise<string> {
  const { files } = getPlatform();
  if (!files) throw new Error("Files are not available here");
  const data = await base64(bytes);
  return (await files.writeFile({ path, data, directory, recursive: true })).uri;
}

export const writeToCache = (path: string, bytes: Blob): Promise<string> =>
  writeToFolder("CACHE", path, bytes);
