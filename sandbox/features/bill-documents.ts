import { randomUUID } from "node:crypto";
import { text } from "../../src/core/read.ts";
import type { Account } from "../accounts/account.ts";
import type { Broker } from "../broker.ts";
import type { Feature } from "../feature.ts";
import { Refused, success } from "../server/answers.ts";
import { withinDays } from "../server/days.ts";
import type { Trade } from "../trading/books.ts";
import { fromCents, toCents } from "../trading/money.ts";
import { resultsOf, tradesOf } from "../trading/results.ts";

/** Older documents are gone; whoever needs one again has it made again. */
const KEPT = 50;

const money = (amount: number) =>
  amount.toLocaleString("en-IN", { minimumFractionDigits: 2, maximumFractionDigits: 2 });

const rowOf = (trade: Trade) => [
  trade.date_created,
  trade.symbol,
  trade.buy_sell === 0 ? "BUY" : "SELL",
  String(trade.qty),
  trade.rate.toFixed(trade.digit),
  money(trade.profit_loss),
  money(trade.brokerage_user_amt),
];

async function billDocument(account: Account, period: string, trades: Trade[]): Promise<Buffer> {
  const [{ jsPDF }, { autoTable }] = await Promise.all([import("jspdf"), import("jspdf-autotable")]);
  const { booked, brokerage } = resultsOf(trades);
  const page = new jsPDF();
  page.setFontSize(16).text(`Bill of ${account.username.toUpperCase()}`, 14, 18);
  page.setFontSize(10).text(`${account.name}, ${period}`, 14, 25);
  autoTable(page, {
    startY: 30,
    head: [["Date", "Symbol", "Side", "Qty", "Rate", "Profit / loss", "Commission"]],
    body: trades.map(rowOf),
    foot: [
      ["Total", "", "", "", "", money(booked), money(brokerage)],
      ["Net", "", "", "", "", money(fromCents(toCents(booked) - toCents(brokerage))), ""],
    ],
    showFoot: "lastPage",
    styles: { fontSize: 8 },
    didParseCell: ({ cell, column }) => {
      if (column.index > 2) cell.styles.halign = "right";
    },
  });
  return Buffer.from(page.output("arraybuffer"));
}

/** Documents are fetched without a session, so their paths cannot be guessed. */
function publish(broker: Broker, document: Buffer): string {
  const path = `/public/bills/${randomUUID()}.pdf`;
  broker.documents.set(path, document);
  const [oldest] = broker.documents.keys();
  if (broker.documents.size > KEPT && oldest) broker.documents.delete(oldest);
  return path;
}

export default {
  operations: {
    async generatepdf({ caller, record }, broker) {
      const account = broker.target(caller, record.user_id);
      if (account.type !== 4) throw new Refused("Bill documents are made for clients.");
      const trades = tradesOf(broker, [account], withinDays(record.start, record.end));
      const period = `${text(record.start)} to ${text(record.end)}`;
      return success("", { url: publish(broker, await billDocument(account, period, trades)) });
    },
  },
} satisfies Feature;
