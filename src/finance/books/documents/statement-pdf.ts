/*
 * Draws an account statement as a PDF in one of three layouts and passes it on to be saved. A
 * StatementKind holds everything that differs between the layouts: positions, wording, and the
 * function that turns entries into lines and totals. The export runs that function once per
 * drawing, and the summary band, the table and its foot all read the same result, so their totals
 * agree. Drawing goes from the header to the summary, then the table, and the page footers come
 * last.
 */
import { BORDER, FAINT, MUTED, PALE, type Rgb, STRIPE, WHITE } from "@/core/documents/colours";
import type { DocumentColumn } from "@/core/documents/columns";
import type { PdfPages, PdfRow } from "@/core/documents/pdf";
import { namedFile, savePdfFile } from "@/core/documents/save";
import { formatTime } from "@/core/format/dates";
import { formatCrDr } from "@/core/format/numbers";
import { formatDay, type Period } from "@/core/format/periods";
import type { BookAccount } from "../account";
import { type BookEntry, kindOf } from "../entries";
import { bookAmount } from "../figures";
import { runningBalance, type StatementBody, type StatementLine, settlementBalance } from "./statement-lines";

/** One of the three account statements. Positions are millimetres on an A4 page, sizes points. */
interface StatementKind {
  /**
   * Both the title printed at the top right and the start of the file name, so changing it renames
   * the saved file too.
   */
  word: "Ledger" | "Khatabook";
  wordX: number;
  stampSize: number;
  /** The baselines of the lines under the name; a line without one is left out. */
  headLines: { role?: number; opening?: number; count: number };
  /**
   * drawSummary pairs these x positions by index with the cells of totalCells, so both must keep
   * the order debit, credit, net.
   */
  band: { top: number; height: number; x: readonly [debit: number, credit: number, net: number] };
  label: { y: number; size: number };
  figure: { y: number; size: number };
  /** "(name will get)" under the net. */
  note?: { y: number; size: number };
  /**
   * Must lie below the band and the note. In the cash book the band ends at 35 + 18 = 53 and the
   * table starts at 60.
   */
  tableTop: number;
  textSize: number;
  details: string;
  /**
   * The other three columns take 30 + 30 + 32 = 92, so a pair that adds up to 90 fills the 182 mm
   * between the margins. Both pairs in use do.
   */
  widths: readonly [date: number, details: number];
  datePattern: string;
  hasOpeningRow?: boolean;
  boldBalance?: boolean;
  /**
   * For the Debit or Credit cell of a line without that side. The Balance column does not use it.
   */
  emptyCell: string;
  noRemarks: (entry: BookEntry) => string;
  /**
   * Decides what the Balance column and the net mean: a running balance, or the settlements alone.
   */
  body: (entries: readonly BookEntry[]) => StatementBody;
  footer: string;
  pageNumberX: number;
}

export const CASH_BOOK_STATEMENT: StatementKind = {
  word: "Khatabook",
  wordX: 150,
  stampSize: 9,
  headLines: { role: 20, opening: 25, count: 30 },
  band: { top: 35, height: 18, x: [20, 80, 140] },
  label: { y: 41, size: 8 },
  figure: { y: 48, size: 11 },
  note: { y: 51, size: 7 },
  tableTop: 60,
  textSize: 9,
  details: "Details / Narration",
  widths: [25, 65],
  datePattern: "DD MMM YYYY",
  boldBalance: true,
  emptyCell: "-",
  noRemarks: () => "Counter System Voucher Log",
  // With magnitudes, a debit stored as -50 still lowers the balance by 50. With its sign kept it
  // would raise the balance.
  body: (entries) => runningBalance(entries, { magnitudes: true }),
  footer: "Powered by Khatabook Core Engine Component",
  pageNumberX: 184,
};

/**
 * Its body runs without `magnitudes`, so a credit stored as -20 lowers the balance by 20 and stays
 * negative in its column. Settlements alone are made positive, their sign having already picked
 * the side.
 */
