/*
 * Draws the broker's trade report and saves it as a PDF. exportBrokerTradeReportPdf turns away a
 * statement without clients and hands the rest to savePdfFile along with draw, which puts down the
 * head, the client table, the summary below it and a footer. The table has to come before the
 * summary, since its end decides where the summary goes and whether it needs a new page. The
 * amounts arrive from trade-figures as finished text.
 */
import { getBrandConfig } from "@/core/brand/brand";
import { type Rgb, WHITE } from "@/core/documents/colours";
import type { PdfPages, TextStyle } from "@/core/documents/pdf";
import { savePdfFile } from "@/core/documents/save";
import { formatDay, type Period } from "@/core/format/periods";
import { deviceStore } from "@/core/platform/storage";
import { toast } from "@/core/toast";
import type { SettlementClientRow } from "../settlement";
import type { Statement } from "../useSettlement";
import { REPORT_COLUMNS, reportTotals, type SegmentBox, segmentBoxes } from "./trade-figures";

export const TRADE_REPORT_BUTTON = {
  kind: "PDF",
  label: "Velmo PDF",
  title: "Download Velmo PDF Report",
} as const;

const BLACK: Rgb = [0, 0, 0];
const DARK_GREY: Rgb = [70, 70, 70];
const GREY: Rgb = [120, 120, 120];
const LIGHT_GREY: Rgb = [215, 215, 215];

const LEFT = 14;
const RIGHT = 196;
const BAND_WIDTH = 88;
/**
 * Three boxes from the left margin start at 14, 45.5 and 77 and end at 105, clear of the totals at
 * 118.
 */
const BOX = { width: 28, gap: 3.5 };
const TOTALS = { left: 118, step: 4.8 };
const SUMMARY = { height: 50, bottomMargin: 15, topOfNewPage: 18 };

const DISCLAIMER =
  "Disclaimer: This is a computer-generated simulated statement for demo paper trading purposes only.";

const regular = (size: number): TextStyle => ({ size, color: BLACK });
const bold = (size: number, align?: TextStyle["align"]): TextStyle => ({
  ...regular(size),
  bold: true,
  align,
});

/**
 * An empty stored name counts as none and falls through to the next source.
 */
const companyTitle = (): string =>
  (
    deviceStore.get("company_name") ||
    deviceStore.get("brand_name") ||
    getBrandConfig().APP_NAME
  ).toUpperCase();

function drawHead(pages: PdfPages, company: string, { start, end }: Period): void {
  const days = `From ${formatDay(start, "DD-MM-YYYY")} To ${formatDay(end, "DD-MM-YYYY")}`;
  pages.text(company, pages.width / 2, 15, bold(13, "center"));
  pages.box(LEFT, 21, 40, 1.2, { fill: BLACK });
  pages.text("Broker Report", LEFT, 27, bold(10));
  // The band is laid out from the right margin, from 108 to 196, and its text is centred on 152.
  pages.box(RIGHT - BAND_WIDTH, 21, BAND_WIDTH, 6.5, { fill: LIGHT_GREY });
  pages.text(`Account Statement ${days}`, RIGHT - BAND_WIDTH / 2, 25.2, bold(7.5, "center"));
}

function drawBox(
  pages: PdfPages,
  { name, brokerage, returned }: SegmentBox,
  left: number,
  top: number,
): void {
  pages.box(left, top, BOX.width, 5, { fill: LIGHT_GREY, radius: 1 });
  pages.text(name, left + BOX.width / 2, top + 3.5, bold(7.5, "center"));
  pages.text("Brokerage", left, top + 9, regular(7));
  // maxWidth leaves 13 of the box's 28 to the label at the left, so the amount has 15.
  pages.text(brokerage, left + BOX.width, top + 9, { ...bold(7, "right"), maxWidth: BOX.width - 13 });
  pages.text("Return", left, top + 13, regular(7));
  pages.text(returned, left + BOX.width, top + 13, bold(7, "right"));
}

function drawSummary(pages: PdfPages, clients: readonly SettlementClientRow[], company: string, top: number) {
  for (const [index, box] of segmentBoxes(clients).entries())
    drawBox(pages, box, LEFT + index * (BOX.width + BOX.gap), top);
  const totals = reportTotals(clients);
  // Lines count from 0: with top at 100 the four baselines are 103.5, 108.3, 113.1 and 117.9.
  const baseline = (line: number) => top + 3.5 + line * TOTALS.step;
  for (const [line, [label, amount]] of totals.entries()) {
    pages.text(label, TOTALS.left, baseline(line), regular(7.5));
    pages.text(amount, RIGHT, baseline(line), bold(7.5, "right"));
  }
  const signature = baseline(totals.length - 1) + 7;
  pages.text("E.&.O.E", LEFT, signature, regular(7.5));
  pages.text("For", TOTALS.left, signature, regular(7.5));
  pages.text(company, TOTALS.left + 6, signature, bold(8.5));
}

async function draw(pages: PdfPages, { settlement: { clients }, period }: Statement): Promise<void> {
  const company = companyTitle();
  drawHead(pages, company, period);
  const tableEnd = await pages.table({
    top: 32,
    columns: REPORT_COLUMNS,
    rows: clients,
    color: BLACK,
    // Narrow at the sides, so that amounts of many crores fit beside each other.
    padding: { top: 2, bottom: 2, left: 1.2, right: 1.2 },
    head: { fill: WHITE, color: BLACK },
    stripe: false,
    rules: { head: { color: BLACK, width: 0.7 }, row: { color: LIGHT_GREY, width: 0.2 } },
  });
  const top = tableEnd + 10;
  // On a page 297 high, a table ending at 222 gives a top of 232, and 232 + 50 = 282 just fits;
  // one ending at 223 sends the whole summary to a new page.
  const fits = top + SUMMARY.height <= pages.height - SUMMARY.bottomMargin;
  if (!fits) pages.addPage();
  drawSummary(pages, clients, company, fits ? top : SUMMARY.topOfNewPage);
  // Registered once the table and the summary have taken their pages, as the text names the total
  // count.
  pages.onEveryPage((page, pageCount) => {
    const y = pages.height - 8;
    pages.text(DISCLAIMER, LEFT, y, { size: 6.8, italic: true, color: GREY });
    pages.text(`Page ${page} of ${pageCount}`, RIGHT, y, { size: 7.5, color: DARK_GREY, align: "right" });
  });
}

export async function exportBrokerTradeReportPdf(statement: Statement): Promise<void> {
  const { settlement, period } = statement;
  // Returns before any file is made; the promise still resolves, and the toast is the answer the
  // user gets.
  if (settlement.clients.length === 0) {
    toast.error("No settlement data available to generate PDF");
    return;
  }
  const days = [period.start, period.end].map((day) => formatDay(day, "DDMMYYYY")).join("_");
  await savePdfFile({
    fileName: `Velmo_Report_${settlement.username || "Broker"}_${days}.pdf`,
    title: "Velmo Report PDF",
    dialogTitle: "Export Velmo PDF",
    texts: {
      shared: "Velmo PDF generated successfully",
      downloaded: "Velmo PDF downloaded successfully",
      failed: "Failed to generate Velmo PDF",
    },
    doc: { draw: (pages) => draw(pages, statement) },
  });
}
