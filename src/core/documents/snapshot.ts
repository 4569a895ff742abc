import type { Capture } from "./capture";
import type { PdfDocument } from "./pdf";

/** Images of a block as it is on screen. Only rendered rows are captured, so the block must not be virtualised. */

const JPEG_QUALITY = 0.98;
/** Browsers cap the size of a canvas; a long block gets the first scale that fits. Below the last, text is unreadable. */
const SCALES = [2, 1.5, 1, 0.75];
const MAX_JPEG_SIDE = 65_500;
/** A long block is drawn in strips of this height, so the page stays responsive. */
const STRIP_HEIGHT = 1800;
const PAGE_MARGIN = 5;
/** At full quality a page weighs over a megabyte, so a PDF of more pages is drawn at 180 dpi and compressed harder. */
const FULL_QUALITY_PAGES = 4;
const LIGHT_PAGE = { pixelsAcross: 1417, quality: 0.8 };

/** Undefined when the browser cannot hold a canvas of that size. */
function createCanvas(width: number, height: number): CanvasRenderingContext2D | undefined {
  const canvas = document.createElement("canvas");
  canvas.width = Math.ceil(width);
  canvas.height = Math.ceil(height);
  const context = canvas.height <= MAX_JPEG_SIDE && canvas.getContext("2d", { willReadFrequently: true });
  if (!context) return undefined;
  context.fillStyle = "white";
  context.fillRect(0, canvas.height - 1, 1, 1);
  // An oversized canvas raises no error: it just stays blank.
  return context.getImageData(0, canvas.height - 1, 1, 1).data[3] === 0 ? undefined : context;
}

interface Encoding {
  scale: number;
  type: "png" | "jpeg";
  quality: number;
}

/** The block from `top` to `bottom` as a picture; null when that is too large for the browser. */
async function encode(source: Capture, top: number, bottom: number, { scale, type, quality }: Encoding) {
  const context = createCanvas(source.width * scale, (bottom - top) * scale);
  if (!context) return null;
  context.fillStyle = source.background;
  for (let from = top; from < bottom; from += STRIP_HEIGHT) {
    const image = await source.imageOf(from, Math.min(from + STRIP_HEIGHT, bottom));
    const y = Math.floor((from - top) * scale);
    const strip = new Path2D();
    strip.rect(0, y, context.canvas.width, Math.ceil(STRIP_HEIGHT * scale) + 1);
    context.save();
    context.clip(strip);
    context.fill(strip);
    context.drawImage(image, 0, -top * scale, source.width * scale, source.height * scale);
    context.restore();
    // Reading a pixel makes the browser paint this strip now, instead of all of them at the end.
    context.getImageData(0, y, 1, 1);
  }
  return new Promise<Blob | null>((resolve) => context.canvas.toBlob(resolve, `image/${type}`, quality));
}

/** The whole block as one image, at twice its size where that fits. */
export async function snapshot(source: Capture, type: Encoding["type"] = "png"): Promise<Blob> {
  for (const scale of SCALES) {
    const file = await encode(source, 0, source.height, { scale, type, quality: JPEG_QUALITY });
    if (file) return file;
  }
  throw new Error("The block is too large for one image");
}

/** Where each page ends: at the last row boundary in its lower half, else at its full height. */
export function pageBreaks(height: number, pageHeight: number, rowEnds: readonly number[]): number[] {
  const breaks: number[] = [];
  for (let top = 0; height - top > pageHeight; top = breaks.at(-1) ?? height) {
    const limit = top + pageHeight;
    const candidates = rowEnds.filter((end) => end > top + pageHeight / 2 && end <= limit);
    breaks.push(candidates.length > 0 ? Math.max(...candidates) : limit);
  }
  return [...breaks, height];
}

/** The block on as many A4 pages as it needs, without splitting a row. */
export const snapshotPdf = (source: Capture): PdfDocument => ({
  async draw(pages) {
    const width = pages.width - 2 * PAGE_MARGIN;
    const mmPerPixel = width / source.width;
    const pageEnds = pageBreaks(source.height, (pages.height - 2 * PAGE_MARGIN) / mmPerPixel, source.rowEnds);
    const resolution =
      pageEnds.length > FULL_QUALITY_PAGES
        ? { scale: Math.min(2, LIGHT_PAGE.pixelsAcross / source.width), quality: LIGHT_PAGE.quality }
        : { scale: 2, quality: JPEG_QUALITY };
    let top = 0;
    for (const [index, end] of pageEnds.entries()) {
      pages.beginPart(index, pageEnds.length);
      const picture = await encode(source, top, end, { ...resolution, type: "jpeg" });
      if (!picture) throw new Error("A page could not be rendered");
      if (top > 0) pages.addPage();
      pages.picture(picture, PAGE_MARGIN, PAGE_MARGIN, width, (end - top) * mmPerPixel);
      top = end;
    }
  },
});
