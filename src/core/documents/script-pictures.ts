import type { jsPDF } from "jspdf";
import type { Rgb } from "./columns";

/** What a PDF's own font can write: Western letters and signs. */
export const isPrintable = (text: string): boolean =>
  /^[\n\u0020-\u007e\u00a0-\u00ff€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ]*$/.test(text);

interface ScriptStyle {
  size: number;
  bold?: boolean;
  color: Rgb;
  align: "left" | "center" | "right";
}

/** Dots per point: sharp on paper. */
const SCALE = 4;
const POINT = 25.4 / 72;

interface Picture {
  canvas: HTMLCanvasElement;
  /** All in millimetres. */
  width: number;
  height: number;
  /** From its upper edge to the line that the letters stand on. */
  ascent: number;
}

/**
 * Writes what the PDF's font cannot, such as names in Indian scripts, with the device's own fonts: as a picture for
 * each text, kept once in the document however often it stands there.
 */
export class ScriptPictures {
  private readonly drawn = new Map<string, Picture>();
  private readonly measure = document.createElement("canvas").getContext("2d");

  constructor(private readonly doc: jsPDF) {}

  draw(text: string, x: number, y: number, style: ScriptStyle): void {
    const key = [text, style.size, style.bold, style.color].join("|");
    const picture = this.drawn.get(key) ?? paint(text, style);
    this.drawn.set(key, picture);
    const { canvas, width, height, ascent } = picture;
    const left = x - width * { left: 0, center: 0.5, right: 1 }[style.align];
    this.doc.addImage(canvas, "PNG", left, y - ascent, width, height, key, "FAST");
  }

  lineHeight = (size: number): number => size * POINT * 1.15;

  /** Breaks a text between words into lines that fit. */
  wrap(text: string, width: number, style: { size: number; bold?: boolean }): string[] {
    const { measure } = this;
    if (!measure) return [text];
    measure.font = fontOf(style);
    const lines: string[] = [];
    for (const word of text.split(/\s+/)) {
      const longer = lines.length > 0 ? `${lines.at(-1)} ${word}` : word;
      const fits = (measure.measureText(longer).width / SCALE) * POINT <= width;
      if (fits && lines.length > 0) lines[lines.length - 1] = longer;
      else lines.push(word);
    }
    return lines;
  }
}

const fontOf = ({ size, bold }: { size: number; bold?: boolean }): string =>
  `${bold ? "bold " : ""}${size * SCALE}px Helvetica, Arial, "Noto Sans", sans-serif`;

function paint(text: string, { color, ...style }: ScriptStyle): Picture {
  const canvas = document.createElement("canvas");
  const pen = canvas.getContext("2d");
  if (!pen) throw new Error("No drawing surface");
  pen.font = fontOf(style);
  const measured = pen.measureText(text);
  const ascent = Math.ceil(measured.fontBoundingBoxAscent);
  canvas.width = Math.max(1, Math.ceil(measured.width));
  canvas.height = Math.max(1, ascent + Math.ceil(measured.fontBoundingBoxDescent));
  // A new size empties the pen's settings.
  pen.font = fontOf(style);
  pen.fillStyle = `rgb(${color.join(" ")})`;
  pen.fillText(text, 0, ascent);
  const millimetres = (dots: number) => (dots / SCALE) * POINT;
  return {
    canvas,
    width: millimetres(canvas.width),
    height: millimetres(canvas.height),
    ascent: millimetres(ascent),
  };
}
