/*
 * Exports an interest statement as a landscape PDF or an Excel sheet. Both share one list of
 * columns, in which `value` serves the sheet and `paperText` the page. The PDF adds a title band,
 * three summary boxes and a foot. Its totals are taken from the statement and not added up here,
 * so they can differ from the sum of the printed rows when the backend reported its own.
 */
import { BLUE, BORDER, INK, type Rgb, WHITE } from "@/core/documents/colours";
import { type DocumentColumn, serialColumn } from "@/core/documents/columns";
import type { PdfPages } from "@/core/documents/pdf";
import { namedFile, saveExcelFile, savePdfFile } from "@/core/documents/save";
import { formatTime } from "@/core/format/dates";
import { fixed, formatMoney } from "@/core/format/numbers";
import { formatDay, type Period } from "@/core/format/periods";
import { chargeText, type InterestEntry, type InterestStatement } from "./interest";

/**
 * The name and period are only printed or used in the file name. The entries are not filtered by
 * the period here, so the caller must pass ones that match it.
 */
export interface InterestDocument extends InterestStatement {
  name: string;
  period: Period;
}

const BAND: Rgb = [19, 23, 34];
const CHARGED: Rgb = [225, 29, 72];
const EARNED: Rgb = [37, 99, 235];

type InterestColumn = DocumentColumn<InterestEntry>;

/**
 * `rest` is spread last so that a column can replace the defaults, as Interest Amount does with
 * its paper title and text.
 */
const money = (
  title: string,
  amountOf: (entry: InterestEntry) => number,
  rest: Partial<InterestColumn>,
): InterestColumn => ({
  title,
  paperTitle: title.toUpperCase(),
  align: "right",
  value: (entry) => fixed(amountOf(entry)),
  paperText: (entry) => formatMoney(amountOf(entry)),
  ...rest,
});

/**
 * On paper there are eight columns, as the yearly rate is for the sheet only. Six of them precede
 * Interest Amount, which is the span of "TOTAL" in the foot. A paper column added before it must
 * raise that span, or the totals shift out of their columns.
 */
const COLUMNS: InterestColumn[] = [
  serialColumn({ title: "#", sheetWidth: 6, paperWidth: 12 }),
  {
    title: "Date & Time",
    paperTitle: "DATE & TIME",
    align: "center",
    sheetWidth: 22,
    paperWidth: 38,
    value: ({ time }) => formatTime(time, "DD-MM-YYYY HH:mm:ss"),
    paperText: ({ time }) => formatTime(time, "DD-MM-YYYY HH:mm"),
  },
  money("Credit", (entry) => entry.credit, { sheetWidth: 15, paperWidth: 32 }),
  money("Balance", (entry) => entry.balance, { sheetWidth: 15, paperWidth: 32 }),
  money("Cash Deposit", (entry) => entry.cashDeposit, { sheetWidth: 16, paperWidth: 35 }),
  {
    title: "Rate (Month %)",
    paperTitle: "RATE (M / Y)",
    align: "center",
    sheetWidth: 16,
    paperWidth: 35,
    value: ({ monthlyRate }) => fixed(monthlyRate, 4),
    // The page puts both rates in one cell and leaves out the brackets when the yearly rate is 0.
    paperText: ({ monthlyRate, yearlyRate }) =>
      `${fixed(monthlyRate, 4)}% ${yearlyRate > 0 ? `(${yearlyRate}%)` : ""}`,
  },
  { title: "Rate (Year %)", only: "sheet", sheetWidth: 16, value: ({ yearlyRate }) => fixed(yearlyRate) },
  money("Interest Amount", (entry) => entry.interest, {
    paperTitle: "INTEREST AMT",
    // On paper 250 and -250 both print with one minus. The sheet uses the `value` from `money`,
    // which keeps the sign received.
    paperText: (entry) => chargeText(entry.interest),
    sheetWidth: 18,
    paperWidth: 38,
    bold: true,
    color: () => CHARGED,
  }),
  money("Deposit Interest", (entry) => entry.depositInterest, {
    paperTitle: "DEPOSIT INT.",
    sheetWidth: 18,
    paperWidth: 38,
    bold: true,
    color: () => EARNED,
  }),
];

async function drawStatement(pages: PdfPages, statement: InterestDocument): Promise<void> {
  const { name, period, entries } = statement;
  const small = { size: 8, color: [180, 190, 210] as const };
  pages.box(0, 0, pages.width, 26, { fill: BAND });
  // Covers the bottom edge of the band, 24.5 + 1.5 = 26, so it has to be drawn after it.
  pages.box(0, 24.5, pages.width, 1.5, { fill: BLUE });
  pages.text("INTEREST STATEMENT", 14, 15, { size: 15, bold: true, color: WHITE });
  pages.text(`User: ${name}`, 14, 21, small);
  pages.text(`Period: ${formatDay(period.start)} to ${formatDay(period.end)}`, 90, 21, small);
  pages.text(`Generated: ${formatTime(Date.now(), "DD MMM YYYY, HH:mm")}`, pages.width - 14, 21, {
    ...small,
    align: "right",
  });

  // Used twice: in a box the colour is the fill behind white text, in the foot it colours the text
  // itself.
  const charged = { text: chargeText(statement.totalInterest), color: CHARGED };
  const earned = { text: formatMoney(statement.totalDepositInterest), color: EARNED };
  // Boxes 80 wide at steps of 86 leave gaps of 6, and the last ends at 186 + 80 = 266. That needs
  // the landscape page.
  const boxes = [
    { x: 14, label: "TOTAL INTEREST", ...charged },
    { x: 100, label: "DEPOSIT INTEREST", ...earned },
    { x: 186, label: "TOTAL RECORDS", text: String(entries.length), color: INK },
  ];
  for (const { x, label, text, color } of boxes) {
    pages.box(x, 32, 80, 14, { fill: color, border: color, radius: 2 });
    pages.text(label, x + 4, 37, { size: 7, bold: true, color: WHITE });
    pages.text(text, x + 4, 43, { size: 10.5, bold: true, color: WHITE });
  }

  await pages.table({
    columns: COLUMNS,
    rows: entries,
    top: 50,
    padding: 3,
    lines: BORDER,
    head: { fill: BAND, align: "center" },
    // The first column alone is too narrow for the word.
    foot: [{ text: "TOTAL", span: 6, align: "left" as const }, charged, earned].map((cell) => ({
      ...cell,
      size: 8.5,
    })),
  });
}

/**
 * Carries the day of the export and not the period, so two periods exported for one account on the
 * same day get the same name.
 */
const fileStem = (name: string) => `Interest_Statement_${name}_${formatTime(Date.now(), "YYYYMMDD")}`;

export const exportInterestPdf = (statement: InterestDocument) =>
  savePdfFile({
    ...namedFile(`${fileStem(statement.name)}.pdf`),
    texts: {
      shared: "PDF generated successfully!",
      downloaded: "PDF downloaded successfully!",
      failed: "Failed to generate PDF",
    },
    doc: { landscape: true, draw: (pages) => drawStatement(pages, statement) },
  });

/**
 * Writes the rows alone: the period and the statement's totals do not reach the sheet.
 */
export const exportInterestExcel = ({ name, entries }: InterestDocument) =>
  saveExcelFile({
    fileName: `${fileStem(name)}.xlsx`,
    texts: { downloaded: "Excel downloaded successfully!", failed: "Failed to export Excel." },
    workbook: { sheet: "Interest Statement", columns: COLUMNS, rows: entries },
  });
