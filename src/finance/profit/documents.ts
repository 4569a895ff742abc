/*
 * Turns lines of entries and figures into Excel and PDF files. `exportsOf` picks between two
 * families: clients get a fixed list of columns with a totals row, the other levels a statement
 * whose columns follow the descriptor and the session's role. Within a family the same column
 * definitions feed both formats, so sheet and paper carry the same data. Dates and file names are
 * worked out when an export runs, not when `exportsOf` is called.
 */
import { LEVEL, type Level, type UplineKey } from "@/core/accounts/levels";
import { getBrandConfig } from "@/core/brand/brand";
import { BLUE, type Rgb, WHITE } from "@/core/documents/colours";
import { amountColumn, type DocumentColumn, totalsRow } from "@/core/documents/columns";
import type { PdfDocument } from "@/core/documents/pdf";
import { saveExcelFile, savePdfFile } from "@/core/documents/save";
import { fileDate, generatedAt } from "@/core/documents/statement";
import { sumOf } from "@/core/format/numbers";
import { text } from "@/core/read";
import { getSession } from "@/core/session/session";
import { columnsForRole } from "@/core/table/columns";
import type { PlDescriptor } from "./descriptors";
import type { PlEntry } from "./entries";
import { type PlFigures, sharingRatio } from "./figures";

/** An account with its figures at the moment of the export: they must not move while the file is written. */
export interface Line {
  entry: PlEntry;
  figures: PlFigures;
}

type LineColumn = DocumentColumn<Line>;

export interface Exports {
  excel: (lines: readonly Line[]) => Promise<boolean>;
  pdf: (lines: readonly Line[]) => Promise<boolean>;
}

const FAILED = { excel: "Failed to export Excel document", pdf: "Failed to export PDF document" };

const shareTitles = ({ word }: Level, kind: "Excel" | "PDF") => ({
  title: `Share ${word} P&L ${kind}`,
  dialogTitle: `Export ${word} P&L`,
});

const uplineName = (key: UplineKey): LineColumn => ({
  title: `${LEVEL[key].word} Name`,
  // `||` instead of `??`, so that an empty username becomes a dash as well.
  exported: ({ entry }) => entry.chain[key].username || "—",
});

/** A broker's uplines come first and follow the viewer's role; the upper levels name their parent last. */
function nameColumns({ level, tags }: PlDescriptor): LineColumn[] {
  // The ID column prints `receivedId`, the id that the square-off requests carry, not
  // `account.id`.
  const own: LineColumn[] = [
    { title: `${level.word} Name`, exported: ({ entry }) => entry.account.username || "—" },
    { title: `${level.word} ID`, exported: ({ entry }) => entry.receivedId || "—" },
  ];
  // The role is read straight from the session, since a hook cannot be called outside a component.
  // The cast below holds because the tags of the levels that come here name only admin, super and
  // master; a tag for a client would break the lookup in `chain`.
  const uplines = columnsForRole(tags, getSession().role).map((tag) =>
    uplineName(tag.level.key as UplineKey),
  );
  // A broker statement for a role that sees both tags runs super, master, own name, own ID; a
  // master statement runs own name, own ID, super.
  return level.key === "broker" ? [...uplines, ...own] : [...own, ...uplines];
}

/**
 * Reads the line's stored figures, not the live book, so the amounts stay put while the file is
 * written.
 */
const statementAmount = (title: string, of: keyof PlFigures) =>
  amountColumn<Line>(title, ({ figures }) => figures[of]);

export const statementColumns = (screen: PlDescriptor): LineColumn[] => [
  ...nameColumns(screen),
  statementAmount("Booked P&L", "booked"),
  statementAmount("Live P&L", "live"),
  statementAmount("Net P&L", "net"),
  {
    title: "Self Sharing %",
    paperTitle: "Sharing %",
    align: "center",
    // Exported as text such as "25%", not as a number to calculate with.
    exported: ({ entry }) => `${entry.self.percent}%`,
  },
  statementAmount("Self Share", "self"),
  statementAmount("Self Live P&L", "selfLive"),
];

const BAND: Rgb = [19, 23, 34];

const statementPdf = (screen: PlDescriptor, rows: readonly Line[]): PdfDocument => ({
  landscape: true,
  async draw(pages) {
    // The band comes first because later drawing lies on top: drawn after the title, it would
    // cover it.
    pages.box(0, 0, pages.width, 24, { fill: BAND });
    pages.text(`${screen.level.word} Profit & Loss Statement`, 12, 12, {
      size: 15,
      bold: true,
      color: WHITE,
    });
    // The text starts 70 units from the right edge, so a longer one would run off the page. At 19
    // it still sits inside the band, which is 24 high.
    pages.text(`Generated: ${generatedAt()}`, pages.width - 70, 19, { size: 9, color: WHITE });
    const head = { fill: BLUE, size: 9, align: "center" } as const;
    const columns = statementColumns(screen);
    // Starts at 30 to clear the band. Awaiting it keeps `draw` from finishing before the table
    // does.
    await pages.table({ columns, rows, top: 30, margin: 12, size: 8.5, padding: 2.5, head });
  },
});

