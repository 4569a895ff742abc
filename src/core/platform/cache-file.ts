import { getPlatform } from "./platform";

/** The bytes in the form in which the native bridge takes them. */
function base64(bytes: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).split(",")[1] ?? "");
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(bytes);
  });
}

/** Writes a file into the phone app's cache folder and gives its address there. */
export async function writeToCache(path: string, bytes: Blob): Promise<string> {
  const { files } = getPlatform();
  if (!files) throw new Error("Files are not available here");
  const data = await base64(bytes);
  return (await files.writeFile({ path, data, directory: "CACHE", recursive: true })).uri;
}
