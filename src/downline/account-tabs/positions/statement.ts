/*
 * Turns the positions on screen into an Excel workbook or a PDF. Both exports start from the same
 * step, which gives each position its final result and takes the totals from those rows. They
 * therefore agree on columns and sums and differ in the account label, the layout and the way the
 * totals are written.
 */
import { amountColumn } from "@/core/documents/columns";
import { saveExcelFile, savePdfFile } from "@/core/documents/save";
import {
  COMPACT_LAYOUT,
  fileDate,
  generatedAt,
  signedFigure,
  statementPdf,
  statementWorkbook,
} from "@/core/documents/statement";
import { fixed, sumOf } from "@/core/format/numbers";
import type { Tally } from "@/core/valuation/tally";
import type { Position } from "@/portfolio";
import type { TabAccount } from "../account";
import {
  fittedLayout,
  paperLabel,
  type StatementColumn,
  sheetLabel,
  statementColumns,
  statementRate,
} from "../statement";

interface PositionStatement {
  account: TabAccount;
  /** Those on screen, after the search. */
  positions: readonly Position[];
  /**
   * The booked result of the whole book, which the search does not narrow.
   */
  booked: number;
  tally: Tally;
}

/**
 * A position with its results settled as plain numbers, which the columns and the totals both
 * read.
 */
interface PositionExportRow extends Position {
  pnl: number;
  /** With the client's sign, unlike the tab's cell. */
  selfPl: number;
}

const RESULT = { signed: true, summed: true, bold: true };

const COLUMNS: readonly StatementColumn<PositionExportRow>[] = [
  { title: "Rate", align: "right", value: (row) => statementRate(row, row.rate), paperWidth: 18 },
  { ...amountColumn("MTM P&L", ({ pnl }) => pnl, RESULT), paperWidth: 21 },
  { ...amountColumn("Self P&L", ({ selfPl }) => selfPl, RESULT), paperWidth: 21 },
  { title: "LTT / LUT", value: ({ reported }) => reported.time || "—", paperWidth: 29 },
];

/**
 * Handed out in turn and not by title. With two levels, 18 and 18 go to the levels and 22 to the
 * symbol; with one level the symbol gets the second 18.
 */
const SHEET_WIDTHS = [18, 18, 22, 14, 10, 12, 14, 16, 16, 20];
/**
 * Together with the widths in `COLUMNS` these make 180 mm without levels, and each level adds 22.
 * Once the sum exceeds the page between its margins, `fittedLayout` sets the table smaller.
 */
const PAPER_WIDTHS = { number: 12, level: 22, symbol: 32, expiry: 20, side: 12, qty: 15 };

/** Copies the live results at once: prices move on while a file is written, and its lines must add up to its totals. */
function describe({ account, positions, booked, tally }: PositionStatement) {
  const rows = positions.map((position): PositionExportRow => {
    const live = tally.entry(position.id);
    const { pnl, share } = position.reported;
    // An empty symbol falls back to the token as well, since `||` passes over empty text.
    const symbol = position.symbol || position.token;
    // `??` keeps a live result of 0. The backend's figure is used just where the tally has no
    // value for the position.
    return { ...position, symbol, pnl: live?.pf ?? pnl, selfPl: live?.sharing_pf ?? share };
  });
  const mtm = sumOf(rows, ({ pnl }) => pnl);
  const columns = statementColumns({
    role: account.type,
    symbolTitle: "Symbol / Instrument",
    own: COLUMNS,
    paperWidths: PAPER_WIDTHS,
    sheetWidths: SHEET_WIDTHS,
  });
  // With results of 80 and -5 and 20 booked, the MTM total is 75 and the combined one 95. `as
  // const` keeps each line a pair of name and amount for the exports to take apart.
  return {
    table: { title: "STANDING POSITIONS STATEMENT", columns, rows },
    totals: [
      ["TOTAL MTM P&L", mtm],
      ["TOTAL SELF P&L", sumOf(rows, ({ selfPl }) => selfPl)],
      ["BOOKED P&L", booked],
      ["NET COMBINED P&L", mtm + booked],
    ] as const,
  };
}

/**
 * The totals go in as plain fixed decimals, while the PDF's boxes get signed figures. The account
 * label is part of the file name too.
 */
export function exportPositionsExcel(statement: PositionStatement): Promise<boolean> {
  const { table, totals } = describe(statement);
  const label = sheetLabel(statement.account);
  return saveExcelFile({
    workbook: statementWorkbook({
      ...table,
      sheet: "Standing Positions",
      facts: [
        `Account: ${label}`,
        `User ID: #${statement.account.user_id}`,
        `Generated: ${generatedAt()}`,
        `Total Positions: ${table.rows.length}`,
      ],
      figures: totals.map(([name, amount]) => [name, fixed(amount)]),
    }),
    fileName: `Standing_Positions_${label}_${fileDate()}.xlsx`,
    title: "Share Standing Positions Excel",
    dialogTitle: "Export Standing Positions",
  });
}

/**
 * The layout depends on the finished columns, because the number of levels decides how much the
 * table has to shrink.
 */
export function exportPositionsPdf(statement: PositionStatement): Promise<boolean> {
  const { table, totals } = describe(statement);
  const label = paperLabel(statement.account);
  return savePdfFile({
    doc: statementPdf({
      ...table,
      layout: fittedLayout(COMPACT_LAYOUT, table.columns),
      subtitle: `Account: ${label}  |  User ID: #${statement.account.user_id}  |  Generated: ${generatedAt()}`,
      count: `TOTAL POSITIONS: ${table.rows.length}`,
      boxes: totals.map(([name, amount]) => signedFigure(name, amount)),
      footer: "Confidential Standing Positions Statement",
    }),
    fileName: `Standing_Positions_${label}_${fileDate()}.pdf`,
    title: "Share Standing Positions PDF",
    dialogTitle: "Export Standing Positions",
  });
}