function statementExports(screen: PlDescriptor): Exports {
  const { level } = screen;
  // A function, because `exportsOf` runs during render: the date has to be that of the export,
  // even on a page left open past midnight.
  const fileName = (extension: string) => `${level.word}_PL_Report_${fileDate()}.${extension}`;
  return {
    excel: (rows) =>
      saveExcelFile({
        fileName: fileName("xlsx"),
        ...shareTitles(level, "Excel"),
        texts: {
          shared: "Excel report generated",
          downloaded: "Excel report downloaded",
          failed: FAILED.excel,
        },
        workbook: { sheet: `${level.word}_PL`, columns: statementColumns(screen), rows },
      }),
    pdf: (rows) =>
      savePdfFile({
        fileName: fileName("pdf"),
        ...shareTitles(level, "PDF"),
        texts: { shared: "PDF report generated", downloaded: "PDF report downloaded", failed: FAILED.pdf },
        doc: statementPdf(screen, rows),
      }),
  };
}

function clientName({ key, word }: Level): LineColumn {
  // The client's own name is on `account`, the uplines' names are in `chain`. An empty name is
  // exported as it is, without the dash of the statements.
  const nameOf = ({ entry }: Line) => (key === "user" ? entry.account : entry.chain[key]).username;
  return { title: `${word} Name`, paperTitle: word, exported: nameOf, paperText: nameOf };
}

/**
 * Unlike `statementAmount`, this carries a `total` for `totalsRow`: lines of 120 and -20 give 100.
 * The sum uses the raw figures, with no rounding here.
 */
const clientAmount = (title: string, of: keyof PlFigures): LineColumn => ({
  title,
  align: "right",
  exported: ({ figures }) => figures[of],
  total: (lines) => sumOf(lines, ({ figures }) => figures[of]),
});

/**
 * The names do not pass through `columnsForRole`, so the file has all four whatever the viewer's
 * role.
 */
const CLIENT_COLUMNS: readonly LineColumn[] = [
  ...[LEVEL.super, LEVEL.master, LEVEL.user, LEVEL.broker].map(clientName),
  clientAmount("Booked P&L", "booked"),
  clientAmount("Live P&L", "live"),
  clientAmount("Net P&L", "net"),
  {
    title: "Sharing Ratio",
    paperTitle: "Ratio",
    align: "center",
    exported: ({ entry }) => sharingRatio(entry),
    // Ratios cannot be summed, so the totals row gets a placeholder.
    total: () => "-",
  },
  clientAmount("Self Share", "self"),
  clientAmount("Self Live P&L", "selfLive"),
];

const BLACK: Rgb = [0, 0, 0];

const clientPdf = (rows: readonly Line[]): PdfDocument => ({
  landscape: true,
  async draw(pages) {
    // An empty app name falls back to "Management" too, because of `||`.
    pages.text(`${getBrandConfig().APP_NAME || "Management"} - User Sharing`, 14, 15, { size: 14 });
    // The footer is computed from the same columns and rows as the table, which keeps each total
    // under its own column. `text` converts the totals, since some are numbers and others strings.
    await pages.table({
      columns: CLIENT_COLUMNS,
      rows,
      top: 22,
      size: 7.5,
      padding: 2,
      stripe: false,
      lines: [200, 200, 200],
      head: { fill: [60, 60, 60] },
      foot: totalsRow(CLIENT_COLUMNS, rows, "TOTAL").map((total) => ({
        text: text(total),
        fill: [240, 240, 240],
        color: BLACK,
        bold: true,
      })),
    });
  },
});

/**
 * Sharing and downloading get the same message here, whereas the statements word them differently.
 */
const clientTexts = (done: string, failed: string) => ({ shared: done, downloaded: done, failed });

/**
 * Needs nothing from a descriptor, so one constant serves each call; the date is still taken
 * inside the functions, at the time of the export.
 */
const CLIENT_EXPORTS: Exports = {
  excel: (rows) =>
    saveExcelFile({
      fileName: `User_Wise_Sharing_Ledger_${fileDate()}.xlsx`,
      ...shareTitles(LEVEL.user, "Excel"),
      texts: clientTexts("Excel sheet generated successfully!", FAILED.excel),
      workbook: {
        sheet: "User Ledger",
        columns: CLIENT_COLUMNS,
        rows,
        below: [totalsRow(CLIENT_COLUMNS, rows, "TOTAL SUMMARY")],
      },
    }),
  pdf: (rows) =>
    savePdfFile({
      fileName: `User_Sharing_Ledger_${fileDate()}.pdf`,
      ...shareTitles(LEVEL.user, "PDF"),
      texts: clientTexts("PDF generated successfully!", FAILED.pdf),
      doc: clientPdf(rows),
    }),
};

export const exportsOf = (screen: PlDescriptor): Exports =>
  screen.level.key === "user" ? CLIENT_EXPORTS : statementExports(screen);
