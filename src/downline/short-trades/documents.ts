/*
 * Describes the short-trade report once as a column list and offers it in two forms, a workbook
 * and a landscape PDF. The workbook only hands over columns and rows as data, while the PDF places
 * its own heading band, table and totals line. Both take the rows exactly as given, so the caller
 * must filter and order them first. The totals are worked out from those same rows and so match
 * the printed table.
 */
import { BLUE, DARK, type Rgb, WHITE } from "@/core/documents/colours";
import { amountColumn, type DocumentColumn, serialColumn } from "@/core/documents/columns";
import type { PdfDocument } from "@/core/documents/pdf";
import { generatedAt } from "@/core/documents/statement";
import type { Workbook } from "@/core/documents/workbook";
import { fixed } from "@/core/format/numbers";
import { dateText, type Period } from "@/core/format/periods";
import { plainRate } from "@/portfolio";
import { type MaxTime, type ShortTrade, shortTradeTotals } from "./short-trades";

const BAND: Rgb = [19, 23, 34];
const GAIN: Rgb = [38, 166, 154];
const LOSS: Rgb = [239, 83, 80];

/**
 * Both documents read this list, so a column changed here changes in each; the separate sheet and
 * paper widths let the two layouts be tuned apart.
 */
const COLUMNS: readonly DocumentColumn<ShortTrade>[] = [
  serialColumn({ title: "#", sheetWidth: 5, paperWidth: 10 }),
  { title: "Symbol", sheetWidth: 15, paperWidth: 25, value: ({ symbol }) => symbol || "N/A" },
  { title: "Type", sheetWidth: 8, paperWidth: 15, align: "center", value: ({ side }) => side.toUpperCase() },
  { title: "Rate", sheetWidth: 12, paperWidth: 20, align: "right", value: ({ rate }) => plainRate(rate) },
  { title: "Qty", sheetWidth: 8, paperWidth: 15, align: "center", value: ({ qty }) => qty },
  amountColumn("Profit/Loss", ({ pnl }) => pnl, {
    paperTitle: "P&L",
    sheetWidth: 14,
    paperWidth: 22,
    bold: true,
    // Only an amount below zero is red: -0.5 takes `LOSS`, while 0 takes `GAIN`.
    color: ({ pnl }) => (pnl < 0 ? LOSS : GAIN),
  }),
  {
    title: "Duration (min)",
    sheetWidth: 16,
    paperWidth: 25,
    align: "right",
    value: ({ minutesHeld }) => fixed(minutesHeld, 1),
  },
  {
    title: "Date",
    sheetWidth: 25,
    paperWidth: 40,
    align: "center",
    value: ({ createdAt }) => dateText(createdAt, "MMM D, YYYY, hh:mm A") || "N/A",
  },
];

export const shortTradesWorkbook = (rows: readonly ShortTrade[]): Workbook<ShortTrade> => ({
  sheet: "Short Trades",
  columns: COLUMNS,
  rows,
});

const MARGIN = 14;

/**
 * Pairs each text with a fixed x position. The first gap is 46 wide and the others 50, so a longer
 * label or amount has to fit its gap or the positions must move. `averageMinutes` is already text
 * with one decimal, which is why it skips `fixed`.
 */
function totalsLine(rows: readonly ShortTrade[]): [x: number, text: string][] {
  const { count, pnl, averageMinutes, booked, brokerage } = shortTradeTotals(rows);
  return [
    [MARGIN, `Total Trades: ${count}`],
    [60, `Total P&L: ${fixed(pnl)}`],
    [110, `Avg Duration: ${averageMinutes} min`],
    [160, `Booked: ${fixed(booked)}`],
    [210, `Brokerage: ${fixed(brokerage)}`],
  ];
}

export const shortTradesPdf = (
  rows: readonly ShortTrade[],
  { start, end }: Period,
  maxTime: MaxTime,
): PdfDocument => ({
  landscape: true,
  async draw(pages) {
    const small = { size: 8, color: WHITE };
    // The band is 25 high and the table starts at 30, so another heading line needs both numbers
    // raised.
    pages.box(0, 0, pages.width, 25, { fill: BAND });
    pages.text("Short Trade Report", MARGIN, 12, { size: 14, bold: true, color: WHITE });
    pages.text(`Date Range: ${start} to ${end}`, MARGIN, 19, small);
    pages.text(`Time Filter: ${maxTime} min`, MARGIN, 24, small);
    pages.text(`Generated: ${generatedAt()}`, pages.width - MARGIN, 19, { ...small, align: "right" });
    // The table's length depends on the rows, so its end is awaited before the totals are placed 8
    // below it: an end at 120 puts them at 128.
    const tableEnd = await pages.table({
      columns: COLUMNS,
      rows,
      top: 30,
      margin: MARGIN,
      size: 7,
      padding: 2,
      head: { fill: BLUE, color: WHITE, size: 8, align: "center" },
    });
    for (const [x, text] of totalsLine(rows))
      pages.text(text, x, tableEnd + 8, { size: 8, bold: true, color: DARK });
  },
});
