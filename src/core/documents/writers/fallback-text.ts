import type { jsPDF } from "jspdf";
import type { Rgb } from "../colours";
import type { Align, Font } from "./pdf-commands";

/** True when the standard PDF font has all the characters: Western letters and signs. */
export const isPrintable = (text: string): boolean =>
  /^[\n\u0020-\u007e\u00a0-\u00ff€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]*$/.test(text);

/** Locale formats use narrow spaces and a typographic minus, which the standard font lacks. */
export const normalise = (text: string): string =>
  text
    .replace(/[\u202f\u2009\t]/g, " ")
    .replaceAll("\u2212", "-")
    .replaceAll("\r", "");

export const ALIGN_SHARE: Record<Align, number> = { left: 0, center: 0.5, right: 1 };

interface Style extends Font {
  color: Rgb;
}

/** Pixels per point, enough for print. */
const SCALE = 4;
export const MM_PER_POINT = 25.4 / 72;
/** In millimetres, for a text size in points. */
export const lineHeight = (size: number): number => size * MM_PER_POINT * 1.15;
const toMillimetres = (pixels: number) => (pixels / SCALE) * MM_PER_POINT;

const cssFont = ({ size, bold, italic }: Font): string =>
  `${italic ? "italic " : ""}${bold ? "bold " : ""}${size * SCALE}px Helvetica, Arial, "Noto Sans", sans-serif`;

function createContext(width: number, height: number): OffscreenCanvasRenderingContext2D {
  const context = new OffscreenCanvas(Math.max(1, width), Math.max(1, height)).getContext("2d");
  if (!context) throw new Error("No canvas available");
  return context;
}

/**
 * Renders text that the PDF font cannot, such as names in Indian scripts, as images in the device's fonts. Each distinct
 * text is embedded once. Encoding is asynchronous, so texts are collected first and placed by `embed`.
 */
export class FallbackText {
  private readonly texts = new Map<
    string,
    { text: string; style: Style; places: [page: number, x: number, y: number][] }
  >();
  private context?: OffscreenCanvasRenderingContext2D;

  constructor(private readonly doc: jsPDF) {}

  width(text: string, font: Font): number {
    return toMillimetres(this.measure(text, font).width);
  }

  /** `x` is the left edge and `y` the baseline. */
  add(text: string, x: number, y: number, style: Style): void {
    const key = [text, cssFont(style), style.color].join("|");
    const entry = this.texts.get(key) ?? { text, style, places: [] };
    this.texts.set(key, entry);
    entry.places.push([this.doc.getCurrentPageInfo().pageNumber, x, y]);
  }

  /** Breaks a text between words into lines that fit. */
  wrap(text: string, width: number, font: Font): string[] {
    const lines: string[] = [];
    for (const word of text.split(/\s+/)) {
      const longer = `${lines.at(-1)} ${word}`;
      if (lines.length > 0 && this.width(longer, font) <= width) lines[lines.length - 1] = longer;
      else lines.push(word);
    }
    return lines;
  }

  async embed(): Promise<void> {
    for (const [key, { text, style, places }] of this.texts) {
      const metrics = this.measure(text, style);
      const ascent = Math.ceil(metrics.fontBoundingBoxAscent);
      const context = createContext(
        Math.ceil(metrics.width),
        ascent + Math.ceil(metrics.fontBoundingBoxDescent),
      );
      context.font = cssFont(style);
      context.fillStyle = `rgb(${style.color.join(" ")})`;
      context.fillText(text, 0, ascent);
      const { canvas } = context;
      const png = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
      const size = [toMillimetres(canvas.width), toMillimetres(canvas.height)] as const;
      for (const [page, x, y] of places)
        this.doc.setPage(page).addImage(png, "PNG", x, y - toMillimetres(ascent), ...size, key, "FAST");
    }
  }

  private measure(text: string, font: Font): TextMetrics {
    this.context ??= createContext(1, 1);
    this.context.font = cssFont(font);
    return this.context.measureText(text);
  }
}

export function setFont(doc: jsPDF, { size, bold, italic }: Font): jsPDF {
  const style = bold ? (italic ? "bolditalic" : "bold") : italic ? "italic" : "normal";
  return doc.setFont("helvetica", style).setFontSize(size);
}
