/*
 * Exports the listed symbols as a PDF or an Excel sheet. Both start from one column list, which
 * columnsForRole narrows to the given role, so a column added there reaches both documents. An
 * empty list ends in an error toast before any file is made. The PDF gets a drawn heading above
 * its table, while the workbook takes columns and rows directly.
 */
import { BLUE, BORDER, DARK, MUTED, WHITE } from "@/core/documents/colours";
import type { DocumentColumn } from "@/core/documents/columns";
import type { PdfPages } from "@/core/documents/pdf";
import { namedFile, saveExcelFile, savePdfFile } from "@/core/documents/save";
import { formatTime } from "@/core/format/dates";
import { text } from "@/core/read";
import { ABOVE_SUPER, CLIENT } from "@/core/roles";
import { columnsForRole } from "@/core/table/columns";
import { toast } from "@/core/toast";
import { type SymbolParams, termToSend } from "./rows";
import { isOn, TERMS, type TermKey } from "./terms";

type ExportColumn = DocumentColumn<SymbolParams> & { roles?: readonly number[] };

/**
 * `missing` is the figure for a term that the row lacks: 0 unless given, and 1 for the lot size.
 */
const termColumn = (key: TermKey, title: string, paperTitle: string, missing = 0): ExportColumn => ({
  title,
  paperTitle,
  align: key === "lot_size" ? "center" : "right",
  // Only null and undefined fall back; a 0 or an empty text stays.
  value: ({ terms }) => terms[key] ?? missing,
  // The paper text has its own fallback, the term's `shown`, so a missing term can read
  // differently there than in `value`.
  paperText: ({ terms }) => text(terms[key] ?? TERMS[key].shown),
});

/**
 * `more` is spread last, so it can replace the upper-case paper title as well as add to the
 * column.
 */
const column = (title: string, value: ExportColumn["value"], more?: Partial<ExportColumn>): ExportColumn => ({
  title,
  paperTitle: title.toUpperCase(),
  value,
  ...more,
});

/**
 * The order here is that of the exported columns. Those with `roles` depend on the viewer's role,
 * and a row whose expiry formats to nothing reads "Spot".
 */
const COLUMNS = [
  column("Symbol Name", ({ name }) => name, { bold: true }),
  column("Expiry", ({ expiry }) => formatTime(expiry, "DD-MMM-YYYY") || "Spot"),
  termColumn("min_qty", "Min Qty", "MIN QTY"),
  termColumn("qty_per_order", "Qty Per Order", "QTY/ORDER"),
  termColumn("total_quantity", "Total Quantity", "TOTAL QTY"),
  termColumn("lot_size", "Lot Size", "LOT SIZE", 1),
  termColumn("margin", "Margin", "MARGIN"),
  termColumn("margin_buy", "Margin Buy", "M BUY"),
  termColumn("margin_sell", "Margin Sell", "M SELL"),
  column("Bid", ({ bid }) => bid, { roles: ABOVE_SUPER }),
  column("Ask", ({ ask }) => ask, { roles: ABOVE_SUPER }),
  column("LTP", ({ ltp }) => ltp, { roles: ABOVE_SUPER }),
  column("Brokerage", (row) => termToSend(row, "brokerage"), { roles: CLIENT }),
  column("Status", ({ terms }) => (isOn(terms.status) ? "Active" : "Inactive")),
];

/**
 * Used for the heading and the table alike, so that their edges line up.
 */
const MARGIN = 14;

interface SymbolsExport {
  rows: readonly SymbolParams[];
  segmentKey: string;
  role: number | undefined;
}

/**
 * The time in the name goes down to the minute, so two exports of a segment within one minute ask
 * for the same name.
 */
const fileOf = (segmentKey: string, extension: string) =>
  namedFile(`Symbols_${segmentKey}_${formatTime(Date.now(), "YYYYMMDD_HHmm")}.${extension}`);

/**
 * Places the heading by fixed positions and then the table, whose top of 36 leaves room below the
 * facts at 28.
 */
async function drawPdf(pages: PdfPages, { rows, segmentKey, role }: SymbolsExport): Promise<void> {
  const fact = { size: 9, color: MUTED };
  const generated = formatTime(Date.now(), "DD MMM YYYY, HH:mm");
  // The bar spans the page less both margins: a width of 297 gives 297 − 28 = 269.
  pages.box(MARGIN, 12, pages.width - 2 * MARGIN, 2.5, { fill: BLUE });
  pages.text(`SYMBOLS CONFIGURATION (${segmentKey})`, MARGIN, 22, { size: 15, bold: true, color: DARK });
  pages.text(`Segment: ${segmentKey}`, MARGIN, 28, fact);
  pages.text(`Total Symbols: ${rows.length}`, MARGIN + 65, 28, fact);
  // Starts 55 before the right margin, at 228 on a page 297 wide. A longer text would run into the
  // margin, as it is not right-aligned.
  pages.text(`Generated: ${generated}`, pages.width - MARGIN - 55, 28, fact);
  await pages.table({
    columns: columnsForRole(COLUMNS, role),
    rows,
    top: 36,
    margin: MARGIN,
    size: 8,
    padding: 3,
    lines: BORDER,
    head: { fill: BLUE, color: WHITE, size: 8.5 },
  });
}

const refuseEmpty = () => toast.error("No symbols available to export");

/**
 * The rows are checked first, since savePdfFile would otherwise be asked for a table without rows.
 */
export async function exportSymbolsPdf(content: SymbolsExport) {
  if (content.rows.length === 0) return refuseEmpty();
  return savePdfFile({
    ...fileOf(content.segmentKey, "pdf"),
    texts: {
      shared: "PDF generated & opened!",
      downloaded: "PDF Downloaded successfully!",
      failed: "Failed to generate PDF",
    },
    doc: { landscape: true, draw: (pages) => drawPdf(pages, content) },
  });
}

/**
 * Hands over the same narrowed columns as the PDF, with the segment key as the sheet's name.
 */
export async function exportSymbolsExcel({ rows, segmentKey, role }: SymbolsExport) {
  if (rows.length === 0) return refuseEmpty();
  return saveExcelFile({
    ...fileOf(segmentKey, "xlsx"),
    texts: {
      shared: "Excel sheet generated & opened!",
      downloaded: "Excel sheet downloaded!",
      failed: "Failed to export Excel",
    },
    workbook: { sheet: segmentKey, columns: columnsForRole(COLUMNS, role), rows, widthPadding: 4 },
  });
}
