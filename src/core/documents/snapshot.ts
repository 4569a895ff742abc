import type { PdfDocument } from "./pdf";

/** Images of a block as it is on screen. Only rendered rows are captured, so the block must not be virtualised. */

const JPEG_QUALITY = 0.98;
/** Browsers cap the size of a canvas; a long block gets the first scale that fits. Below the last, text is unreadable. */
const SCALES = [2, 1.5, 1, 0.75];
const MAX_JPEG_SIDE = 65_500;
const PAGE_MARGIN = 5;
const TIME_SLICE_MS = 40;
const NOT_ALLOWED_IN_XML = /[^\P{Cc}\t\n\r]/gu;

/** Copying all of the several hundred computed styles of every element takes many times as long. */
const COPIED_STYLE = new RegExp(
  `^(${[
    "display|position|top|right|bottom|left|z-index|visibility|opacity|box-sizing|box-shadow|clip-path|object-fit",
    "(min-|max-)?(width|height)|(margin|padding)-(top|right|bottom|left)|overflow-(x|y|wrap)",
    "border-(top|right|bottom|left)-.*|border-collapse|-webkit-border-.*-spacing|table-layout|vertical-align",
    "color|background-(color|image|size|position|repeat|clip)|list-style-type|transform|translate|rotate|scale",
    "font-(family|size|style|weight|variant-numeric|feature-settings)|line-height|letter-spacing|word-break",
    "text-(align|transform|overflow|decoration-line|wrap-mode)|white-space(-collapse)?|-webkit-(line-clamp|box-orient)",
    "flex-.*|grid-.*|(align|justify)-(content|items|self)|(row|column)-gap|order|fill|stroke(-width|-linecap|-linejoin)?",
  ].join("|")})$`,
);

interface Capture {
  /** A vector image, so any part of it can be drawn at any scale. */
  image: HTMLImageElement;
  width: number;
  height: number;
  background: string;
}

const nextTask = () => new Promise((resolve) => setTimeout(resolve));

/** The library reads default styles from a frame. Its own is used while still loading, which breaks once we yield. */
function blankFrame(): Promise<HTMLIFrameElement> {
  const frame = document.createElement("iframe");
  frame.style.cssText = "position:fixed;visibility:hidden;width:0;height:0";
  frame.srcdoc = "<!DOCTYPE html><body>";
  return new Promise((resolve) => {
    frame.onload = () => resolve(frame);
    document.body.append(frame);
  });
}

async function capture(block: HTMLElement): Promise<Capture> {
  const { createContext, destroyContext, domToForeignObjectSvg } = await import("modern-screenshot");
  const background = getComputedStyle(document.body).backgroundColor;
  const { width, height } = block.getBoundingClientRect();
  let sliceStart = performance.now();
  const context = await createContext(block, {
    width,
    height,
    style: { margin: "0" },
    includeStyleProperties: [...getComputedStyle(block)].filter((name) => COPIED_STYLE.test(name)),
    fetch: { requestInit: { credentials: "omit" } },
    async onCloneEachNode() {
      if (performance.now() - sliceStart < TIME_SLICE_MS) return;
      await nextTask();
      sliceStart = performance.now();
    },
  });
  context.sandbox = await blankFrame();
  const svg = await domToForeignObjectSvg(context).finally(() => destroyContext(context));
  if (!block.isConnected) throw new Error("The block was removed while it was being copied");
  const markup = new XMLSerializer().serializeToString(svg).replace(NOT_ALLOWED_IN_XML, "");
  const image = new Image();
  // An object URL would taint the canvas.
  image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(markup)}`;
  await image.decode();
  return { image, width, height, background };
}

/** Resolves with null when the browser cannot hold a canvas of that size. */
async function encode(
  source: Capture,
  top: number,
  height: number,
  scale: number,
  type: string,
): Promise<Blob | null> {
  const canvas = document.createElement("canvas");
  canvas.width = Math.ceil(source.width * scale);
  canvas.height = Math.ceil(height * scale);
  const context = canvas.height <= MAX_JPEG_SIDE && canvas.getContext("2d");
  if (!context) return null;
  context.fillStyle = "white";
  context.fillRect(0, 0, canvas.width, canvas.height);
  // An oversized canvas raises no error: it just stays blank.
  if (context.getImageData(0, canvas.height - 1, 1, 1).data[3] === 0) return null;
  context.fillStyle = source.background;
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(source.image, 0, -top * scale, source.width * scale, source.height * scale);
  return new Promise((resolve) => canvas.toBlob(resolve, type, JPEG_QUALITY));
}

/** The whole block as one image, at twice its size where that fits. */
export async function snapshot(block: HTMLElement, type: "png" | "jpeg" = "png"): Promise<Blob> {
  const source = await capture(block);
  for (const scale of SCALES) {
    const file = await encode(source, 0, source.height, scale, `image/${type}`);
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

/** The block on as many A4 pages as it needs. Table rows, list items and `data-unbroken` elements are not split. */
export const snapshotPdf = (block: HTMLElement): PdfDocument => ({
  async draw(pages) {
    const blockTop = block.getBoundingClientRect().top;
    const rows = [...block.querySelectorAll("tr, li, [role=row], [data-unbroken]")];
    const rowEnds = rows.map((row) => row.getBoundingClientRect().bottom - blockTop);
    const source = await capture(block);
    const width = pages.width - 2 * PAGE_MARGIN;
    const mmPerPixel = width / source.width;
    let top = 0;
    for (const end of pageBreaks(source.height, (pages.height - 2 * PAGE_MARGIN) / mmPerPixel, rowEnds)) {
      const slice = await encode(source, top, end - top, 2, "image/jpeg");
      if (!slice) throw new Error("A page could not be rendered");
      if (top > 0) pages.addPage();
      pages.picture(slice, PAGE_MARGIN, PAGE_MARGIN, width, (end - top) * mmPerPixel);
      top = end;
    }
  },
});