export const LEDGER_STATEMENT: StatementKind = {
  word: "Ledger",
  wordX: 155,
  stampSize: 8,
  headLines: { role: 21, count: 26 },
  band: { top: 32, height: 18, x: [18, 75, 135] },
  label: { y: 38, size: 7 },
  figure: { y: 45, size: 10 },
  note: { y: 48, size: 6.5 },
  tableTop: 56,
  textSize: 8.5,
  details: "Details",
  widths: [20, 70],
  datePattern: "DD MMM",
  hasOpeningRow: true,
  emptyCell: "",
  noRemarks: () => "Counter Balance Update",
  body: runningBalance,
  footer: "Powered by Ledger Core Engine",
  pageNumberX: 180,
};

/**
 * Inherits from the ledger layout, so a change there also lands here unless overridden.
 * `headLines` is replaced whole, which drops the role line. `note` has to be set to undefined, or
 * the inherited one would print at 48, inside a table that starts at 46.
 */
export const PHONE_LEDGER_STATEMENT: StatementKind = {
  ...LEDGER_STATEMENT,
  headLines: { count: 21 },
  band: { top: 26, height: 14, x: [18, 80, 148] },
  label: { y: 31, size: 7 },
  figure: { y: 37, size: 10 },
  note: undefined,
  tableTop: 46,
  hasOpeningRow: false,
  // Cash movements share the Debit and Credit columns with the vouchers, so one without remarks is
  // told apart by this text.
  noRemarks(entry) {
    const kind = kindOf(entry);
    if (kind === "cashDeposit") return "Cash Deposit";
    return kind === "cashWithdraw" ? "Cash Withdraw" : "Counter Balance Update";
  },
  body: settlementBalance,
};

interface Statement {
  entries: readonly BookEntry[];
  account: BookAccount;
  /** Where the entries are those of a period and not the whole book. */
  period?: Period;
}

const MARGIN = 14;
const DEBIT: Rgb = [225, 29, 72];
const CREDIT: Rgb = [16, 185, 129];

/**
 * Three decimals, as many as roundAmount keeps in the balance.
 */
const crDr = (amount: number) => formatCrDr(amount, { maxDecimals: 3 });

/**
 * Serves the summary band and the table's foot alike. A net of exactly 0 takes the credit colour.
 */
const totalCells = ({ debit, credit, net }: StatementBody) =>
  [
    { text: bookAmount(debit), color: DEBIT },
    { text: bookAmount(credit), color: CREDIT },
    { text: crDr(net), color: net < 0 ? DEBIT : CREDIT },
  ] as const;

function drawHeader(pages: PdfPages, kind: StatementKind, { entries, account, period }: Statement): void {
  // An undefined `y` skips the line, which is how a layout leaves out its role or opening line. A
  // `y` of 0 would be skipped too.
  const line = (text: string, y: number | undefined) =>
    y && pages.text(text, MARGIN, y, { size: 9, color: MUTED });
  const periodText = period ? `   |   Period: ${formatDay(period.start)} to ${formatDay(period.end)}` : "";
  pages.text(account.name, MARGIN, 15, { size: 16, bold: true });
  line(`Account Profile Segment: ${account.role}`, kind.headLines.role);
  // Fixed text, because runningBalance starts from 0 and carries nothing in from before the first
  // entry.
  line("Opening Balance: 0.00", kind.headLines.opening);
  line(`No. of Entries: ${entries.length}${periodText}`, kind.headLines.count);
  pages.text(kind.word, kind.wordX, 15, { size: 14, bold: true });
  const stamp = formatTime(Date.now(), "hh:mm A | DD MMM YY");
  pages.text(`Report Generated: ${stamp}`, 134, 20, { size: kind.stampSize, color: MUTED });
}

function drawSummary(
  pages: PdfPages,
  { band, label, figure, note }: StatementKind,
  { name }: BookAccount,
  body: StatementBody,
): void {
  const labels = ["TOTAL DEBIT (-)", "TOTAL CREDIT (+)", "NET BALANCE"] as const;
  const cells = totalCells(body);
  pages.box(MARGIN, band.top, pages.width - 2 * MARGIN, band.height, { fill: PALE });
  for (const index of [0, 1, 2] as const) {
    pages.text(labels[index], band.x[index], label.y, { size: label.size, color: MUTED });
    pages.text(cells[index].text, band.x[index], figure.y, {
      size: figure.size,
      bold: true,
      color: cells[index].color,
    });
  }
  // Only a negative net reads "will pay", so a net of 0 reads "will get".
  if (note)
    pages.text(`(${name} will ${body.net < 0 ? "pay" : "get"})`, band.x[2], note.y, {
      size: note.size,
      color: MUTED,
    });
}

