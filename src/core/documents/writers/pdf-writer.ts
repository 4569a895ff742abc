/*
 * Turns a stream of commands into a PDF. The handler from `createPdfWriter` keeps one `PdfWriter`
 * between calls, so a document can arrive in several requests: "start" creates it, the other
 * commands draw on its current page in the order given, and "finish" produces the file. Body rows
 * pile up until a "table" command draws them. Each call answers with the page count and the end of
 * the last table, which lets the sender place what follows.
 */
import { jsPDF } from "jspdf";
import { INK } from "../colours";
import type { OnProgress } from "./connection";
import { ALIGN_SHARE, FallbackText, isPrintable, lineHeight, normalise, setFont } from "./fallback-text";
import type { PdfCommand, PdfProgress, PdfRow, PdfText, TextStyle } from "./pdf-commands";
import { PdfTable } from "./pdf-table";

/** The size of a text on two lines, as a share of its size on one. */
const TWO_LINE_SHARE = 0.8;

/** Breaks a text at the blank nearest to its middle; undefined when it is one word. */
function halves(text: string): [string, string] | undefined {
  // "one two three" has its middle at 6.5 and blanks at 3 and 7, so it becomes "one two" and
  // "three". The blank itself is dropped.
  const middle = text.length / 2;
  const blanks = [...text.matchAll(/ /g)].map(({ index }) => index);
  const [at] = blanks.sort((a, b) => Math.abs(a - middle) - Math.abs(b - middle));
  return at === undefined ? undefined : [text.slice(0, at), text.slice(at + 1)];
}

class PdfWriter {
  private readonly doc: jsPDF;
  private readonly fallback: FallbackText;
  /**
   * Rows received since the last table.
   */
  private rows: PdfRow[] = [];
  private tableEnd = 0;
  private file?: Blob;

  constructor(landscape: boolean) {
    this.doc = new jsPDF({
      format: "a4",
      orientation: landscape ? "landscape" : "portrait",
      compress: true,
      // Thousandths of a point. The default of 16 digits makes a long document a fifth larger.
      floatPrecision: 3,
    });
    this.fallback = new FallbackText(this.doc);
  }

  get progress(): PdfProgress {
    return { pageCount: this.doc.getNumberOfPages(), tableEnd: this.tableEnd, file: this.file };
  }

  /**
   * "start" is dealt with by the handler, which creates the writer, so it has no case here.
   */
  async run(command: PdfCommand, onProgress?: OnProgress): Promise<void> {
    const { doc } = this;
    switch (command.kind) {
      case "text":
        this.text(command.text, command.x, command.y, command.style);
        break;
      case "box": {
        const { fill, border, borderWidth = 0.2, radius = 0 } = command.style;
        if (fill) doc.setFillColor(...fill);
        if (border) doc.setDrawColor(...border).setLineWidth(borderWidth);
        doc.roundedRect(...command.area, radius, radius, fill && border ? "FD" : fill ? "F" : "S");
        break;
      }
      case "line": {
        const { color, width = 0.2, dash } = command.style;
        doc.setDrawColor(...color).setLineWidth(width);
        doc.setLineDashPattern(dash ? [dash, dash] : [], 0);
        // The dashes are switched off again, or later lines and borders would be dashed too.
        doc.line(...command.points).setLineDashPattern([], 0);
        break;
      }
      case "picture": {
        const bytes = new Uint8Array(await command.picture.arrayBuffer());
        // The library's own cache key hashes only part of a file, which confuses similar pages.
        const alias = `picture-${doc.getNumberOfPages()}-${command.area}`;
        doc.addImage(bytes, command.picture.type === "image/png" ? "PNG" : "JPEG", ...command.area, alias);
        break;
      }
      case "addPage":
        doc.addPage();
        break;
      case "setPage":
        doc.setPage(command.page);
        break;
      case "rows":
        this.rows.push(...command.rows);
        break;
      case "table":
        this.tableEnd = new PdfTable(doc, this.fallback, command.table).draw(this.rows, onProgress);
        // A fresh list, so the next table doesn't repeat these rows.
        this.rows = [];
        break;
      case "finish":
        // Must come before the output, because texts in the device's fonts have only been
        // collected until now and would be absent from the file.
        await this.fallback.embed();
        // The library raises this event for the pages while it builds the output, so the
        // subscription has to come first.
        doc.internal.events.subscribe("putPage", ({ pageNumber }: { pageNumber: number }) =>
          onProgress?.(pageNumber / doc.getNumberOfPages()),
        );
        this.file = doc.output("blob");
    }
  }

