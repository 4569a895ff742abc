/*
 * Draws a client's settlement as a PDF with a heading, three details and a table of a single row,
 * then saves it under a name made of the user and the period. The amounts come from
 * summaryFigures, already formatted, with HEADS as their labels.
 */
import { BLUE, BORDER, DARK, MUTED } from "@/core/documents/colours";
import type { DocumentColumn } from "@/core/documents/columns";
import type { PdfPages } from "@/core/documents/pdf";
import { namedFile, savePdfFile } from "@/core/documents/save";
import { formatTime } from "@/core/format/dates";
import { periodText } from "../parts";
import { forClient, summaryFigures } from "../summary/figures";
import type { Statement } from "../useSettlement";

const HEADS = ["P&L (M2M)", "BRK (COMMISSION)", "INT (INTEREST)", "NET AMOUNT"] as const;

/** A longer name would run into the period beside it, so it gets a line of its own. */
const LONGEST_INLINE_NAME = 24;

async function draw(pages: PdfPages, { settlement, period }: Statement): Promise<void> {
  const name = settlement.username || "USER";
  const figures = summaryFigures(forClient(settlement), HEADS);
  const info = { size: 9, color: MUTED };
  pages.box(14, 12, 182, 2.5, { fill: BLUE });
  pages.text("SETTLEMENT STATEMENT", 14, 22, { size: 16, bold: true, color: DARK });
  // A name of 24 characters still goes on the line at 28; one of 25 drops to 32.5, above the table
  // at 36.
  pages.text(`User: ${name}`, 14, name.length > LONGEST_INLINE_NAME ? 32.5 : 28, info);
  pages.text(`Period: ${periodText(period, "to")}`, 74, 28, info);
  pages.text(`Generated: ${formatTime(Date.now(), "DD MMM YYYY, HH:mm")}`, 141, 28, info);

  // Each column ignores its row and returns the text it was made with, which holds because the
  // table has just one row. The foot repeats these texts, as one row is its own total.
  const amounts = figures.map(
    ({ label, value }): DocumentColumn<string> => ({ title: label, align: "right", paperText: () => value }),
  );
  await pages.table({
    top: 36,
    columns: [{ title: "USER", bold: true, paperText: String }, ...amounts],
    rows: [name],
    foot: ["TOTAL", ...figures.map(({ value }) => value)],
    size: 9,
    padding: 4.5,
    head: { fill: BLUE },
    stripe: false,
    lines: BORDER,
  });
}

export function exportClientSettlementPdf(statement: Statement): Promise<boolean> {
  const { settlement, period } = statement;
  return savePdfFile({
    ...namedFile(`Settlement_${settlement.username || "User"}_${period.start}_${period.end}.pdf`),
    texts: {
      shared: "PDF generated & opened!",
      downloaded: "PDF Downloaded successfully!",
      failed: "Failed to generate PDF",
    },
    doc: { draw: (pages) => draw(pages, statement) },
  });
}
