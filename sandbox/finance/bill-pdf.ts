/*
 * Draws a client's bill as a PDF and returns its bytes. The header, the summary and the trades
 * start at fixed heights on the first page, so a taller header or summary would run into what
 * follows. Page numbers come last, because the trades may spill over and the number of pages is
 * known only then. Results arrive in cents and pass through one money helper, while the figures of
 * single trades are printed as they come.
 */
import dayjs from "dayjs";
import type { jsPDF } from "jspdf";
import type { UserOptions } from "jspdf-autotable";
import { grouped } from "../../src/core/format/numbers.ts";
import type { Account } from "../accounts/account.ts";
import { timestamp } from "../server/days.ts";
import type { Trade } from "../trading/books.ts";
import { fromCents } from "../trading/money.ts";
import { netOf, type Result } from "./results.ts";

export interface Bill {
  client: Account;
  /** "YYYY-MM-DD". */
  start: string;
  end: string;
  trades: readonly Trade[];
  result: Result;
}

/**
 * In millimetres on a page 210 wide, so both margins are 14.
 */
const [LEFT, RIGHT] = [14, 196];
const COLOR = { ink: "#0F172A", muted: "#64748B", band: "#F1F5F9", gain: "#15803D", loss: "#B91C1C" };
const FIRST_FIGURE_COLUMN = 3;

const money = (cents: number) => grouped(fromCents(cents), 2);
const dayText = (day: string) => dayjs(day).format("DD MMM YYYY");

/**
 * A jsPDF document keeps its colour, font and size until they are changed, so the order of these
 * calls matters: the username and the period still use the bold size 11 set for the title.
 */
function drawHeader(pdf: jsPDF, { client, start, end }: Bill): void {
  pdf.setFillColor(COLOR.ink).rect(0, 0, 210, 24, "F");
  pdf.setTextColor("#FFFFFF").setFont("helvetica", "bold").setFontSize(16).text(client.server, LEFT, 15);
  pdf.setFontSize(11).text("CLIENT BILL", RIGHT, 15, { align: "right" });
  pdf.setTextColor(COLOR.ink).text(client.username.toUpperCase(), LEFT, 34);
  pdf.text(`${dayText(start)} - ${dayText(end)}`, RIGHT, 34, { align: "right" });
  pdf.setTextColor(COLOR.muted).setFont("helvetica", "normal").setFontSize(9);
  // The built-in fonts have Latin letters only.
  const name = /^[ -ÿ]+$/.test(client.name) ? `${client.name}, account` : "Account";
  // The width limit wraps a long name before it reaches the issue date on the right.
  pdf.text(`${name} ${client.id}`, LEFT, 40, { maxWidth: 130 });
  pdf.text(`Issued ${dayjs(timestamp()).format("DD MMM YYYY, HH:mm")}`, RIGHT, 40, { align: "right" });
}

/**
 * Costs are negated so that the row adds up from left to right: a gross of 500.00, commission of
 * 20.00 and interest of 5.00 print as 500.00, -20.00, -5.00 and 475.00. A net of exactly 0 counts
 * as money to receive.
 */
function summaryTable({ result }: Bill): UserOptions {
  const net = netOf(result);
  return {
    startY: 48,
    margin: LEFT,
    theme: "plain",
    head: [
      [
        "Profit / loss",
        "Commission",
        "Interest",
        net < 0 ? "Net amount (you pay)" : "Net amount (you receive)",
      ],
    ],
    body: [[result.gross, -result.brokerage, -result.interest, net].map(money)],
    styles: { fillColor: COLOR.band, halign: "center", cellWidth: (RIGHT - LEFT) / 4 },
    headStyles: { textColor: COLOR.muted, fontSize: 8, cellPadding: { top: 4 } },
    bodyStyles: {
      textColor: COLOR.ink,
      fontSize: 12,
      fontStyle: "bold",
      cellPadding: { top: 1.5, bottom: 4 },
    },
    columnStyles: { 3: { textColor: net < 0 ? COLOR.loss : COLOR.gain } },
  };
}

const tradeRow = (trade: Trade) => [
  dayjs(trade.date_created).format("DD MMM YYYY, HH:mm"),
  trade.symbol,
  trade.buy_sell === 0 ? "BUY" : "SELL",
  grouped(trade.qty, 0, 4),
  grouped(trade.rate, trade.digit),
  grouped(trade.profit_loss, 2),
  grouped(trade.brokerage_user_amt, 2),
];

/**
 * The totals come from the result and are not summed from the rows, so both must cover the same
 * period. Commission is positive here, as in its column, unlike in the summary.
 */
function tradesTable({ trades, result }: Bill): UserOptions {
  return {
    startY: 74,
    margin: LEFT,
    head: [["Date", "Symbol", "Side", "Qty", "Rate", "Profit / loss", "Commission"]],
    body: trades.length > 0 ? trades.map(tradeRow) : [[{ content: "No trades in this period.", colSpan: 7 }]],
    foot: [["Total", "", "", "", "", money(result.gross), money(result.brokerage)]],
    showFoot: "lastPage",
    styles: { fontSize: 8, textColor: COLOR.ink },
    headStyles: { fillColor: COLOR.ink, textColor: "#FFFFFF" },
    footStyles: { fillColor: COLOR.band },
    // This runs for head, body and foot cells alike. The notice for an empty period starts in
    // column 0 and so stays on the left.
    didParseCell: ({ cell, column }) => {
      if (column.index >= FIRST_FIGURE_COLUMN) cell.styles.halign = "right";
    },
  };
}

export async function billPdf(bill: Bill): Promise<Buffer> {
  // Loaded on first use, to keep the broker's start fast.
  const [{ jsPDF }, { autoTable }] = await Promise.all([import("jspdf"), import("jspdf-autotable")]);
  const pdf = new jsPDF();
  drawHeader(pdf, bill);
  autoTable(pdf, summaryTable(bill));
  autoTable(pdf, tradesTable(bill));
  const pages = pdf.getNumberOfPages();
  // Pages count from 1 in jsPDF, and each must be selected before its footer is drawn.
  for (let page = 1; page <= pages; page++) {
    pdf.setPage(page).setTextColor(COLOR.muted).setFontSize(8);
    pdf.text(`Page ${page} of ${pages}`, RIGHT, 290, { align: "right" });
  }
  return Buffer.from(pdf.output("arraybuffer"));
}
