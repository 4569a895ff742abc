import type { jsPDF } from "jspdf";
import type { autoTable } from "jspdf-autotable";
import type { Rgb } from "./columns";
import { drawPdfTable, INK, type PdfTable } from "./pdf-table";
import { isPrintable, ScriptPictures } from "./script-pictures";

interface TextStyle {
  /** In points. */
  size: number;
  bold?: boolean;
  color?: Rgb;
  /** Where `x` stands in the text. */
  align?: "left" | "center" | "right";
}

interface BoxStyle {
  fill?: Rgb;
  border?: Rgb;
  /** Of the corners. */
  radius?: number;
}

/** A PDF in the making, measured in millimetres from the top left corner of its page. */
class PdfPages {
  readonly width: number;
  readonly height: number;
  private readonly pictures: ScriptPictures;

  constructor(
    private readonly doc: jsPDF,
    private readonly drawTable: typeof autoTable,
  ) {
    this.width = doc.internal.pageSize.getWidth();
    this.height = doc.internal.pageSize.getHeight();
    this.pictures = new ScriptPictures(doc);
  }

  /** `y` is the line that the letters stand on. */
  text(text: string, x: number, y: number, style: TextStyle): void {
    const { size, bold, color = INK, align = "left" } = style;
    if (isPrintable(text)) {
      this.doc.setFont("helvetica", bold ? "bold" : "normal").setFontSize(size);
      this.doc.setTextColor(...color).text(text, x, y, { align });
    } else this.pictures.draw(text, x, y, { size, bold, color, align });
  }

  box(x: number, y: number, width: number, height: number, { fill, border, radius = 0 }: BoxStyle): void {
    if (fill) this.doc.setFillColor(...fill);
    if (border) this.doc.setDrawColor(...border).setLineWidth(0.2);
    const paint = fill && border ? "FD" : fill ? "F" : "S";
    this.doc.roundedRect(x, y, width, height, radius, radius, paint);
  }

  /** A picture as a data URL, such as that of a snapshot. */
  picture(source: string, x: number, y: number, width: number, height: number): void {
    this.doc.addImage(source, x, y, width, height);
  }

  /** Gives where the table ends on its last page. */
  table<Row>(table: PdfTable<Row>): number {
    return drawPdfTable(this.doc, this.drawTable, this.pictures, table);
  }

  /** Draws on every page once all of them are there, so that each can tell how many there are. */
  onEveryPage(draw: (page: number, total: number) => void): void {
    const total = this.doc.getNumberOfPages();
    for (let page = 1; page <= total; page++) {
      this.doc.setPage(page);
      draw(page, total);
    }
  }
}

export interface PdfDocument {
  /** A4 lies on its long side. */
  landscape?: boolean;
  draw: (pages: PdfPages) => void | Promise<void>;
}

export async function writePdf({ landscape = false, draw }: PdfDocument): Promise<Blob> {
  const [{ jsPDF }, { autoTable }] = await Promise.all([import("jspdf"), import("jspdf-autotable")]);
  const doc = new jsPDF({ format: "a4", orientation: landscape ? "landscape" : "portrait", compress: true });
  await draw(new PdfPages(doc, autoTable));
  return doc.output("blob");
}
