/*
 * Writes a client's trades to an Excel or a PDF file. Both exports share one column table and one
 * set of sums, build a workbook or a document from them and pass it to the save helpers with a
 * file name. A column's `value` serves both files unless the column brings its own text or title
 * for paper. Nothing is loaded here: lines, sums and headings all come from the report that the
 * caller passes in.
 */
import type { AccountRef } from "@/core/accounts/chain";
import { FAINT, type Rgb } from "@/core/documents/colours";
import { amountColumn, type DocumentColumn } from "@/core/documents/columns";
import type { PdfPages } from "@/core/documents/pdf";
import { saveExcelFile, savePdfFile } from "@/core/documents/save";
import { generatedAt, REPORT_LAYOUT, statementPdf } from "@/core/documents/statement";
import { fixed, grouped, QUANTITY_DECIMALS, roundTo, sumOf } from "@/core/format/numbers";
import { dateText, type Period } from "@/core/format/periods";
import { counted } from "@/core/format/text";
import { isOpening, plainRate, type Trade, type TradeColumns } from "@/portfolio";

/** The trades on screen, with the client and the period that they were loaded for. */
export interface TradeReport {
  client: AccountRef;
  period: Period;
  /**
   * Lines, counts and sums are all taken from this array, so a trade left out of it is missing
   * from the totals too.
   */
  trades: readonly Trade[];
}

/**
 * `satisfies` checks the triples but keeps the exact keys, so indexing with anything other than
 * "buy" or "sell" fails to compile.
 */
const SIDE_COLORS = { buy: [0, 150, 90], sell: [220, 53, 69] } satisfies Record<string, Rgb>;
/**
 * Rounds before testing the sign, so a tiny loss that rounds to zero takes the buy colour like
 * zero itself.
 */
const resultColor = (amount: number) => SIDE_COLORS[roundTo(amount) < 0 ? "sell" : "buy"];
const quantityText = (qty: number) => grouped(qty, 0, QUANTITY_DECIMALS);

function tradeTime({ createdAt, minutesHeld }: Trade): string {
  // Falls back to the raw text if no date can be formatted from it, and to a dash if that is empty
  // too.
  const time = dateText(createdAt, "MMM DD, YYYY, hh:mm A") || createdAt || "—";
  // Tests for undefined because zero minutes is a real duration: 0 gives "(0m)" after the time, 90
  // gives "(90m)".
  return minutesHeld === undefined ? time : `${time} (${minutesHeld}m)`;
}

/**
 * The "date" key is left out of the type, as the time column prints day and time together.
 */
const TABLE: TradeColumns<DocumentColumn<Trade>, "date"> = {
  symbol: { title: "Symbol", value: ({ searchName }) => searchName || "—", sheetWidth: 18 },
  expiry: {
    title: "Expiry",
    value: ({ expiry }) => dateText(expiry, "DD MMM YYYY") || "—",
    // Paper gets a shorter year: 28 Mar 2025 in the sheet becomes 28 Mar 25 on the page.
    paperText: ({ expiry }) => dateText(expiry, "DD MMM YY") || "—",
    sheetWidth: 12,
  },
  side: {
    title: "Buy/Sell",
    paperTitle: "Side",
    value: ({ side }) => side.toUpperCase(),
    bold: true,
    color: ({ side }) => SIDE_COLORS[side],
    sheetWidth: 10,
  },
  qty: {
    title: "Qty",
    align: "right",
    // Stays a number for the sheet, while the formatted text below is for paper.
    value: ({ qty }) => qty,
    paperText: ({ qty }) => quantityText(qty),
    sheetWidth: 8,
  },
  open: {
    title: "Open",
    align: "right",
    // The dash covers opening trades and also an open rate that is missing or zero.
    value: (trade) => (isOpening(trade) || !trade.openRate ? "—" : plainRate(trade.openRate)),
    sheetWidth: 10,
  },
  rate: { title: "Rate", align: "right", value: ({ rate }) => plainRate(rate), sheetWidth: 10 },
  balance: amountColumn("Balance", ({ balance }) => balance, { sheetWidth: 12 }),
  volume: amountColumn("Volume", ({ volume }) => volume, { sheetWidth: 12 }),
  type: { title: "Type", value: ({ type }) => type || "—", sheetWidth: 10 },
  comm: amountColumn("Brokerage", ({ commission }) => commission, { sheetWidth: 12 }),
  pl: amountColumn("P&L", ({ pnl }) => pnl, {
    bold: true,
    color: ({ pnl }) => resultColor(pnl),
    sheetWidth: 12,
  }),
  other: { title: "Other", value: ({ remark }) => remark || "—", sheetWidth: 10 },
  time: { title: "Trade Time", value: tradeTime, sheetWidth: 24 },
};

