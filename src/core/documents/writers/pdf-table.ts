/*
 * Draws one table onto a jsPDF document, page by page. `draw` first measures the cells, which
 * tells each column how much width it would like, then fixes the column edges, and only then
 * breaks texts into lines, because a line break depends on the final width. Rows are painted
 * downwards from `y`, and a full page is framed and turned, with the head repeated on the next.
 * Text that the standard font lacks is handed to the shared `FallbackText`, which puts it on the
 * page later.
 */
import type { jsPDF } from "jspdf";
import type { Rgb } from "../colours";
import type { OnProgress } from "./connection";
import {
  ALIGN_SHARE,
  type FallbackText,
  isPrintable,
  lineHeight,
  MM_PER_POINT,
  normalise,
  setFont,
} from "./fallback-text";
import type { Font, PdfRow, TableCommand } from "./pdf-commands";
import { type Column, fitColumns } from "./table-columns";
import { type CellStyle, type Line, sectionStyles, styleOf } from "./table-styles";

const DEFAULT_MARGIN = 14;
/** The space above and below the table on the pages that it fills. */
const EDGE = 40 * MM_PER_POINT;
/**
 * About 3.5 mm. The wanted and readable widths of a column start here and only grow while cells
 * are measured.
 */
const MIN_COLUMN_WIDTH = 10 * MM_PER_POINT;
/** From the top of a letter to the baseline, in text sizes. */
const ASCENT = 0.85;

interface MeasuredCell {
  text: string;
  /** The width of its longest line. */
  textWidth: number;
  style: CellStyle;
  /** Its first column, and the one after its last. */
  from: number;
  to: number;
}

/**
 * A cell gets its lines in `wrap`, once the columns have their widths.
 */
interface Cell extends MeasuredCell {
  lines: readonly string[];
}

const across = ({ padding }: CellStyle): number => padding.left + padding.right;
const upright = ({ padding }: CellStyle): number => padding.top + padding.bottom;

/**
 * The tallest cell decides the height of the row. A row without cells, such as a missing foot, is
 * 0 high, so drawing it moves nothing.
 */
const heightOf = (cells: readonly Cell[]): number =>
  Math.max(0, ...cells.map(({ lines, style }) => lines.length * lineHeight(style.size) + upright(style)));

/** Cuts a row that is higher than a page between its lines. */
function cutRow(cells: readonly Cell[], room: number): (readonly Cell[])[] {
  if (heightOf(cells) <= room) return [cells];
  // Takes at least one line, so that each piece gets further through the text even when the room
  // is very small. A cell of 10 lines where 4 fit is cut into 4, 4 and 2.
  const fitting = ({ style }: Cell) =>
    Math.max(1, Math.floor((room - upright(style)) / lineHeight(style.size)));
  const first = cells.map((cell) => ({ ...cell, lines: cell.lines.slice(0, fitting(cell)) }));
  // A cell that has run out of lines stays in the row with none, so its fill and borders continue
  // beside the longer cells.
  const rest = cells.map((cell) => ({ ...cell, lines: cell.lines.slice(fitting(cell)) }));
  return [first, ...cutRow(rest, room)];
}

/** Draws one table over as many pages as it needs. */
export class PdfTable {
  private readonly textWidths = new Map<string, number>();
  /**
   * `measure` raises the wishes of these columns and `fitColumns` then sets their widths, both in
   * place.
   */
  private readonly columns: readonly Column[];
  /** The left edge of each column, and the right edge of the last. */
  private edges: readonly number[] = [];
  /** Where the table begins on the current page, and where it has got to. */
  private top: number;
  private y: number;

  constructor(
    private readonly doc: jsPDF,
    private readonly fallback: FallbackText,
    private readonly table: TableCommand,
  ) {
    // A width that is missing or 0 leaves the column flexible.
    this.columns = table.columns.map(({ width = 0 }) => ({
      width,
      isFixed: width > 0,
      wanted: MIN_COLUMN_WIDTH,
      readable: MIN_COLUMN_WIDTH,
    }));
    this.top = table.top;
    this.y = table.top;
  }