/**
 * Gives five columns, a count that the spans in drawEntries depend on: 2 + 3 for the opening row,
 * 5 for a month, and 2 plus three totals in the foot.
 */
function columnsOf(kind: StatementKind): DocumentColumn<StatementLine>[] {
  const side = (title: string, key: "debit" | "credit", color: Rgb): DocumentColumn<StatementLine> => ({
    title,
    paperWidth: 30,
    // A line has at most one side, and a settlement in the phone ledger has neither, so a missing
    // amount gets the empty text and no colour.
    paperText: (line) => (line[key] === undefined ? kind.emptyCell : bookAmount(line[key])),
    color: (line) => (line[key] === undefined ? undefined : color),
  });
  return [
    {
      title: "Date",
      paperWidth: kind.widths[0],
      paperText: ({ entry }) => formatTime(entry.time, kind.datePattern),
    },
    {
      title: kind.details,
      paperWidth: kind.widths[1],
      paperText: ({ entry }) => entry.remarks || kind.noRemarks(entry),
    },
    side("Debit (-)", "debit", DEBIT),
    side("Credit (+)", "credit", CREDIT),
    {
      title: "Balance",
      paperWidth: 32,
      bold: kind.boldBalance,
      // Undefined is a line without a settlement in the phone ledger. The test for exactly 0
      // relies on runningBalance rounding every step: unrounded, 0.1 + 0.2 - 0.3 leaves a tiny
      // remainder and would miss it.
      paperText: ({ balance }) => (balance === undefined ? "" : balance === 0 ? "0.00" : crDr(balance)),
    },
  ];
}

/**
 * Accepts undefined so that the first line can be compared with the absent one before it. The year
 * is in the text, so the same month of two years counts as two.
 */
const monthOf = (line: StatementLine | undefined) => formatTime(line?.entry.time, "MMMM YYYY");

async function drawEntries(pages: PdfPages, kind: StatementKind, body: StatementBody): Promise<void> {
  const { lines } = body;
  // Puts a heading wherever the month changes: lines of 30 Jan, 2 Feb and 9 Feb get one before the
  // first and one before the second. This needs the lines in time order, as both body functions
  // return them; otherwise a month could be headed twice.
  const rowsBefore = (line: StatementLine, index: number) => {
    const rows: PdfRow[] = [];
    if (index === 0 && kind.hasOpeningRow)
      rows.push([
        // The whole date is wider than its column.
        { text: formatTime(line.entry.time, "DD MMMM YYYY"), span: 2, bold: true },
        { text: "(Opening Balance: 0.00)", span: 3, color: MUTED },
      ]);
    const month = monthOf(line);
    if (month !== monthOf(lines[index - 1])) rows.push([{ text: month, span: 5, bold: true, fill: PALE }]);
    return rows;
  };
  await pages.table({
    columns: columnsOf(kind),
    rows: lines,
    rowsBefore,
    foot: [{ text: "Grand Total", span: 2 }, ...totalCells(body)].map((cell) => ({
      ...cell,
      fill: STRIPE,
    })),
    top: kind.tableTop,
    size: kind.textSize,
    stripe: false,
    lines: PALE,
    head: { fill: WHITE, color: MUTED, lines: BORDER },
  });
}

export const exportStatementPdf = (kind: StatementKind, statement: Statement) =>
  savePdfFile({
    ...namedFile(`${kind.word}_Statement_${statement.account.name}.pdf`),
    texts: {
      shared: "PDF generated & opened!",
      downloaded: "PDF downloaded!",
      failed: "Failed to generate PDF",
    },
    doc: {
      async draw(pages) {
        const body = kind.body(statement.entries);
        drawHeader(pages, kind, statement);
        drawSummary(pages, kind, statement.account, body);
        await drawEntries(pages, kind, body);
        // Comes after the awaited table, whose length decides how many pages there are.
        pages.onEveryPage((page) => {
          const style = { size: 8, color: FAINT };
          pages.text(kind.footer, MARGIN, pages.height - 10, style);
          pages.text(`Page ${page}`, kind.pageNumberX, pages.height - 10, style);
        });
      },
    },
  });
