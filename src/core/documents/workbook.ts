import { text } from "../read";
import { type DocumentColumn, documentColumns, documentValue } from "./columns";
import { batches, withWorker } from "./writers/connection";
import type { SheetLine, WorkbookRequest } from "./writers/workbook-writer";

export interface Workbook<Row> {
  /** The name of its only sheet. */
  sheet: string;
  columns: readonly DocumentColumn<Row>[];
  rows: readonly Row[];
  /** Lines above the headings and below the last row. */
  above?: readonly SheetLine[];
  below?: readonly SheetLine[];
  /** A column without `sheetWidth` is as wide as its longest text plus this many characters. */
  widthPadding?: number;
}

type Send = (request: WorkbookRequest) => Promise<Blob | undefined>;

const MAX_FITTED_WIDTH = 80;

/** The room that a line above the headings needs in a column. A text runs on over the next cell while that is empty. */
const roomIn = (line: SheetLine, place: number): number =>
  "text" in line || line[place + 1] === undefined ? 0 : text(line[place]).length;

async function fill<Row>(workbook: Workbook<Row>, send: Send): Promise<Blob> {
  const { sheet, rows, above = [], below = [], widthPadding = 3 } = workbook;
  const columns = documentColumns(workbook.columns, "sheet");
  const longest = columns.map(({ title }, place) =>
    Math.max(title.length, ...above.map((line) => roomIn(line, place))),
  );
  await send({ lines: [...above, columns.map(({ title }) => title)] });
  for (const [batch, offset] of batches(rows)) {
    const lines = batch.map((row, index) =>
      columns.map((column, place) => {
        const value = documentValue(column, row, offset + index);
        longest[place] = Math.max(longest[place] ?? 0, text(value).length);
        return value;
      }),
    );
    await send({ lines });
  }
  await send({ lines: below });
  const widths = longest.map(
    (length, place) => columns[place]?.sheetWidth ?? Math.min(length + widthPadding, MAX_FITTED_WIDTH),
  );
  const file = await send({ sheet, widths });
  if (!file) throw new Error("The writer returned no workbook");
  return file;
}

export async function writeWorkbook<Row>(workbook: Workbook<Row>): Promise<Blob> {
  if (typeof Worker === "undefined")
    return fill(workbook, (await import("./writers/workbook-writer")).createWorkbookWriter());
  const worker = new Worker(new URL("./writers/workbook.worker.ts", import.meta.url), { type: "module" });
  return withWorker(worker, (send: Send) => fill(workbook, send));
}
