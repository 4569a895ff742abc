/*
 * Describes the trade log as one table and offers it as a workbook and as a landscape PDF. The
 * workbook passes columns and rows on as data, while the PDF also draws a heading with the period
 * and the number of trades. Rows are written in the order received, so sorting and filtering
 * belong to the caller.
 */
import { BLUE, DARK, type Rgb, WHITE } from "@/core/documents/colours";
import { amountColumn, type DocumentColumn, serialColumn } from "@/core/documents/columns";
import type { PdfDocument } from "@/core/documents/pdf";
import { generatedAt } from "@/core/documents/statement";
import type { Workbook } from "@/core/documents/workbook";
import { dateText, type Period } from "@/core/format/periods";
import { plainRate, type Trade, type TradeColumns } from "@/portfolio";

/**
 * The second type argument names the trade columns left out of the documents; `serial` and `side`
 * exist only here.
 */
const TABLE: TradeColumns<
  DocumentColumn<Trade>,
  "open" | "balance" | "volume" | "type" | "other" | "time"
> = {
  serial: serialColumn({ title: "#" }),
  symbol: { title: "Symbol", value: ({ symbol }) => symbol || "N/A" },
  side: { title: "Side", value: ({ side }) => side.toUpperCase() },
  qty: { title: "Qty", align: "right", value: ({ qty }) => qty },
  rate: { title: "Price", align: "right", value: ({ rate }) => plainRate(rate) },
  pl: amountColumn("P&L", ({ pnl }) => pnl),
  comm: amountColumn("Brokerage", ({ commission }) => commission),
  date: {
    title: "Date",
    paperTitle: "Trade Time",
    align: "right",
    // Year-first text keeps its time order even when a sheet sorts it as plain text; the paper
    // version below puts the day first for reading.
    value: ({ createdAt }) => dateText(createdAt, "YYYY-MM-DD HH:mm:ss") || "N/A",
    paperText: ({ createdAt }) => dateText(createdAt, "DD MMM YYYY, HH:mm:ss") || "N/A",
  },
};

/**
 * `Object.values` follows the order in which the keys are written, so moving an entry in `TABLE`
 * moves its column in both documents.
 */
const COLUMNS = Object.values(TABLE);

export const tradeLogsWorkbook = (rows: readonly Trade[]): Workbook<Trade> => ({
  sheet: "Trade Logs",
  columns: COLUMNS,
  rows,
});

const MARGIN = 14;
const BAND_TEXT: Rgb = [180, 190, 210];

export const tradeLogsPdf = (rows: readonly Trade[], { start, end }: Period): PdfDocument => ({
  landscape: true,
  // Band and rule end at 23 and the table starts at 28, so a taller heading must push `top` down
  // too. Awaiting the table keeps the promise of `draw` open until the rows are drawn.
  async draw(pages) {
    const small = { size: 8.5, color: BAND_TEXT };
    pages.box(0, 0, pages.width, 22, { fill: DARK });
    pages.box(0, 22, pages.width, 1, { fill: BLUE });
    pages.text("Trade Logs Report", MARGIN, 13, { size: 14, bold: true, color: WHITE });
    pages.text(`Period: ${start} to ${end}  •  ${rows.length} Trades`, MARGIN, 19, small);
    pages.text(`Generated ${generatedAt()}`, pages.width - MARGIN, 13, { ...small, align: "right" });
    await pages.table({
      columns: COLUMNS,
      rows,
      top: 28,
      margin: MARGIN,
      size: 7,
      padding: 2,
      head: { fill: DARK, color: WHITE },
      stripe: [248, 249, 252],
    });
  },
});