  private text(content: PdfText, x: number, y: number, style: TextStyle): void {
    const { doc, fallback } = this;
    const { align = "left", letterSpacing = 0, maxWidth } = style;
    // Set before measuring, since `getTextWidth` uses the current font of the document.
    setFont(doc, style);
    const parts = (typeof content === "string" ? [{ text: content, color: undefined }] : content).map(
      (part) => {
        const text = normalise(part.text);
        const width = isPrintable(text)
          ? doc.getTextWidth(text) + letterSpacing * text.length
          : fallback.width(text, style);
        return { text, width, color: part.color ?? style.color ?? INK };
      },
    );
    const fullWidth = parts.reduce((sum, { width }) => sum + width, 0);
    if (maxWidth && fullWidth > maxWidth) {
      // Starts again from the original content, because a smaller size changes every width
      // measured here.
      this.fittedText(content, x, y, style, maxWidth / fullWidth);
      return;
    }
    // `x` refers to all parts together: with a full width of 40, a centred text at 100 starts at
    // 80 and a right-aligned one at 60.
    let left = x - ALIGN_SHARE[align] * fullWidth;
    for (const { text, width, color } of parts) {
      if (isPrintable(text)) doc.setTextColor(...color).text(text, left, y, { charSpace: letterSpacing });
      else fallback.add(text, left, y, { ...style, color });
      left += width;
    }
  }

  /** A text of which only a `share` has room on one line. */
  private fittedText(content: PdfText, x: number, y: number, style: TextStyle, share: number): void {
    // With room for 100, a text 110 wide has a share of 0.91 and just shrinks, while one 160 wide
    // has 0.63 and may be broken.
    const isMuchTooLong = style.maxLines !== undefined && share < TWO_LINE_SHARE;
    const lines = isMuchTooLong && typeof content === "string" && halves(content);
    if (!lines) {
      // Without `maxWidth` the second pass draws straight away instead of coming back here. Texts
      // in coloured parts and single words also end up here, however long they are.
      this.text(content, x, y, { ...style, size: style.size * share, maxWidth: undefined });
      return;
    }
    // `maxWidth` stays, so a half that is still too long shrinks further, but without `maxLines`
    // it is not broken again.
    const smaller = { ...style, size: style.size * TWO_LINE_SHARE, maxLines: undefined };
    // The baselines lie half a line above and half a line below `y`, which keeps the pair centred
    // where the single line would have been.
    for (const [index, line] of lines.entries())
      this.text(line, x, y + (index - 0.5) * lineHeight(smaller.size), smaller);
  }
}

/** A handler for the commands of one document. */
export function createPdfWriter(): (
  commands: readonly PdfCommand[],
  onProgress?: OnProgress,
) => Promise<PdfProgress> {
  // Lives as long as the handler. Another "start" replaces it and leaves the earlier document
  // behind.
  let writer: PdfWriter | undefined;
  return async (commands, onProgress) => {
    for (const command of commands) {
      // Each command is awaited, because pictures load asynchronously and later commands depend on
      // the page the earlier ones left current.
      if (command.kind === "start") writer = new PdfWriter(command.landscape);
      else await writer?.run(command, onProgress);
    }
    if (!writer) throw new Error("The document was not started");
    return writer.progress;
  };
}
