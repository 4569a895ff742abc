/*
 * Turns the positions on screen into an Excel or PDF statement and saves it. `describe` prepares
 * what both formats share: columns, rows, operator, file name and four totals. Each export
 * function then adds its own wording and layout and hands the result to the save helper, whose
 * promise it returns. Rows and totals come from the same `positions`, so a narrowed list gives
 * totals of just those rows.
 */
import { type AccountRef, accountAt } from "@/core/accounts/chain";
import { type Level, type LevelKey, levelsBelow } from "@/core/accounts/levels";
import { amountColumn, type DocumentColumn, serialColumn } from "@/core/documents/columns";
import { saveExcelFile, savePdfFile } from "@/core/documents/save";
import {
  fileDate,
  generatedAt,
  signedFigure,
  statementPdf,
  statementWorkbook,
  TALL_LAYOUT,
} from "@/core/documents/statement";
import { fixed, QUANTITY_DECIMALS, sumOf } from "@/core/format/numbers";
import { type Position, plainRate } from "@/portfolio";

/** The positions on screen, with the figures that the backend reported for them rather than the live ones. */
export interface PositionStatement {
  /**
   * Decides the account columns, the paper widths, the wording and the PDF layout.
   */
  level: Level;
  account: AccountRef;
  positions: readonly Position[];
  /**
   * Taken as given and added to the summed P&L for the net total; it is not worked out from
   * `positions`.
   */
  booked: number;
}

/** Millimetres, from the serial number on. The last column takes the rest. */
const PAPER_WIDTHS: Record<LevelKey, readonly number[]> = {
  admin: [8, 20, 20, 20, 22, 34, 14, 22, 22, 26, 26],
  super: [8, 22, 22, 24, 36, 14, 22, 22, 26, 26],
  master: [10, 26, 26, 40, 16, 24, 24, 28, 28],
  broker: [10, 32, 46, 18, 26, 26, 30, 30],
  user: [10, 50, 20, 30, 30, 35, 35],
};

/**
 * The spread is shallow: `table` replaces that member of `TALL_LAYOUT` as a whole, so a table
 * setting that is not repeated here is not inherited.
 */
const DENSE_LAYOUT = { ...TALL_LAYOUT, table: { size: 7.5, padding: 2, head: { padding: 2.5 } } };

/**
 * Used for the column and for the total, which keeps the two on the same figure. The same holds
 * for `shareOf`.
 */
const pnlOf = ({ reported }: Position) => reported.pnl;
const shareOf = ({ reported }: Position) => reported.share;

/**
 * One column per level below, between the serial number and the symbol. A broker statement thus
 * has one account column and a user statement none.
 */
function statementColumns({ key, role }: Level): DocumentColumn<Position>[] {
  const result = { signed: true, summed: true, bold: true, sheetWidth: 16 };
  const columns: DocumentColumn<Position>[] = [
    serialColumn(),
    ...levelsBelow(role).map((lower) => ({
      title: lower.word,
      // A missing username prints a dash, so the row keeps its place in the table.
      value: (position: Position) => accountAt(position, lower.key).username || "—",
      bold: true,
      sheetWidth: key === "broker" ? 18 : 16,
    })),
    {
      title: "Symbol / Instrument",
      paperTitle: key === "admin" ? "Symbol" : undefined,
      // Without a symbol, the token identifies the instrument.
      value: ({ symbol, token }) => symbol || token || "—",
      bold: true,
      sheetWidth: 22,
    },
    {
      title: "Qty",
      align: "center",
      value: ({ qty }) => qty,
      // Adds sizes regardless of sign: quantities of 50 and -30 total 80, not 20. The cells
      // themselves keep the sign.
      total: (rows) => sumOf(rows, ({ qty }) => Math.abs(qty), QUANTITY_DECIMALS),
      sheetWidth: 10,
    },
    { title: "Rate", align: "right", value: ({ rate }) => plainRate(rate), sheetWidth: 14 },
    {
      title: "Live Rate",
      align: "right",
      // A position without a loaded price is passed to `plainRate` as 0.
      value: ({ loadedPrice = 0 }) => plainRate(loadedPrice),
      sheetWidth: 14,
    },
    amountColumn("P&L", pnlOf, result),
    amountColumn("Self P&L", shareOf, result),
    { title: "LTT / LUT", align: "center", value: ({ reported }) => reported.time || "—", sheetWidth: 20 },
  ];
  // Widths are matched by position only. A user statement has eight columns and seven widths, so
  // the time column gets undefined and takes the rest. A column added or moved above needs the
  // same change in each affected row of `PAPER_WIDTHS`.
  return columns.map((column, index) => ({ ...column, paperWidth: PAPER_WIDTHS[key][index] }));
}

