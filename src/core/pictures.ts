import { text } from "./read";

/**
 * The address of a picture that another account supplied, for an `img` element: an HTTPS address, a data address of a
 * raster picture, or the bare Base64 of a PNG. Anything else gives "".
 */
export function readPicture(value: unknown): string {
  const picture = text(value).trim();
  if (/^(https:\/\/|data:image\/(png|jpe?g|webp|gif|avif|bmp|heic)[;,])/i.test(picture)) return picture;
  return picture && !picture.includes(":") ? `data:image/png;base64,${picture}` : "";
}
