import type { jsPDF } from "jspdf";
import type { autoTable, CellHookData, UserOptions } from "jspdf-autotable";
import { type DocumentColumn, documentColumns, documentText, type Rgb } from "./columns";
import { isPrintable, type ScriptPictures } from "./script-pictures";

export interface PdfTable<Row> {
  columns: readonly DocumentColumn<Row>[];
  rows: readonly Row[];
  /** Where it starts on this page; it runs on over as many pages as it needs, under a repeated head. */
  top: number;
  /** To the left and to the right. */
  margin?: number;
  size?: number;
  /** Inside every cell. */
  padding?: number;
  /** The head's own look; its texts stand as the column's do unless it says otherwise. */
  head?: { fill?: Rgb; size?: number; padding?: number; align?: "left" | "center" | "right" };
  /** Behind every second row. */
  stripe?: Rgb;
  /** Rules around every cell. */
  lines?: Rgb;
  /** One text per column in a last row. */
  foot?: readonly string[];
}

export const INK: Rgb = [30, 41, 59];
const DARK: Rgb = [15, 23, 42];
const WHITE: Rgb = [255, 255, 255];
const PALE: Rgb = [241, 245, 249];
const STRIPE: Rgb = [248, 249, 252];

/** The library wants lists that it could change. */
const colour = (rgb: Rgb): [number, number, number] => [...rgb];

function looks<Row>({
  margin = 14,
  size = 8,
  padding = 2,
  head = {},
  stripe,
  lines,
}: PdfTable<Row>): UserOptions {
  return {
    margin: { left: margin, right: margin },
    theme: "plain",
    styles: {
      fontSize: size,
      cellPadding: padding,
      valign: "middle",
      textColor: colour(INK),
      ...(lines && { lineColor: colour(lines), lineWidth: 0.1 }),
    },
    headStyles: {
      fillColor: colour(head.fill ?? DARK),
      textColor: colour(WHITE),
      fontSize: head.size ?? size,
      cellPadding: head.padding ?? padding,
    },
    alternateRowStyles: { fillColor: colour(stripe ?? STRIPE) },
    footStyles: { fillColor: colour(PALE), textColor: colour(DARK) },
  };
}

/** Gives where the table ends on its last page. */
export function drawPdfTable<Row>(
  doc: jsPDF,
  draw: typeof autoTable,
  pictures: ScriptPictures,
  table: PdfTable<Row>,
): number {
  const { rows, top, foot, head } = table;
  const columns = documentColumns(table.columns);
  let end = top;
  draw(doc, {
    ...looks(table),
    startY: top,
    head: [columns.map(({ title }) => title)],
    body: rows.map((row) => columns.map((column) => documentText(column, row))),
    foot: foot && [[...foot]],
    showFoot: "lastPage",
    rowPageBreak: "avoid",
    didParseCell({ cell, section, row, column: { index } }) {
      const column = columns[index];
      const { styles } = cell;
      styles.halign = (section === "head" && head?.align) || column?.align || "left";
      styles.cellWidth = column?.paperWidth ?? "auto";
      if (column?.bold) styles.fontStyle = "bold";
      const color = section === "body" && column?.color?.(rows[row.index] as Row);
      if (color) styles.textColor = colour(color);
      if (!isPrintable(cell.text.join("")))
        styles.overflow = (text, width) => pictures.wrap([text].flat().join(" "), width, letters(cell));
    },
    ...scriptCells(pictures),
    didDrawPage({ cursor }) {
      end = cursor?.y ?? end;
    },
  });
  return end;
}

type Cell = CellHookData["cell"];

const letters = ({ styles }: Cell) => ({ size: styles.fontSize, bold: styles.fontStyle === "bold" });

/** Draws the cells that the PDF's own font cannot write in place of the library. */
function scriptCells(pictures: ScriptPictures): Pick<UserOptions, "willDrawCell" | "didDrawCell"> {
  let lines: readonly string[] = [];
  return {
    willDrawCell({ cell }) {
      lines = isPrintable(cell.text.join("")) ? [] : cell.text;
      if (lines.length > 0) cell.text = [""];
    },
    didDrawCell({ cell }) {
      const { halign, textColor, fontSize } = cell.styles;
      const lineHeight = pictures.lineHeight(fontSize);
      const top = cell.y + (cell.height - lines.length * lineHeight) / 2;
      for (const [index, line] of lines.entries())
        pictures.draw(line, cell.getTextPos().x, top + (index + 0.74) * lineHeight, {
          ...letters(cell),
          color: textColor as Rgb,
          align: halign === "justify" ? "left" : halign,
        });
    },
  };
}
