import type { jsPDF } from "jspdf";
import { autoTable, type CellDef, type CellHookData, type Styles, type UserOptions } from "jspdf-autotable";
import { DARK, INK, PALE, type Rgb, STRIPE, WHITE } from "../colours";
import {
  ALIGN_SHARE,
  type FallbackText,
  fontStyle,
  isPrintable,
  lineHeight,
  normalise,
} from "./fallback-text";
import type { PdfCell, PdfRow, TableCommand } from "./pdf-commands";

const DEFAULT_MARGIN = 14;

/** The library's types want a mutable tuple. */
const mutable = (rgb: Rgb): [number, number, number] => [...rgb];

const borders = (color: Rgb | undefined, lineWidth = 0.1) =>
  color && { lineColor: mutable(color), lineWidth };

function tableStyles({
  margin = DEFAULT_MARGIN,
  topMargin,
  size = 8,
  padding = 2,
  color = INK,
  head = {},
  stripe = STRIPE,
  lines,
  lineWidth,
  frame,
  rules,
}: TableCommand): UserOptions {
  return {
    margin: { left: margin, right: margin, top: topMargin },
    theme: "plain",
    ...(frame && { tableLineColor: mutable(frame), tableLineWidth: 0.3 }),
    styles: {
      fontSize: size,
      cellPadding: padding,
      valign: "middle",
      textColor: mutable(color),
      ...borders(lines, lineWidth),
    },
    headStyles: {
      fillColor: mutable(head.fill ?? DARK),
      textColor: mutable(head.color ?? WHITE),
      fontSize: head.size ?? size,
      cellPadding: head.padding ?? padding,
      ...borders(head.lines),
      ...(rules && {
        lineColor: mutable(rules.head.color),
        lineWidth: { top: rules.head.width, bottom: rules.head.width },
      }),
    },
    bodyStyles: rules ? { lineColor: mutable(rules.row.color), lineWidth: { bottom: rules.row.width } } : {},
    alternateRowStyles: stripe ? { fillColor: mutable(stripe) } : {},
    footStyles: { fillColor: mutable(PALE), textColor: mutable(DARK) },
  };
}

/** When every column has a width, they are scaled to fill the space between the margins. */
function columnStyles(
  { columns, margin = DEFAULT_MARGIN }: TableCommand,
  pageWidth: number,
): UserOptions["columnStyles"] {
  const fixedWidth = columns.reduce((sum, { width = 0 }) => sum + width, 0);
  const scale = columns.every(({ width }) => width) ? (pageWidth - 2 * margin) / fixedWidth : 1;
  return Object.fromEntries(
    columns.map(({ width, align = "left", bold }, index): [number, Partial<Styles>] => [
      index,
      { cellWidth: width ? width * scale : "auto", halign: align, fontStyle: fontStyle({ bold }) },
    ]),
  );
}

function toCell(cell: PdfCell): CellDef | string {
  if (typeof cell === "string") return normalise(cell);
  const { text, span, color, fill, align, size, bold, italic } = cell;
  const styles: Partial<Styles> = {
    ...(color && { textColor: mutable(color) }),
    ...(fill && { fillColor: mutable(fill) }),
    ...(align && { halign: align }),
    ...(size && { fontSize: size }),
    ...((bold !== undefined || italic) && { fontStyle: fontStyle(cell) }),
  };
  return { content: normalise(text), colSpan: span, styles };
}

/** Column styles only reach the body, so the foot gets each column's alignment here. */
function footCells(foot: PdfRow, { columns }: TableCommand) {
  let index = 0;
  return foot.map((given) => {
    const cell = typeof given === "string" ? { text: given } : given;
    const align = cell.align ?? columns[index]?.align;
    index += cell.span ?? 1;
    return toCell({ ...cell, align });
  });
}

/** Returns where the table ends on its last page. */
export function drawTable(
  doc: jsPDF,
  fallback: FallbackText,
  table: TableCommand,
  rows: readonly PdfRow[],
): number {
  const { columns, top, foot, head } = table;
  let end = top;
  autoTable(doc, {
    ...tableStyles(table),
    ...fallbackHooks(fallback),
    columnStyles: columnStyles(table, doc.internal.pageSize.getWidth()),
    startY: top,
    head: [columns.map(({ title, align }) => toCell({ text: title, align: head?.align ?? align }))],
    body: rows.map((row) => row.map(toCell)),
    foot: foot && [footCells(foot, table)],
    showFoot: "lastPage",
    rowPageBreak: "avoid",
    didDrawPage({ cursor }) {
      end = cursor?.y ?? end;
    },
  });
  return end;
}

type Cell = CellHookData["cell"];

const fontOf = ({ styles }: Cell) => ({ size: styles.fontSize, bold: styles.fontStyle.startsWith("bold") });
const needsFallback = (cell: Cell) => !cell.text.every(isPrintable);

/** Takes over wrapping and drawing for the cells that the PDF font cannot render. */
function fallbackHooks(fallback: FallbackText): UserOptions {
  let lines: readonly string[] = [];
  return {
    didParseCell({ cell }) {
      if (needsFallback(cell))
        cell.styles.overflow = (text, width) => fallback.wrap([text].flat().join(" "), width, fontOf(cell));
    },
    willDrawCell({ cell }) {
      lines = needsFallback(cell) ? cell.text : [];
      if (lines.length === 0) return;
      // A heading is drawn again on every page, so its text is restored afterwards.
      cell.text = [""];
    },
    didDrawCell({ cell }) {
      if (lines.length === 0) return;
      cell.text = [...lines];
      const { halign, textColor, fontSize } = cell.styles;
      const style = { ...fontOf(cell), color: textColor as Rgb };
      const height = lineHeight(fontSize);
      const top = cell.y + (cell.height - lines.length * height) / 2;
      const share = halign === "justify" ? 0 : ALIGN_SHARE[halign];
      for (const [index, line] of lines.entries()) {
        const left = cell.getTextPos().x - share * fallback.width(line, style);
        fallback.add(line, left, top + (index + 0.74) * height, style);
      }
    },
  };
}