/**
 * The name goes into the operator line and the file name alike. An account without a username is
 * named after its level, such as "All Brokers" for the word "Broker".
 */
function describe({ level, account, positions, booked }: PositionStatement) {
  const name = account.username || (level.key === "user" ? "User" : `All ${level.word}s`);
  // Kept in a variable because it serves two totals: 1200 here with -300 booked gives a net of
  // 900.
  const pnl = sumOf(positions, pnlOf);
  return {
    table: {
      title: `${level.word.toUpperCase()} WISE STANDING POSITIONS STATEMENT`,
      columns: statementColumns(level),
      rows: positions,
    },
    operator: `${name} (ID #${account.id || "—"})`,
    fileName: `${level.word}_Positions_${name}_${fileDate()}`,
    totals: [
      { label: "TOTAL MTM P&L", short: "MTM P&L: ", amount: pnl },
      { label: "TOTAL SELF P&L", short: "Self P&L: ", amount: sumOf(positions, shareOf) },
      { label: "BOOKED P&L", short: "Booked P&L: ", amount: booked },
      { label: "NET COMBINED P&L", short: "Net Total P&L: ", amount: pnl + booked },
    ],
  };
}

/**
 * The totals are written below their long labels as text from `fixed`, and the row count is that
 * of the exported positions.
 */
export function exportPositionsExcel(statement: PositionStatement): Promise<boolean> {
  const { key, word } = statement.level;
  const { table, operator, fileName, totals } = describe(statement);
  const workbook = statementWorkbook({
    ...table,
    sheet: `${word} Positions`,
    facts: [
      `${key === "user" ? word : `${word} Operator`}: ${operator}`,
      `Generated: ${generatedAt()}`,
      `Standing Positions: ${table.rows.length}`,
    ],
    figures: totals.map(({ label, amount }) => [label, fixed(amount)]),
  });
  return saveExcelFile({ workbook, fileName: `${fileName}.xlsx`, title: `${word} Positions Excel Report` });
}

/**
 * Admin and super statements have 12 and 11 columns, the most of the five levels, and get the
 * dense layout. Only the admin one adds a footer note and a line of totals with the short labels;
 * for the others the spread of `false` adds nothing.
 */
export function exportPositionsPdf(statement: PositionStatement): Promise<boolean> {
  const { key, word } = statement.level;
  const { table, operator, fileName, totals } = describe(statement);
  const doc = statementPdf({
    ...table,
    layout: key === "admin" || key === "super" ? DENSE_LAYOUT : TALL_LAYOUT,
    subtitle: `${word}: ${operator}   |   Generated: ${generatedAt()}`,
    count: `STANDING POSITIONS: ${table.rows.length}`,
    boxes: totals.map(({ label, amount }) => signedFigure(label, amount)),
    footer: `Confidential ${word} Positions Statement`,
    ...(key === "admin" && {
      footerNote: "Automated System Report",
      totals: {
        label: "PORTFOLIO TOTALS:",
        figures: totals.map(({ short, amount }) => signedFigure(short, amount)),
      },
    }),
  });
  return savePdfFile({ doc, fileName: `${fileName}.pdf`, title: `${word} Positions PDF Report` });
}