  /** Returns where the table ends on its last page. */
  draw(rows: readonly PdfRow[], onProgress?: OnProgress): number {
    const { columns, topMargin = EDGE } = this.table;
    const styles = sectionStyles(this.table);
    const titles = columns.map(({ title }) => title);
    const measured = {
      head: this.measure(titles, styles.head),
      body: rows.map((row, index) => {
        // Measuring counts as the first third of the work and drawing as the other two: halfway
        // through the rows, this reports 1/6 and the drawing loop 2/3.
        onProgress?.(index / rows.length / 3);
        return this.measure(row, index % 2 === 0 ? styles.striped : styles.body);
      }),
      foot: this.measure(this.table.foot ?? [], styles.foot),
    };
    // Must follow all measuring, head and foot included, and precede the first `wrap`, which reads
    // the edges.
    this.placeColumns();

    const [head, foot] = [this.wrap(measured.head), this.wrap(measured.foot)];
    const [headHeight, footHeight] = [heightOf(head), heightOf(foot)];
    const bottom = this.doc.internal.pageSize.getHeight() - EDGE;
    // Moves on before anything is drawn when head and foot don't fit together, so there is no
    // frame to close on the page left behind.
    if (this.y + headHeight + footHeight > bottom) this.turnPage(topMargin);
    this.drawRow(head);
    for (const [index, row] of measured.body.entries()) {
      onProgress?.((1 + (2 * index) / rows.length) / 3);
      // The last row keeps room for the foot, which is drawn after the loop without another check
      // of the page.
      const below = index === rows.length - 1 ? footHeight : 0;
      // The most a row can have is a page that holds only the repeated head besides it.
      for (const cells of cutRow(this.wrap(row), bottom - topMargin - headHeight)) {
        if (this.y + heightOf(cells) + below > bottom) {
          // The frame needs `top` and `y` of the page that is ending, and `turnPage` overwrites
          // both.
          this.drawFrame();
          this.turnPage(topMargin);
          this.drawRow(head);
        }
        this.drawRow(cells);
      }
    }
    this.drawRow(foot);
    this.drawFrame();
    return this.y;
  }

  /** The cells of a table repeat many texts, and measuring one takes long. */
  private widthOf(text: string, font: Font): number {
    // The text comes last, so blanks in it can't be mistaken for those between the font's parts.
    const key = `${font.bold} ${font.italic} ${font.size} ${text}`;
    // The font of the document is set only when the width is not known yet, so a caller that goes
    // on to draw must set it itself.
    const width =
      this.textWidths.get(key) ??
      // The library measures a no-break space twice too wide.
      setFont(this.doc, font).getTextWidth(text.replaceAll("\u00A0", " "));
    this.textWidths.set(key, width);
    return width;
  }

  private measure(row: PdfRow, styles: readonly CellStyle[]): MeasuredCell[] {
    let next = 0;
    return row.map((given) => {
      const { text: raw, span = 1 } = typeof given === "string" ? { text: given } : given;
      const [text, from] = [normalise(raw), next];
      // Counts columns, not cells: after a cell with a span of 2 at column 0, the next one starts
      // at column 2.
      next += span;
      const style = styleOf(given, styles[from] as CellStyle);
      const longest = (parts: string[]) => Math.max(...parts.map((part) => this.widthOf(part, style)));
      const textWidth = longest(text.split("\n"));
      const column = this.columns[from];
      // A cell over several columns doesn't say which of them should be wider, so it leaves their
      // wishes alone.
      if (column && span === 1) {
        column.wanted = Math.max(column.wanted, textWidth + across(style));
        // A no-break space keeps words together.
        column.readable = Math.max(column.readable, longest(text.split(/[^\S\u00A0]+/)) + across(style));
      }
      return { text, textWidth, style, from, to: next };
    });
  }

  private placeColumns(): void {
    const { margin = DEFAULT_MARGIN } = this.table;
    fitColumns(this.columns, this.doc.internal.pageSize.getWidth() - 2 * margin, MIN_COLUMN_WIDTH);
    // One edge more than there are columns: a margin of 14 and widths of 50 and 60 give 14, 64 and
    // 124.
    const edges = [margin];
    for (const { width } of this.columns) edges.push((edges.at(-1) ?? 0) + width);
    this.edges = edges;
  }

