import type { Box, Pixels } from "./pixels";

export interface Picture {
  image: HTMLImageElement;
  width: number;
  height: number;
}

/** The shorter side of a vector picture that states no size. */
const DEFAULT_SIDE = 512;

/** Browsers give such a picture a size of their own, often too small for a logo. */
async function withSize(file: Blob): Promise<Blob> {
  if (file.type !== "image/svg+xml") return file;
  const { documentElement: root } = new DOMParser().parseFromString(await file.text(), file.type);
  const [, , width = 1, height = 1] = (root.getAttribute("viewBox") ?? "").split(/[\s,]+/).map(Number);
  const isSized = ["width", "height"].every((side) =>
    /^[\d.]+(px|pt|pc|mm|cm|in)?$/.test(root.getAttribute(side) ?? ""),
  );
  if (isSized || !(width > 0 && height > 0)) return file;
  const scale = DEFAULT_SIDE / Math.min(width, height);
  root.setAttribute("width", String(width * scale));
  root.setAttribute("height", String(height * scale));
  return new Blob([new XMLSerializer().serializeToString(root)], { type: file.type });
}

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
  image.src = await toDataUrl(await withSize(file));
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
