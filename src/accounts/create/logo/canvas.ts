import type { Box, Pixels } from "./pixels";

export interface Picture {
  image: HTMLImageElement;
  width: number;
  height: number;
}

/** The shorter side of a vector picture that states no size. */
const DEFAULT_SIDE = 512;

const ROOT = /<svg\b(?:"[^"]*"|'[^']*'|[^"'>])*>/;
const SIDES = /\s(?:width|height)\s*=\s*(?:"[^"]*"|'[^']*')/g;
const STATED = /=\s*["']\s*[\d.]+(px|pt|pc|mm|cm|in)?\s*["']$/;

/**
 * Browsers give such a picture a size of their own, often too small for a logo. It changes the text, since parsing the
 * file would report each event handler in it as a breach of the page's security policy.
 */
export function withSize(svg: string): string {
  const root = ROOT.exec(svg)?.[0] ?? "";
  const sides = root.match(SIDES) ?? [];
  const viewBox = /\sviewBox\s*=\s*["']\s*([^"']*)/.exec(root)?.[1] ?? "";
  const [, , width = 1, height = 1] = viewBox.split(/[\s,]+/).map(Number);
  if (!root || sides.filter((side) => STATED.test(side)).length === 2 || !(width > 0 && height > 0))
    return svg;
  const scale = DEFAULT_SIDE / Math.min(width, height);
  const size = `<svg width="${width * scale}" height="${height * scale}"`;
  return svg.replace(root, () => root.replace(SIDES, "").replace("<svg", size));
}

const isVector = ({ type }: Blob) => type === "image/svg+xml";

export const wholeBox = ({ width, height }: { width: number; height: number }): Box => ({
  left: 0,
  top: 0,
  width,
  height,
});

export const toDataUrl = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });

/** An SVG inside an image element can neither run scripts nor load other files. */
export async function decodePicture(file: Blob): Promise<Picture> {
  const image = new Image();
  image.src = await toDataUrl(
    isVector(file) ? new Blob([withSize(await file.text())], { type: file.type }) : file,
  );
  await image.decode();
  return { image, width: image.naturalWidth || DEFAULT_SIDE, height: image.naturalHeight || DEFAULT_SIDE };
}

export function createSurface(width: number, height: number): CanvasRenderingContext2D {
  const canvas = document.createElement("canvas");
  canvas.width = Math.max(1, Math.round(width));
  canvas.height = Math.max(1, Math.round(height));
  const surface = canvas.getContext("2d");
  if (!surface) throw new Error("No drawing surface");
  return surface;
}

/** Draws the part `from` of a picture into `to`. It clips, since a source rectangle is unreliable on an SVG. */
export function drawPart(
  surface: CanvasRenderingContext2D,
  picture: Picture,
  from: Box,
  to = wholeBox(surface.canvas),
) {
  const [scaleX, scaleY] = [to.width / from.width, to.height / from.height];
  surface.rect(to.left, to.top, to.width, to.height);
  surface.clip();
  surface.drawImage(
    picture.image,
    to.left - from.left * scaleX,
    to.top - from.top * scaleY,
    picture.width * scaleX,
    picture.height * scaleY,
  );
  return surface;
}

/** The whole picture, stretched to this size. */
export function sample(picture: Picture, width: number, height: number): Pixels {
  const surface = drawPart(createSurface(width, height), picture, wholeBox(picture));
  return surface.getImageData(0, 0, surface.canvas.width, surface.canvas.height);
}

export const toPng = ({ canvas }: CanvasRenderingContext2D) =>
  new Promise<Blob>((resolve, reject) =>
    canvas.toBlob((png) => (png ? resolve(png) : reject(new Error("Not encoded"))), "image/png"),
  );