  private span({ from, to }: MeasuredCell) {
    const [left = 0, right = 0] = [this.edges[from], this.edges[to]];
    return { left, width: right - left };
  }

  private wrap(cells: readonly MeasuredCell[]): Cell[] {
    return cells.map((cell) => {
      const { text, textWidth, style } = cell;
      const room = this.span(cell).width - across(style);
      // Checked before `textWidth`, which was measured in the standard font and says nothing about
      // the device's fonts.
      if (!isPrintable(text)) return { ...cell, lines: this.fallback.wrap(text, room, style) };
      if (textWidth <= room) return { ...cell, lines: text.split("\n") };
      // A point more, against rounding errors.
      return { ...cell, lines: setFont(this.doc, style).splitTextToSize(text, room + MM_PER_POINT) };
    });
  }

  private drawRow(cells: readonly Cell[]): void {
    const height = heightOf(cells);
    // All boxes come first, because a text changes the colour that fills them.
    this.drawBoxes(cells, height);
    for (const cell of cells) this.drawText(cell, height);
    this.y += height;
  }

  private drawBoxes(cells: readonly Cell[], height: number): void {
    const { doc, y } = this;
    // Remembers the last fill and line of this row to avoid setting them again. It starts empty
    // for each row, since the texts of the row before have changed the fill colour.
    let [paint, pen]: [Rgb?, Line?] = [];
    const take = (line: Line) => {
      if (line !== pen) doc.setDrawColor(...line.color).setLineWidth(line.width);
      pen = line;
    };
    for (const cell of cells) {
      const { fill, border, topRule, bottomRule } = cell.style;
      const { left, width } = this.span(cell);
      if (fill && fill !== paint) doc.setFillColor(...fill);
      paint = fill ?? paint;
      if (border) take(border);
      if (fill || border) doc.rect(left, y, width, height, fill && border ? "DF" : fill ? "F" : "S");
      for (const [rule, ruleY] of [
        [topRule, y],
        [bottomRule, y + height],
      ] as const) {
        if (!rule) continue;
        take(rule);
        doc.line(left, ruleY, left + width, ruleY);
      }
    }
  }

  private drawText(cell: Cell, height: number): void {
    const { text, lines, style } = cell;
    const { padding, align, color, size } = style;
    const { left, width } = this.span(cell);
    // Asks about the whole text rather than its lines, so the pieces of a cut cell all use the
    // same font.
    const hasFont = isPrintable(text);
    if (hasFont) setFont(this.doc, style).setTextColor(...color);
    // The middle of the space between the paddings: a height of 10 with 1 above and 3 below gives
    // `y` + 4.
    const middle = this.y + (padding.top + height - padding.bottom) / 2;
    // Goes up by half the block of lines, then down from the top of the first line to its
    // baseline.
    let baseline = middle - (lines.length / 2) * lineHeight(style.size) + ASCENT * size * MM_PER_POINT;
    for (const line of lines) {
      const lineWidth = hasFont ? this.widthOf(line, style) : this.fallback.width(line, style);
      // Shares out the spare width: with 20 to spare, a centred line moves 10 to the right and a
      // right-aligned one 20.
      const x = left + padding.left + ALIGN_SHARE[align] * (width - across(style) - lineWidth);
      if (hasFont) this.doc.text(line, x, baseline);
      else this.fallback.add(line, x, baseline, style);
      baseline += lineHeight(style.size);
    }
  }

  private drawFrame(): void {
    const { doc, table, top, y, edges } = this;
    const [left = 0, right = 0] = [edges[0], edges.at(-1)];
    if (table.frame)
      doc
        .setDrawColor(...table.frame)
        .setLineWidth(0.3)
        .rect(left, top, right - left, y - top);
  }

  private turnPage(top: number): void {
    const { doc } = this;
    const { pageNumber } = doc.getCurrentPageInfo();
    // A later page may exist already, because a "setPage" command can go back. It is then used
    // instead of adding one at the end.
    if (pageNumber < doc.getNumberOfPages()) doc.setPage(pageNumber + 1);
    else doc.addPage();
    this.top = top;
    this.y = top;
  }
}
