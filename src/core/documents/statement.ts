import { formatAmount } from "../format/numbers";
import type { Value } from "../table/columns";
import { BLUE, BORDER, DARK, FAINT, GAIN, INK, MUTED, type Rgb, STRIPE, WHITE } from "./colours";
import { type DocumentColumn, documentColumns, signColor, totalsRow } from "./columns";
import type { PdfDocument, PdfPages, PdfRow, PdfText, TableStyle } from "./pdf";
import type { Workbook } from "./workbook";

/** The template of the back-office statements: a title band, summary boxes, a ruled table and page footers. */

interface TextPlace {
  y: number;
  size: number;
}

/** Millimetres and points. Spread a preset to vary it. */
export interface StatementLayout {
  margin: number;
  /** The accent line runs along the band's lower edge, inside it. */
  band: { height: number; accentHeight: number };
  accent: Rgb;
  title: TextPlace;
  subtitle: TextPlace;
  count: TextPlace;
  /** The `y` of label and value counts from the top of the box. */
  boxes: { top: number; height: number; gap: number; inset: number; label: TextPlace; value: TextPlace };
  tableTop: number;
  table: TableStyle;
  /** `y` counts from the bottom edge. */
  footer: TextPlace;
}

export const TALL_LAYOUT: StatementLayout = {
  margin: 12,
  band: { height: 28, accentHeight: 1.5 },
  accent: GAIN,
  title: { y: 12, size: 13 },
  subtitle: { y: 20, size: 8.5 },
  count: { y: 15, size: 8 },
  boxes: {
    top: 32,
    height: 16,
    gap: 5,
    inset: 4,
    label: { y: 5.5, size: 7 },
    value: { y: 12.5, size: 10.5 },
  },
  tableTop: 54,
  table: { size: 8, padding: 2.5, head: { padding: 3 } },
  footer: { y: 6, size: 7.5 },
};

export const COMPACT_LAYOUT: StatementLayout = {
  margin: 12,
  band: { height: 26, accentHeight: 1.5 },
  accent: GAIN,
  title: { y: 11, size: 13 },
  subtitle: { y: 18, size: 8 },
  count: { y: 14, size: 8.5 },
  boxes: {
    top: 30,
    height: 15,
    gap: 5,
    inset: 3.5,
    label: { y: 5, size: 6.5 },
    value: { y: 11.5, size: 9.5 },
  },
  tableTop: 50,
  table: { size: 7.5, padding: 2, color: [51, 65, 85], head: { fill: INK, padding: 2.5 } },
  footer: { y: 5, size: 7 },
};

export const REPORT_LAYOUT: StatementLayout = {
  margin: 14,
  band: { height: 23, accentHeight: 1 },
  accent: BLUE,
  title: { y: 13, size: 15 },
  subtitle: { y: 19, size: 8.5 },
  count: { y: 19, size: 8.5 },
  boxes: { top: 27, height: 14, gap: 4, inset: 4, label: { y: 6, size: 6.5 }, value: { y: 12, size: 11 } },
  tableTop: 46,
  table: { size: 6.8, padding: 2.5 },
  footer: { y: 8, size: 7.5 },
};

export interface StatementFigure {
  label: string;
  value: PdfText;
  color?: Rgb;
}

/** Two decimals with "+" from 0 upwards, coloured by sign. */
export const signedFigure = (label: string, amount: number): StatementFigure => ({
  label,
  value: formatAmount(amount, { sign: "plusFromZero", grouping: "none" }),
  color: signColor(amount),
});

/** The device's date and time in its own format. */
export const generatedAt = (): string => new Date().toLocaleString();

/** Today in UTC as "YYYY-MM-DD", which ends the file names of statements. */
export const fileDate = (): string => new Date().toISOString().slice(0, 10);

interface StatementTable<Row> {
  title: string;
  columns: readonly DocumentColumn<Row>[];
  rows: readonly Row[];
}

interface TotalsStrip {
  label: string;
  figures: readonly StatementFigure[];
  /** Where each figure's label and value start, in millimetres. By default the figures are spread evenly. */
  places?: readonly (readonly [label: number, value: number])[];
}

interface PdfStatement<Row> extends StatementTable<Row> {
  layout?: StatementLayout;
  subtitle?: string;
  /** At the right end of the band: "TOTAL ACCOUNTS: 12". */
  count?: string;
  boxes?: readonly StatementFigure[];
  /** The table's last row. */
  foot?: PdfRow;
  /** A strip under the table; left out when the last page has no room for it. */
  totals?: TotalsStrip;
  /** Printed on every page, followed by "  |  Page 1 of 3". */
  footer?: string;
  /** At the right end of the footer line. */
  footerNote?: string;
  /** Draws anything else, given where the table ends. */
  drawMore?: (pages: PdfPages, tableEnd: number) => void;
}

