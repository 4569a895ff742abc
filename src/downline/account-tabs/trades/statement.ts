/*
 * Exports the trades on screen as an Excel workbook or a PDF. Both exports take their rows and
 * columns from one shared table description and their results from the loaded book, then add their
 * own heading, totals and file name. Since the rows have been through the search and the book has
 * not, the P&L totals can cover more trades than the document lists.
 */
import { BLUE, INK, LOSS } from "@/core/documents/colours";
import { amountColumn } from "@/core/documents/columns";
import { saveExcelFile, savePdfFile } from "@/core/documents/save";
import {
  COMPACT_LAYOUT,
  generatedAt,
  type StatementLayout,
  signedFigure,
  statementPdf,
  statementWorkbook,
} from "@/core/documents/statement";
import { fixed } from "@/core/format/numbers";
import { dateText, type Period } from "@/core/format/periods";
import { isOpening, type Trade, type TradeBook, type TradeColumns, volumeOf } from "@/portfolio";
import type { TabAccount } from "../account";
import {
  fittedLayout,
  paperLabel,
  type StatementColumn,
  sheetLabel,
  statementColumns,
  statementRate,
} from "../statement";
import { resultsOf, tradeTime } from "./history";

interface TradeStatement {
  account: TabAccount;
  book: TradeBook;
  /** Those on screen, after the search. */
  trades: readonly Trade[];
  /** The period that the book was loaded for. */
  period: Period;
}

/**
 * Symbol and quantity are left out here, and their widths stand in PAPER_WIDTHS. The cells read
 * the trade's plain numbers, not the `given` ones, so a figure the backend left out appears as a
 * number here, where the table shows "--".
 */
const COLUMNS: TradeColumns<StatementColumn<Trade>, "symbol" | "qty"> = {
  open: {
    title: "Open Rate",
    paperTitle: "Open",
    paperWidth: 16,
    align: "right",
    // Same rule as the table's open rate, with a long dash in place of "--".
    value: (trade) => (isOpening(trade) || !trade.openRate ? "—" : statementRate(trade, trade.openRate)),
  },
  rate: {
    title: "Execution Rate",
    paperTitle: "Rate",
    paperWidth: 16,
    align: "right",
    value: (trade) => statementRate(trade, trade.rate),
  },
  balance: { ...amountColumn("Balance", ({ balance }) => balance), paperWidth: 18 },
  volume: { ...amountColumn("Volume", ({ volume }) => volume, { summed: true }), paperWidth: 19.5 },
  type: { title: "Type", value: ({ type }) => type || "—", paperWidth: 16 },
  comm: {
    ...amountColumn("Commission", ({ commission }) => commission, { summed: true }),
    paperTitle: "Comm",
    paperWidth: 14,
  },
  pl: {
    ...amountColumn("P&L", ({ pnl }) => pnl, { signed: true, summed: true, bold: true }),
    paperWidth: 17,
  },
  other: { title: "Other", value: ({ remark }) => remark || "—", paperWidth: 13 },
  date: {
    title: "Date",
    value: ({ createdAt }) => dateText(createdAt, "DD-MM-YYYY") || "—",
    paperWidth: 16.5,
  },
  time: { title: "Time", value: (trade) => tradeTime(trade) || "—", paperWidth: 13.5 },
};

/**
 * Widths for the columns that are not in COLUMNS. One of each adds up to 94, beside 159.5 for the
 * ten own columns, so widening one changes the total that has to fit on the page.
 */
const PAPER_WIDTHS = { number: 10.5, level: 17, symbol: 24, expiry: 18, side: 11, qty: 13.5 };
/**
 * Has no names, so an entry can be matched by position alone. There are sixteen, as many as the
 * six names in PAPER_WIDTHS plus the ten own columns; adding or moving a column means revisiting
 * this list.
 */
const SHEET_WIDTHS = [18, 18, 22, 14, 10, 10, 12, 14, 14, 14, 10, 14, 14, 12, 14, 16];

/**
 * Builds new objects, so the shared COMPACT_LAYOUT stays unchanged. `table` is merged with the
 * compact one, but `head` is replaced whole: a head setting not written here is dropped.
 */
const LAYOUT: StatementLayout = {
  ...COMPACT_LAYOUT,
  accent: BLUE,
  table: { ...COMPACT_LAYOUT.table, size: 6.8, padding: 1.8, head: { fill: INK, size: 7, padding: 2 } },
};

/**
 * Column order is the order in which COLUMNS is written, because Object.values follows it.
 */
const tableOf = ({ account, trades }: TradeStatement) => ({
  title: "TRADE STATEMENT REPORT",
  rows: trades,
  columns: statementColumns({
    role: account.type,
    symbolTitle: "Symbol",
    own: Object.values(COLUMNS),
    paperWidths: PAPER_WIDTHS,
    sheetWidths: SHEET_WIDTHS,
  }),
});

/**
 * Gross, commission and net come from the book, while the trade count and volume come from the
 * rows passed in. Commission is the negated brokerage, so 90 is written as -90. The file name
 * repeats the label and period, so exports of different periods do not share a name.
 */
export function exportTradeStatementExcel(statement: TradeStatement): Promise<boolean> {
  const { account, book, trades, period } = statement;
  const { gross, commission, net } = resultsOf(book);
  const label = sheetLabel(account);
  return saveExcelFile({
    workbook: statementWorkbook({
      ...tableOf(statement),
      sheet: "Trades",
      facts: [
        `Account: ${label}`,
        `User ID: #${account.user_id}`,
        `Period: ${period.start} to ${period.end}`,
        `Generated: ${generatedAt()}`,
        `Total Trades: ${trades.length}`,
      ],
      figures: [
        ["GROSS P&L", fixed(gross)],
        ["COMMISSION", fixed(commission)],
        ["NET P&L (M2M)", fixed(net)],
        ["TOTAL VOLUME", fixed(volumeOf(trades))],
      ],
    }),
    fileName: `Trades_${label}_${period.start}_to_${period.end}.xlsx`,
    title: "Share Trades Excel",
    dialogTitle: "Export Trades",
  });
}

export function exportTradeStatementPdf(statement: TradeStatement): Promise<boolean> {
  const { account, book, trades, period } = statement;
  const { gross, commission, net } = resultsOf(book);
  const label = paperLabel(account);
  // Built before the document, because fittedLayout needs the finished columns to adapt the layout
  // to them.
  const table = tableOf(statement);
  // Gross and net go through signedFigure, whereas commission has the loss colour fixed, whatever
  // its amount.
  return savePdfFile({
    doc: statementPdf({
      ...table,
      layout: fittedLayout(LAYOUT, table.columns),
      subtitle: `Account: ${label}  |  Period: ${period.start} to ${period.end}  |  Generated: ${generatedAt()}`,
      count: `TOTAL TRADES: ${trades.length}`,
      boxes: [
        signedFigure("GROSS P&L", gross),
        { label: "COMMISSION", value: fixed(commission), color: LOSS },
        signedFigure("NET P&L (M2M)", net),
        { label: "TOTAL VOLUME", value: fixed(volumeOf(trades)), color: INK },
      ],
      footer: "Confidential Trade Statement",
    }),
    fileName: `Trades_${label}_${period.start}_to_${period.end}.pdf`,
    title: "Share Trades PDF",
    dialogTitle: "Export Trades",
  });
}
