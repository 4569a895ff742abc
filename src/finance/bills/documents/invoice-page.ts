/*
 * Draws invoices, one to a page, from texts that are already formatted. The head, the party box
 * and the band have fixed places; the table starts at 84 and grows with its lines, and the net box
 * hangs below its end. The footer follows the net box or stays at the foot of the page. Only the
 * net arrives as a number, because its sign decides the wording and colour. The head can also be
 * drawn alone, for pages with another body.
 */
import { BORDER, DARK, LOSS, MUTED, PALE, type Rgb, STRIPE } from "@/core/documents/colours";
import type { PdfDocument, PdfPages } from "@/core/documents/pdf";
import { billAmount } from "../amounts";
import { ACCENT, BODY, CARD, GREEN, LEFT, label, note, padding, RIGHT, rule, SLATE, strong } from "./style";

/**
 * A small caption and the value printed below it.
 */
type Field = readonly [label: string, value: string];

export interface InvoiceHead {
  kicker: string;
  title: string;
  titleSize: number;
  number: Field;
  date: Field;
}

/**
 * The colour applies to the amount; the label keeps the table's own colour.
 */
export interface InvoiceLine {
  label: string;
  amount: string;
  color: Rgb;
}

/** Everything printed on one invoice page. */
export interface InvoicePage {
  head: InvoiceHead;
  party: readonly Field[];
  band: readonly [left: string, center: string, right: string];
  table: { titles: readonly [string, string]; labelWidth: number; lines: readonly InvoiceLine[] };
  /**
   * The amount keeps its sign here; netTexts reverses it for paper.
   */
  net: { title: string; amount: number; payee: string; isWide?: boolean };
  /** Two lines on each side: at the foot of the page, or else right under the net box. */
  footer: { left: readonly [string, string]; right: readonly [string, string]; isAtFoot?: boolean };
}

const WIDTH = RIGHT - LEFT;

export function drawInvoiceHead(
  pages: PdfPages,
  { kicker, title, titleSize, number, date }: InvoiceHead,
): void {
  pages.box(LEFT, 10, WIDTH, 3, { fill: ACCENT, radius: 1.5 });
  pages.text(kicker, LEFT, 22, { ...label(7), letterSpacing: 1.2 });
  pages.text(title, LEFT, 28, strong(titleSize));
  pages.box(140, 18, 52, 18, { fill: STRIPE, border: BORDER, borderWidth: 0.3, radius: 2 });
  pages.text(number[0], 144, 24, label(7));
  // The number may reach from 144 to 168, which keeps it clear of the date at 170.
  pages.text(number[1], 144, 30, { ...strong(9), maxWidth: 24 });
  pages.text(date[0], 170, 24, label(7));
  pages.text(date[1], 170, 30, { size: 8, color: DARK });
  rule(pages, 38);
}

function drawParty(pages: PdfPages, party: InvoicePage["party"]): void {
  pages.box(LEFT, 40, WIDTH, 18, { fill: CARD, border: PALE, borderWidth: 0.3, radius: 2 });
  for (const [index, [name, value]] of party.entries()) {
    // Fields start 58 apart and are at most 55 wide, which leaves a gap of 3 between neighbours.
    const x = LEFT + 4 + index * 58;
    // The last field has no neighbour, so it may run on to 4 short of the right edge.
    const maxWidth = index === party.length - 1 ? RIGHT - 4 - x : 55;
    pages.text(name, x, 46, { ...label(6.5), letterSpacing: 0.8 });
    pages.text(value, x, 53, { ...strong(10), maxWidth, maxLines: 2 });
  }
}

function drawBand(pages: PdfPages, [left, center, right]: InvoicePage["band"]): void {
  pages.box(LEFT, 68, WIDTH, 10, { fill: PALE, border: BORDER, borderWidth: 0.3, radius: 2 });
  pages.text(left, 22, 74.5, { size: 8, color: SLATE });
  // Centred on 105 with a width of 96, this text stays between 57 and 153 and leaves the ends to
  // the other two.
  pages.text(center, 105, 74.5, { ...strong(8.5), align: "center", maxWidth: 96 });
  pages.text(right, 188, 74.5, { size: 8, color: MUTED, align: "right" });
}