export function statementPdf<Row>(statement: PdfStatement<Row>): PdfDocument {
  const { layout = TALL_LAYOUT, columns, rows, foot, boxes = [], totals, footer, footerNote } = statement;
  const { margin, table } = layout;
  return {
    landscape: true,
    async draw(pages) {
      drawBand(pages, layout, statement);
      drawBoxes(pages, layout, boxes);
      const head = { align: "left" as const, ...table.head };
      const end = await pages.table({
        lines: BORDER,
        margin,
        ...table,
        head,
        top: layout.tableTop,
        columns,
        rows,
        foot,
      });
      if (totals) drawTotals(pages, margin, end + 4, totals);
      statement.drawMore?.(pages, end);
      pages.onEveryPage((page, pageCount) => {
        const y = pages.height - layout.footer.y;
        const style = { size: layout.footer.size, color: FAINT };
        if (footer) pages.text(`${footer}  |  Page ${page} of ${pageCount}`, margin, y, style);
        if (footerNote) pages.text(footerNote, pages.width - margin, y, { ...style, align: "right" });
      });
    },
  };
}

function drawBand(
  pages: PdfPages,
  layout: StatementLayout,
  texts: { title: string; subtitle?: string; count?: string },
): void {
  const { margin, band, title, subtitle, count } = layout;
  pages.box(0, 0, pages.width, band.height, { fill: DARK });
  pages.box(0, band.height - band.accentHeight, pages.width, band.accentHeight, { fill: layout.accent });
  pages.text(texts.title, margin, title.y, { size: title.size, bold: true, color: WHITE });
  if (texts.subtitle) pages.text(texts.subtitle, margin, subtitle.y, { size: subtitle.size, color: FAINT });
  if (texts.count)
    pages.text(texts.count, pages.width - margin, count.y, {
      size: count.size,
      bold: true,
      color: WHITE,
      align: "right",
    });
}

function drawBoxes(
  pages: PdfPages,
  { margin, boxes }: StatementLayout,
  figures: readonly StatementFigure[],
): void {
  const { top, height, gap, inset, label, value } = boxes;
  const width = (pages.width - 2 * margin - gap * (figures.length - 1)) / figures.length;
  for (const [index, figure] of figures.entries()) {
    const left = margin + index * (width + gap);
    pages.box(left, top, width, height, { fill: STRIPE, border: BORDER, radius: 2 });
    pages.text(figure.label, left + inset, top + label.y, { size: label.size, bold: true, color: MUTED });
    pages.text(figure.value, left + inset, top + value.y, {
      size: value.size,
      bold: true,
      color: figure.color ?? DARK,
    });
  }
}

function drawTotals(
  pages: PdfPages,
  margin: number,
  top: number,
  { label, figures, places }: TotalsStrip,
): void {
  if (top + 12 >= pages.height - 10) return;
  const width = pages.width - 2 * margin;
  const style = { size: 8, bold: true, color: DARK };
  pages.box(margin, top, width, 10, { fill: STRIPE, border: BORDER, radius: 1.5 });
  pages.text(label, margin + 4, top + 6.5, style);
  const labelWidth = 48;
  for (const [index, { label, value, color }] of figures.entries()) {
    const parts = typeof value === "string" ? [{ text: value, color }] : value;
    const place = places?.[index];
    if (place) {
      pages.text(label, place[0], top + 6.5, style);
      pages.text(parts, place[1], top + 6.5, style);
    } else {
      const x = margin + labelWidth + (index * (width - labelWidth)) / figures.length;
      pages.text([{ text: `${label.trimEnd()}  ` }, ...parts], x, top + 6.5, style);
    }
  }
}

interface SheetStatement<Row> extends StatementTable<Row> {
  sheet: string;
  /** The second line, with an empty cell between two texts: "Generated: …", "Total Accounts: 12". */
  facts: readonly string[];
  /** The summary line. */
  figures: readonly (readonly [label: string, value: Value])[];
}

/** A title, facts, a summary, the table and, when a column has a `total`, a "TOTAL" row. */
export function statementWorkbook<Row>({
  title,
  facts,
  figures,
  ...table
}: SheetStatement<Row>): Workbook<Row> {
  const columns = documentColumns(table.columns, "sheet");
  return {
    ...table,
    above: [[title], facts.flatMap((fact) => [fact, undefined]).slice(0, -1), [], figures.flat(), []],
    below: columns.some(({ total }) => total) ? [[], totalsRow(columns, table.rows, "TOTAL")] : [],
  };
}
