/*
 * Draws a client's statement pack, with one invoice page for each bill. The pages are drawn
 * strictly in turn: a new page, the bill's head, names, period and charges, then the page number.
 * The position of the totals depends on where the table ends, so drawing waits for each table.
 */
import { BORDER, DARK, MUTED } from "@/core/documents/colours";
import type { DocumentColumn } from "@/core/documents/columns";
import type { PdfDocument, PdfPages } from "@/core/documents/pdf";
import { formatDay, today } from "@/core/format/periods";
import { billAmount } from "../amounts";
import type { BillForm, WeeklyBill } from "../bills";
import { BILL_DATE } from "../weeks";
import { drawInvoiceHead } from "./invoice-page";
import { LEFT, label, note, orNone, RIGHT, rule, strong } from "./style";

/**
 * One row of the charges table, with its amount already formatted as text.
 */
interface Line {
  description: string;
  week: string;
  amount: string;
}

/**
 * Rows are numbered from 1, so index 0 prints as 1.
 */
const COLUMNS: DocumentColumn<Line>[] = [
  { title: "#", paperWidth: 10, exported: (_, index) => index + 1 },
  { title: "DESCRIPTION", paperText: (line) => line.description },
  { title: "CYCLE PERIOD", paperWidth: 50, paperText: (line) => line.week },
  { title: "AMOUNT", paperWidth: 35, align: "right", paperText: (line) => line.amount },
];

/**
 * Everything down to the table has a fixed position; only the totals line moves with the table's
 * length.
 */
async function drawBill(pages: PdfPages, bill: WeeklyBill, { showsInterest }: BillForm) {
  const { id, owner } = bill;
  const week = orNone(bill.weekRange);
  // Each entry holds the table's description, the short name for the totals line and the amount.
  // Both places read the same entry, so their figures cannot differ. Interest appears only when
  // the form shows it, which makes two or three rows.
  const amounts = [
    ["Weekly Trading Settlement (P&L)", "Total P&L", billAmount(bill.profitLoss, "plusFromZero")],
    ["Commission Charges", "Commission", billAmount(bill.commission)],
    ...(showsInterest ? [["Interest Charges", "Interest", billAmount(bill.interest)]] : []),
  ] as const;
  drawInvoiceHead(pages, {
    kicker: "STATEMENT PACK",
    title: "USER INVOICE",
    titleSize: 20,
    number: ["INVOICE #", `INV-${id}`],
    date: ["DATE", formatDay(today(), BILL_DATE)],
  });
  pages.text("USER NAME", LEFT, 44, label(7));
  pages.text(orNone(owner.name), LEFT, 49, { ...strong(9), maxWidth: 55, maxLines: 2 });
  pages.text("USERNAME", 76, 44, label(7));
  pages.text(orNone(owner.username), 76, 49, { ...strong(9), maxWidth: RIGHT - 76 });
  rule(pages, 56);
  pages.text("PERIOD COVERED", LEFT, 64, label(8));
  pages.text(week, LEFT, 69, strong(10));
  // The table gives back the height at which it ended, and the totals go 8 below that.
  const end = await pages.table({
    columns: COLUMNS,
    rows: amounts.map(([description, , amount]) => ({ description, week, amount })),
    top: 78,
    margin: LEFT,
    padding: 4,
    head: { lines: DARK },
    lines: BORDER,
    lineWidth: 0.2,
  });
  // Prints for example "Total P&L: -1,200.00 | Commission: -5.00 | Interest: 9.00".
  const total = amounts.map(([, name, amount]) => `${name}: ${amount}`).join(" | ");
  pages.text(total, RIGHT, end + 8, { size: 8, bold: true, color: MUTED, align: "right" });
  pages.text(`Document: #PACK-${owner.id}`, RIGHT, 287, { ...note(7), align: "right" });
}

/** A client's statement pack: one page per bill. */
export const clientPackPdf = (bills: readonly WeeklyBill[], form: BillForm): PdfDocument => ({
  // The first bill uses the page that is already there, so a page is added only before the later
  // ones.
  async draw(pages) {
    for (const [index, bill] of bills.entries()) {
      if (index > 0) pages.addPage();
      pages.beginPart(index, bills.length);
      await drawBill(pages, bill, form);
      pages.text(`Page ${index + 1} of ${bills.length}`, RIGHT, 291, { ...note(7), align: "right" });
    }
  },
});
