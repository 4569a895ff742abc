import { BLUE, INK, LOSS } from "@/core/documents/colours";
import { amountColumn, type DocumentColumn } from "@/core/documents/columns";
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
import { isOpening, type Trade, type TradeBook, volumeOf } from "@/portfolio";
import type { TabAccount } from "../account";
import { fittedLayout, paperLabel, sheetLabel, statementColumns, statementRate } from "../statement";
import { resultsOf, tradeTime } from "./history";

interface TradeStatement {
  account: TabAccount;
  book: TradeBook;
  /** Those on screen, after the search. */
  trades: readonly Trade[];
  /** The period that the book was loaded for. */
  period: Period;
}

const COLUMNS: readonly DocumentColumn<Trade>[] = [
  {
    title: "Open Rate",
    paperTitle: "Open",
    align: "right",
    value: (trade) => (isOpening(trade) || !trade.openRate ? "—" : statementRate(trade, trade.openRate)),
  },
  {
    title: "Execution Rate",
    paperTitle: "Rate",
    align: "right",
    value: (trade) => statementRate(trade, trade.rate),
  },
  amountColumn("Balance", ({ balance }) => balance),
  amountColumn("Volume", ({ volume }) => volume, { summed: true }),
  { title: "Type", value: ({ type }) => type || "—" },
  amountColumn("Commission", ({ commission }) => commission, { paperTitle: "Comm", summed: true }),
  amountColumn("P&L", ({ pnl }) => pnl, { signed: true, summed: true, bold: true }),
  { title: "Other", value: ({ remark }) => remark || "—" },
  { title: "Date", value: ({ createdAt }) => dateText(createdAt, "DD-MM-YYYY") || "—" },
  { title: "Time", value: (trade) => tradeTime(trade) || "—" },
];

const SHEET_WIDTHS = [8, 18, 18, 22, 14, 10, 10, 12, 14, 14, 14, 10, 14, 14, 12, 14, 16];
const PAPER_WIDTHS = {
  level: 17,
  others: [10.5, 24, 18, 11, 13.5, 16, 16, 18, 19.5, 16, 14, 17, 13, 16.5, 13.5],
};

const LAYOUT: StatementLayout = {
  ...COMPACT_LAYOUT,
  accent: BLUE,
  table: { ...COMPACT_LAYOUT.table, size: 6.8, padding: 1.8, head: { fill: INK, size: 7, padding: 2 } },
};

const tableOf = ({ account, trades }: TradeStatement) => ({
  title: "TRADE STATEMENT REPORT",
  rows: trades,
  columns: statementColumns({
    role: account.type,
    symbolTitle: "Symbol",
    own: COLUMNS,
    sheetWidths: SHEET_WIDTHS,
    paperWidths: PAPER_WIDTHS,
  }),
});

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
  const table = tableOf(statement);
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
