import type { Value } from "../table/columns";
import { type DocumentColumn, documentColumns, documentValue } from "./columns";

export interface Workbook<Row> {
  /** The name of its one sheet. */
  sheet: string;
  columns: readonly DocumentColumn<Row>[];
  rows: readonly Row[];
  /** Lines over the column heads and under the last row; a line's only text may run over several columns. */
  above?: readonly SheetLine[];
  below?: readonly SheetLine[];
}

type SheetLine = readonly Value[] | { text: string; over: number };

const DEFAULT_WIDTH = 14;

/** Numbers become figures. Everything else is text: a name that begins with "=" must never be calculated. */
function cell(value: Value) {
  if (typeof value === "number") return Number.isFinite(value) ? { value, type: Number } : null;
  return value ? { value, type: String } : null;
}

function line(written: SheetLine) {
  if (!("text" in written)) return written.map(cell);
  const covered = Array.from({ length: written.over - 1 }, () => null);
  return [{ value: written.text, type: String, columnSpan: written.over }, ...covered];
}

export function sheetCells<Row>({ columns, rows, above = [], below = [] }: Workbook<Row>) {
  const shown = documentColumns(columns);
  return [
    ...above.map(line),
    shown.map(({ title }) => cell(title)),
    ...rows.map((row) => shown.map((column) => cell(documentValue(column, row)))),
    ...below.map(line),
  ];
}

/** A sheet's name is short and free of the signs that formulas use. */
const sheetName = (name: string): string => name.replace(/[\\/?*[\]:]/g, "_").slice(0, 31);

export async function writeWorkbook<Row>(workbook: Workbook<Row>): Promise<Blob> {
  const { default: writeExcelFile } = await import("write-excel-file/browser");
  const columns = documentColumns(workbook.columns).map(({ sheetWidth = DEFAULT_WIDTH }) => ({
    width: sheetWidth,
  }));
  return writeExcelFile(sheetCells(workbook), { sheet: sheetName(workbook.sheet), columns }).toBlob();
}
