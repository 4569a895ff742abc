import { type DocumentColumn, documentColumns, documentText } from "./columns";
import { batches, type OnProgress, withWorker } from "./writers/connection";
import type {
  BoxStyle,
  LineStyle,
  PdfCommand,
  PdfProgress,
  PdfRow,
  PdfText,
  TableStyle,
  TextStyle,
} from "./writers/pdf-commands";

export type { PdfCell, PdfRow, PdfText, TableStyle, TextStyle } from "./writers/pdf-commands";

export interface PdfTable<Row> extends TableStyle {
  columns: readonly DocumentColumn<Row>[];
  rows: readonly Row[];
  /** Where it starts on the current page. It continues on further pages under a repeated head. */
  top: number;
  /** Extra rows to insert before a row, such as group headings. */
  rowsBefore?: (row: Row, index: number) => readonly PdfRow[];
  /** A last row, printed once. */
  foot?: PdfRow;
}

type Send = (commands: readonly PdfCommand[], onProgress?: OnProgress) => Promise<PdfProgress>;
type PageDecorator = (page: number, pageCount: number) => void;

/** The share of the time that goes into drawing the pages; the rest compresses them. */
const DRAWING = 0.75;

const A4 = { short: 210, long: 297 };

/** The drawing surface of an A4 document, in millimetres from the top left corner of the current page. */
export class PdfPages {
  readonly width: number;
  readonly height: number;
  private readonly queue: PdfCommand[];
  private readonly decorators: PageDecorator[] = [];
  private isSending = false;
  private part = { index: 0, count: 1 };

  constructor(
    private readonly send: Send,
    landscape: boolean,
    private readonly onProgress?: OnProgress,
  ) {
    this.width = landscape ? A4.long : A4.short;
    this.height = landscape ? A4.short : A4.long;
    this.queue = [{ kind: "start", landscape }];
  }

  /** `y` is the baseline. */
  text(text: PdfText, x: number, y: number, style: TextStyle): void {
    this.add({ kind: "text", text, x, y, style });
  }

  box(x: number, y: number, width: number, height: number, style: BoxStyle): void {
    this.add({ kind: "box", area: [x, y, width, height], style });
  }

  line(x1: number, y1: number, x2: number, y2: number, style: LineStyle): void {
    this.add({ kind: "line", points: [x1, y1, x2, y2], style });
  }

  /** A PNG or JPEG. */
  picture(picture: Blob, x: number, y: number, width: number, height: number): void {
    this.add({ kind: "picture", picture, area: [x, y, width, height] });
  }

  addPage(): void {
    this.add({ kind: "addPage" });
  }

  /** What is drawn from now on counts in the progress as one of several equal parts of the document. */
  beginPart(index: number, count: number): void {
    this.part = { index, count };
    this.reportDrawing(0);
  }

  /** Must be awaited. Resolves with where the table ends on its last page, which becomes the current one. */
  async table<Row>({ columns: all, rows, rowsBefore, ...table }: PdfTable<Row>): Promise<number> {
    const columns = documentColumns(all, "pdf");
    const cellsOf = (row: Row, index: number): PdfRow =>
      columns.map((column) => {
        const text = documentText(column, row, index);
        const color = column.color?.(row);
        return color ? { text, color } : text;
      });
    for (const [batch, offset] of batches(rows)) {
      const body = batch.flatMap((row, index) => [
        ...(rowsBefore?.(row, offset + index) ?? []),
        cellsOf(row, offset + index),
      ]);
      this.add({ kind: "rows", rows: body });
      await this.flush();
    }
    const heads = columns.map(({ title, paperTitle = title, paperWidth, align, bold }) => ({
      title: paperTitle,
      width: paperWidth,
      align,
      bold,
    }));
    this.add({ kind: "table", table: { ...table, columns: heads } });
    return (await this.flush((share) => this.reportDrawing(share))).tableEnd;
  }

  /** Runs for each page once the page count is final: for footers. */
  onEveryPage(decorate: PageDecorator): void {
    this.decorators.push(decorate);
  }

  async finish(): Promise<Blob> {
    const { pageCount } = await this.flush();
    for (let page = 1; page <= pageCount; page++) {
      this.add({ kind: "setPage", page });
      for (const decorate of this.decorators) decorate(page, pageCount);
    }
    this.add({ kind: "finish" });
    const { file } = await this.flush((share) => this.onProgress?.(DRAWING + (1 - DRAWING) * share));
    if (!file) throw new Error("The writer returned no document");
    return file;
  }

  private add(command: PdfCommand): void {
    if (this.isSending) throw new Error("A table was not awaited");
    this.queue.push(command);
  }

  private reportDrawing(share: number): void {
    this.onProgress?.((DRAWING * (this.part.index + share)) / this.part.count);
  }

  private async flush(onProgress?: OnProgress): Promise<PdfProgress> {
    if (this.isSending) throw new Error("A table was not awaited");
    this.isSending = true;
    const progress = await this.send(this.queue.splice(0), onProgress);
    this.isSending = false;
    return progress;
  }
}

export interface PdfDocument {
  landscape?: boolean;
  draw: (pages: PdfPages) => void | Promise<void>;
}

export async function writePdf(
  { landscape = false, draw }: PdfDocument,
  onProgress?: OnProgress,
): Promise<Blob> {
  const write = async (send: Send) => {
    const pages = new PdfPages(send, landscape, onProgress);
    await draw(pages);
    return pages.finish();
  };
  if (typeof Worker === "undefined") return write((await import("./writers/pdf-writer")).createPdfWriter());
  return withWorker(
    new Worker(new URL("./writers/pdf.worker.ts", import.meta.url), { type: "module" }),
    write,
  );
}
