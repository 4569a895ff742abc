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

/** Writes a file into the phone app's cache folder and returns its URI. */
export async function writeToCache(path: string, bytes: Blob): Promise<string> {
  const { files } = getPlatform();
  if (!files) throw new Error("Files are not available here");
  const data = await base64(bytes);
  return (await files.writeFile({ path, data, directory: "CACHE", recursive: true })).uri;
}
