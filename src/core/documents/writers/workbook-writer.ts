import writeExcelFile from "write-excel-file/universal";

type CellValue = string | number | null | undefined;

/** A row of cells, or one text merged over several columns. */
export type SheetLine = readonly CellValue[] | { text: string; over: number };

/** Lines to append, or the request to finish the file. */
export type WorkbookRequest = { lines: readonly SheetLine[] } | { sheet: string; widths: readonly number[] };

/** Excel takes a file with a longer text in a cell for damaged. */
const LONGEST_TEXT = 32_767;
const CUT = "… (shortened)";

const cellText = (value: string): string =>
  value.length > LONGEST_TEXT ? value.slice(0, LONGEST_TEXT - CUT.length) + CUT : value;

/** Anything but a number is typed as text, so a name that begins with "=" is never evaluated. */
function toCell(value: CellValue) {
  if (typeof value === "number") return Number.isFinite(value) ? { value, type: Number } : null;
  return value ? { value: cellText(value), type: String } : null;
}

export function toCells(line: SheetLine) {
  if (!("text" in line)) return line.map(toCell);
  const covered = Array.from({ length: line.over - 1 }, () => null);
  return [{ value: cellText(line.text), type: String, columnSpan: line.over }, ...covered];
}

/** Excel limits a sheet's name to 31 characters and forbids some signs. */
const sheetName = (name: string): string => name.replace(/[\\/?*[\]:]/g, "_").slice(0, 31);

/** A handler for the requests of one workbook. */
export function createWorkbookWriter(): (request: WorkbookRequest) => Promise<Blob | undefined> {
  const rows: ReturnType<typeof toCells>[] = [];
  return async (request) => {
    if ("lines" in request) {
      rows.push(...request.lines.map(toCells));
      return undefined;
    }
    const columns = request.widths.map((width) => ({ width }));
    return writeExcelFile(rows, { sheet: sheetName(request.sheet), columns }).toBlob();
  };
}