/**
 * `Object.values` follows the order in which the keys of `TABLE` are written, so moving an entry
 * there moves the column in both files.
 */
const COLUMNS = Object.values(TABLE);

/** Sums of the exported lines, not the response's totals. */
const sumsOf = (trades: readonly Trade[]) => ({
  bought: sumOf(trades, ({ side, qty }) => (side === "buy" ? qty : 0), QUANTITY_DECIMALS),
  sold: sumOf(trades, ({ side, qty }) => (side === "sell" ? qty : 0), QUANTITY_DECIMALS),
  quantity: sumOf(trades, ({ qty }) => qty, QUANTITY_DECIMALS),
  volume: sumOf(trades, ({ volume }) => volume),
  brokerage: sumOf(trades, ({ commission }) => commission),
  pnl: sumOf(trades, ({ pnl }) => pnl),
});

function fileOf({ client, period }: TradeReport, extension: string) {
  // A client without a username gives a file name with "User", while the headings inside the
  // documents show a dash.
  const name = client.username || "User";
  return {
    fileName: `Trades_${name}_${period.start}_to_${period.end}.${extension}`,
    title: `Trades - ${name}`,
  };
}

export function exportUserTradesExcel(report: TradeReport): Promise<boolean> {
  const { client, period, trades } = report;
  // The total quantity adds both sides and is not a net position: 5 bought and 3 sold give 8.
  const sums = sumsOf(trades);
  const workbook = {
    sheet: "Trades",
    columns: COLUMNS,
    rows: trades,
    above: [
      { text: "TRADE BOOK REPORT", over: COLUMNS.length },
      [],
      ["Generated:", generatedAt()],
      ["User:", client.username || "—"],
      ["User ID:", client.id || "—"],
      ["Period:", `${period.start} to ${period.end}`],
      [],
    ],
    below: [
      [],
      ["SUMMARY"],
      ["Total Trades:", trades.length],
      ["Buy Qty:", sums.bought],
      ["Sell Qty:", sums.sold],
      ["Total Quantity:", sums.quantity],
      ["Total Volume:", fixed(sums.volume)],
      ["Total Brokerage:", fixed(sums.brokerage)],
      ["Net P&L:", fixed(sums.pnl)],
    ],
  };
  return saveExcelFile({ workbook, ...fileOf(report, "xlsx"), texts: { failed: "Failed to export Excel" } });
}

/** The right end of the title band, and the page footers. */
function drawNotes(pages: PdfPages, count: number): void {
  const { margin, title, subtitle, footer } = REPORT_LAYOUT;
  // Positions count inwards from the page edges: with a width of 800 and a margin of 40,
  // right-aligned notes end at 760.
  const right = pages.width - margin;
  const foot = pages.height - footer.y;
  const note = { size: subtitle.size, color: FAINT, align: "right" } as const;
  pages.onEveryPage((page, pageCount) => {
    // The notes belong beside the title and subtitle, so they are drawn on the first page alone,
    // while the footers below repeat on every page.
    if (page === 1) {
      pages.text(`Generated ${generatedAt()}`, right, title.y, note);
      pages.text(counted(count, "trade"), right, subtitle.y, note);
    }
    pages.text("Confidential — Internal Use Only", margin, foot, { size: footer.size, color: FAINT });
    // The size comes after the spread so that it replaces the subtitle size in `note`.
    pages.text(`Page ${page} of ${pageCount}`, right, foot, { ...note, size: footer.size });
  });
}

export function exportUserTradesPdf(report: TradeReport): Promise<boolean> {
  const { client, period, trades } = report;
  const sums = sumsOf(trades);
  const doc = statementPdf({
    layout: REPORT_LAYOUT,
    title: "Trade Book Report",
    subtitle: `${client.username || "—"}  •  ID ${client.id || "—"}  •  ${period.start} to ${period.end}`,
    columns: COLUMNS,
    rows: trades,
    boxes: [
      { label: "TOTAL TRADES", value: String(trades.length) },
      { label: "BUY QTY", value: quantityText(sums.bought), color: SIDE_COLORS.buy },
      { label: "SELL QTY", value: quantityText(sums.sold), color: SIDE_COLORS.sell },
      { label: "TOTAL VOLUME", value: fixed(sums.volume) },
      { label: "BROKERAGE", value: fixed(sums.brokerage) },
      { label: "NET P&L", value: fixed(sums.pnl), color: resultColor(sums.pnl) },
    ],
    // Passes the number of trades on, since `drawNotes` gets the pages but not the report.
    drawMore: (pages) => drawNotes(pages, trades.length),
  });
  return savePdfFile({ doc, ...fileOf(report, "pdf"), texts: { failed: "Failed to export PDF" } });
}