/**
 * Resolves to the height at which the table ended, from which the net box gets its place.
 */
const drawLines = (pages: PdfPages, { titles, labelWidth, lines }: InvoicePage["table"]) =>
  pages.table<InvoiceLine>({
    columns: [
      { title: titles[0], paperWidth: labelWidth, paperText: (line) => line.label },
      {
        title: titles[1],
        align: "right",
        bold: true,
        paperText: (line) => line.amount,
        color: (line) => line.color,
      },
    ],
    rows: lines,
    top: 84,
    margin: LEFT,
    size: 9,
    color: BODY,
    padding: padding(5, 4),
    head: { size: 7.5, lines: DARK },
    lines: PALE,
    lineWidth: 0.3,
    frame: BORDER,
  });

/** On paper a net of exactly 0 counts as payable. */
const netTexts = ({ amount, payee }: InvoicePage["net"]) =>
  amount >= 0
    ? { figure: `- ${billAmount(amount, "none")}`, caption: `Payable to ${payee}`, color: LOSS }
    : { figure: `+ ${billAmount(amount, "none")}`, caption: `Receivable from ${payee}`, color: GREEN };

function drawNet(pages: PdfPages, net: InvoicePage["net"], top: number): void {
  // A net of -300 for the payee Master gives "+ 300.00" and "Receivable from Master" in green. The
  // sign is written here, so the amount itself is formatted without one.
  const { figure, caption, color } = netTexts(net);
  // The wide box starts 5 further left; its caption is smaller and sits 1 higher.
  const [x, captionY, captionSize] = net.isWide ? [107, top + 16, 6.5] : [112, top + 17, 7];
  // Drawn before the strip and the texts, since later shapes cover earlier ones.
  pages.box(x, top, RIGHT - x, 22, { fill: STRIPE, border: BORDER, borderWidth: 0.5, radius: 3 });
  // The second box squares off the strip's inner corners.
  pages.box(x, top, 3, 22, { fill: ACCENT, radius: 1.5 });
  pages.box(x + 1.5, top, 1.5, 22, { fill: ACCENT });
  pages.text(net.title, x + 7, top + 8, { size: 7, bold: true, color: SLATE, letterSpacing: 0.8 });
  // The figure ends at x + 46 at the latest, as the caption takes the right side of the same box.
  pages.text(figure, x + 7, top + 17, { size: 14, bold: true, color, maxWidth: 39 });
  pages.text(caption, 188, captionY, { ...note(captionSize), align: "right" });
}

function drawFooter(pages: PdfPages, { left, right, isAtFoot }: InvoicePage["footer"], netTop: number): void {
  // With the net box at 150, the footer's rule comes at 180, which is 8 below the box, and its
  // lines at 187 and 192. At the foot of the page they are at 265, 269 and 273, whatever the
  // table's length.
  const { top, first, second, titleSize, size } = isAtFoot
    ? { top: 265, first: 4, second: 8, titleSize: 7.5, size: 6.5 }
    : { top: netTop + 30, first: 7, second: 12, titleSize: 8, size: 7 };
  rule(pages, top, 2);
  pages.text(left[0], LEFT, top + first, strong(titleSize));
  pages.text(left[1], LEFT, top + second, note(size));
  pages.text(right[0], RIGHT, top + first, { ...note(size), align: "right" });
  pages.text(right[1], RIGHT, top + second, { ...note(size), align: "right" });
}

export const invoicePagesPdf = (invoices: readonly InvoicePage[]): PdfDocument => ({
  async draw(pages) {
    // Invoices are drawn one after another, since adding a page moves all later drawing to it.
    for (const [index, invoice] of invoices.entries()) {
      if (index > 0) pages.addPage();
      pages.beginPart(index, invoices.length);
      drawInvoiceHead(pages, invoice.head);
      drawParty(pages, invoice.party);
      drawBand(pages, invoice.band);
      // The net box starts 8 below the table, so the table has to be finished first; the footer is
      // measured from the same height.
      const netTop = (await drawLines(pages, invoice.table)) + 8;
      drawNet(pages, invoice.net, netTop);
      drawFooter(pages, invoice.footer, netTop);
    }
  },
});
