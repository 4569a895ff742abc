/*
 * Follows a statement from its columns and rows to its two outputs, a workbook's extra lines and a
 * PDF's pages. The PDF is checked once through the commands it sends and once through the bytes of
 * the real writer. Page breaks of snapshots are checked as plain numbers.
 */
import { expect, test } from "vitest";
import { amountColumn, type DocumentColumn, serialColumn } from "./columns";
import { PdfPages, writePdf } from "./pdf";
import { pageBreaks } from "./snapshot";
import { statementPdf, statementWorkbook } from "./statement";
import type { PdfCommand } from "./writers/pdf-commands";

const columns: DocumentColumn<number>[] = [
  serialColumn(),
  { title: "Created", value: () => "today", only: "sheet" },
  amountColumn("P&L", (amount) => amount, { summed: true }),
];

// The exact sum is -99.992, shown as -99.99; rounding each amount first would give -100.00. The
// empty cell after "TOTAL" belongs to "Created", which keeps the sum under its own column.
test("a workbook's totals are placed under their columns and are summed before rounding", () => {
  const rows = [0.004, 0.004, -100];
  const { above, below } = statementWorkbook({
    sheet: "S",
    title: "T",
    facts: ["a", "b"],
    figures: [["NET", "1.00"]],
    columns,
    rows,
  });
  expect(above).toEqual([["T"], ["a", undefined, "b"], [], ["NET", "1.00"], []]);
  expect(below).toEqual([[], ["TOTAL", undefined, "-99.99"]]);
});

test("a long PDF is sent in batches, numbered throughout, with the final page count in each footer", async () => {
  const sent: PdfCommand[] = [];
  // The page count in the footers comes from this answer, not from a real layout. `sent` is
  // complete only after `finish`.
  const pages = new PdfPages(async (commands) => {
    sent.push(...commands);
    return { pageCount: 2, tableEnd: 60, file: new Blob() };
  }, true);
  const rows = Array.from({ length: 1200 }, () => 1);
  await statementPdf({ title: "T", footer: "F", columns, rows }).draw(pages);
  await pages.finish();
  const batches = sent.flatMap((command) => (command.kind === "rows" ? [command.rows] : []));
  expect(batches.length).toBeGreaterThan(1);
  // The serial number runs on across batches, and the sheet-only column is absent from the row.
  expect(batches.flat().at(-1)).toEqual(["1200", "1.00"]);
  const texts = sent.flatMap((command) => (command.kind === "text" ? [command.text] : []));
  expect(texts).toEqual(["T", "F  |  Page 1 of 2", "F  |  Page 2 of 2"]);
});

test.each([
  ["a table between its rows", columns, 30],
  ["a row that is higher than a page", [{ title: "Remark", value: () => "Line\n".repeat(60) }], 1],
])("the writer breaks %s", async (_, columns, count) => {
  const rows = Array.from({ length: count }, () => 1);
  const file = await writePdf(statementPdf({ title: "T", columns, rows }));
  // The page tree's count must be 2 or 3: the content goes past one page without adding pages
  // endlessly.
  expect(await file.text()).toMatch(/^%PDF-[\s\S]*\/Count [23]\b/);
});

// With a page of 100, rows ending at 60 and 90 qualify first and 90 wins. The next page reaches
// 190, so it ends at 180, and the remaining 70 fit. A row ending at 10 lies in the upper half and
// is ignored, so that page is cut at 100.
test.each([
  [100, [], [100]],
  [250, [], [100, 200, 250]],
  [250, [30, 60, 90, 120, 150, 180, 210], [90, 180, 250]],
  [150, [10], [100, 150]],
])("a snapshot of %d px with rows ending at %j breaks at %j", (height, rowEnds, expected) => {
  expect(pageBreaks(height, 100, rowEnds)).toEqual(expected);
});
