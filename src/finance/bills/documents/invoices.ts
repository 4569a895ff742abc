/*
 * Turns weekly bills into page descriptions and hands them to invoicePagesPdf, which makes the
 * PDF. There are three kinds of document: a single invoice, a statement pack and a set of running
 * bills. The amount rows of all three come from linesOf, and its options carry the differences in
 * wording and sign. A pack page starts from the single invoice's page and replaces parts of it,
 * while a running page is put together separately. The two documents with several pages go through
 * pagePerBill, which gives each page its counter.
 */
import dayjs from "dayjs";
import type { PdfDocument } from "@/core/documents/pdf";
import type { AmountFormat } from "@/core/format/numbers";
import { formatDay, today } from "@/core/format/periods";
import { billAmount, owedAmount } from "../amounts";
import type { BillForm, WeeklyBill } from "../bills";
import type { RunningDocuments } from "../levels";
import { BILL_DATE } from "../weeks";
import { type InvoiceLine, type InvoicePage, invoicePagesPdf } from "./invoice-page";
import { colorOf, GREEN, orNone } from "./style";

/**
 * The type of this object is also the shape of RUNNING_LABELS and of the labels option, so a key
 * added here must be added there too.
 */
const PLAIN_LABELS = {
  profit: "Profit / Loss",
  commission: "Commission",
  sharing: "Sharing",
  commissionReturn: "Commission Return",
};

const RUNNING_LABELS: typeof PLAIN_LABELS = {
  profit: "Profit / Loss Contribution",
  commission: "Gross Commission Accrued",
  sharing: "Sharing Offset Allocation",
  commissionReturn: "Commission Bonus Return Payback",
};

/** "+5.00" becomes "+ 5.00". */
const spaced = (signed: string): string => `${signed[0]} ${signed.slice(1)}`;

/**
 * A field left out or set to undefined takes its default in linesOf.
 */
interface LineOptions {
  labels?: typeof PLAIN_LABELS;
  /** Of the amounts that have no sign rule of their own. */
  sign?: AmountFormat["sign"];
  /** In place of the usual amount texts. */
  profit?: string;
  commission?: string;
}

/**
 * Gives the rows in print order: profit, commission, sharing, commission return and, if the form
 * shows it, interest return. The labels, the sign rule and two of the texts can be replaced, but
 * the colours come from the bill's own numbers or are fixed, so a replaced text doesn't change its
 * row's colour.
 */
function linesOf(bill: WeeklyBill, form: BillForm, options: LineOptions): InvoiceLine[] {
  const { profitLoss, sharingAmount, commissionReturn, interestReturn } = bill;
  // These defaults apply to undefined only. That lets packPage pass a profit of undefined to mean
  // the usual text, whereas an empty string would be printed as it is.
  const {
    labels = PLAIN_LABELS,
    sign,
    profit = spaced(billAmount(profitLoss, "plusFromZero")),
    commission = billAmount(bill.commission, sign),
  } = options;
  // With a sharingPercent of 30 the label reads "Sharing (30%)"; levels that hide the percentage
  // get the bare label.
  const sharing = form.level.showsPercent ? `${labels.sharing} (${bill.sharingPercent}%)` : labels.sharing;
  // The sharing amount is negated for its colour: 40 is tested as -40 and takes the loss colour,
  // while -40 and 0 come out green. Commission is green whatever its value. Only the profit and
  // sharing texts get a space after their first character, so both must begin with their sign.
  const lines: InvoiceLine[] = [
    { label: labels.profit, amount: profit, color: colorOf(profitLoss) },
    { label: labels.commission, amount: commission, color: GREEN },
    { label: sharing, amount: spaced(owedAmount(sharingAmount)), color: colorOf(-sharingAmount) },
    {
      label: labels.commissionReturn,
      amount: billAmount(commissionReturn, "plusFromZero"),
      color: colorOf(commissionReturn),
    },
  ];
  // The returned interest always carries a sign rule of its own, while the net interest in
  // brackets follows the caller's sign option, as commission does.
  if (form.showsInterest) {
    const amount = `${billAmount(interestReturn, "plusFromZero")} (${billAmount(bill.interestNet, sign)})`;
    lines.push({ label: "Interest Return", amount, color: colorOf(interestReturn) });
  }
  return lines;
}

/**
 * The single invoice, and the base that packPage builds on. Its "none" sign rule reaches just the
 * commission and the bracketed net interest, because the other rows set their own. Both the
 * invoice number and the document ID are made from the bill's id.
 */
function invoicePage(bill: WeeklyBill, form: BillForm): InvoicePage {
  const { word, showsPercent } = form.level;
  const { id, owner } = bill;
  return {
    head: {
      kicker: "BILLING STATEMENT",
      title: `${word.toUpperCase()} INVOICE`,
      titleSize: 20,
      number: ["INVOICE #", `INV-${id}`],
      date: ["DATE", formatDay(today(), "MMM D, YYYY")],
    },
    party: [
      [`${word.toUpperCase()} NAME`, orNone(owner.name)],
      ["USERNAME", `@${orNone(owner.username)}`],
    ],
    band: [
      "Billing Period",
      orNone(bill.weekRange),
      showsPercent ? `Sharing: ${bill.sharingPercent}%` : "Sharing : All",
    ],
    table: {
      titles: ["Description", "Amount"],
      labelWidth: 52,
      lines: linesOf(bill, form, { sign: "none" }),
    },
    net: { title: "NET SETTLEMENT", amount: bill.net, payee: word },
    footer: {
      left: ["Thank you for your business!", "This is a system-generated invoice."],
      right: [`Document ID: #DOC-${id}`, `Generated: ${new Date().toLocaleString()}`],
    },
  };
}

/**
 * The spreads are shallow, so head and table are spread again to keep the title, number, date and
 * column titles. The footer is replaced as a whole, which drops the invoice's "Generated" text in
 * favour of the page counter. The rows are worked out afresh, since here they go without the
 * "none" sign rule.
 */
function packPage(bill: WeeklyBill, form: BillForm, counter: string): InvoicePage {
  const invoice = invoicePage(bill, form);
  const { key, showsPercent } = form.level;
  // Only a loss at the super level gets its own text: a profitLoss of -50 prints as
  // billAmount(-50) after one space, without the gap behind the sign. A zero or a gain, and any
  // other level, leaves this undefined and so falls back to the usual text in linesOf.
  const profit = key === "super" && bill.profitLoss < 0 ? ` ${billAmount(bill.profitLoss)}` : undefined;
  return {
    ...invoice,
    head: { ...invoice.head, kicker: "STATEMENT PACK" },
    band: showsPercent ? invoice.band : [invoice.band[0], invoice.band[1], "Sharing "],
    table: { ...invoice.table, labelWidth: 60, lines: linesOf(bill, form, { profit }) },
    footer: {
      left: ["Thank you for your business!", "This is a system-generated invoice statement packet."],
      right: [`Document: #PACK-${bill.owner.id}`, `Page ${counter}`],
      isAtFoot: true,
    },
  };
}

/**
 * The parent key picks which account in the owner's chain is named on the page, so the chain must
 * hold an entry for it.
 */
function runningPage(
  bill: WeeklyBill,
  form: BillForm,
  { parent }: RunningDocuments,
  counter: string,
): InvoicePage {
  const { key, word } = form.level;
  const { owner } = bill;
  const capitals = word.toUpperCase();
  // A super's page keeps the plain labels and puts the returned interest in brackets behind the
  // commission. Other levels keep the usual amounts and change the labels instead.
  const options: LineOptions =
    key === "super"
      ? { commission: `${billAmount(bill.commission)} (${billAmount(bill.interestReturn)}).` }
      : { labels: RUNNING_LABELS };
  // A bill with an empty or zero id is numbered "BLK-NEW".
  return {
    head: {
      kicker: `NETWORK ${capitals} OVERVIEW`,
      title: "CURRENT RUNNING BILL",
      titleSize: 18,
      number: ["BLOCK ID", `BLK-${bill.id || "NEW"}`],
      date: ["EXPORT DATE", formatDay(today(), BILL_DATE)],
    },
    party: [
      [`${capitals} USERNAME`, `@${orNone(owner.username)}`],
      [`${capitals} NAME`, orNone(owner.name)],
      [`PARENT ${parent.toUpperCase()}`, orNone(owner.chain[parent].username)],
    ],
    band: ["Active Statement Week", bill.weekRange, `Sharing Factor: ${bill.sharingPercent}%`],
    table: {
      titles: ["Statement Description Field", "Calculated Amount (USD)"],
      labelWidth: 75,
      lines: linesOf(bill, form, options),
    },
    net: { title: "NET SETTLEMENT VALUE", amount: bill.net, payee: `${word} Account`, isWide: true },
    footer: {
      left: [
        `System ${word} Overview Statement Summary`,
        "CONFIDENTIAL • Internal network administrative use only.",
      ],
      right: [`${word} Profile Card ${counter}`, `Generated: ${dayjs().format("YYYY-MM-DD HH:mm")}`],
      isAtFoot: true,
    },
  };
}

/**
 * Keeps the order of the bills and counts from one, so three bills get "1 of 3", "2 of 3" and "3
 * of 3".
 */
const pagePerBill = (
  bills: readonly WeeklyBill[],
  pageOf: (bill: WeeklyBill, counter: string) => InvoicePage,
) => invoicePagesPdf(bills.map((bill, index) => pageOf(bill, `${index + 1} of ${bills.length}`)));

export const invoicePdf = (bill: WeeklyBill, form: BillForm): PdfDocument =>
  invoicePagesPdf([invoicePage(bill, form)]);

/**
 * An owner "sam" with bill 12 gives a name ending in "_Bill_sam_12.pdf"; a missing username
 * becomes "user" and a missing id "0".
 */
export const invoiceFileName = ({ owner, id }: WeeklyBill, { level }: BillForm): string =>
  `${level.word}_Bill_${owner.username || "user"}_${id || "0"}.pdf`;

export const statementPackPdf = (bills: readonly WeeklyBill[], form: BillForm): PdfDocument =>
  pagePerBill(bills, (bill, counter) => packPage(bill, form, counter));

/**
 * The running settings are optional on a level, so the caller has to make sure they exist before
 * asking for this document.
 */
export const runningBillsPdf = (
  bills: readonly WeeklyBill[],
  form: BillForm,
  running: RunningDocuments,
): PdfDocument => pagePerBill(bills, (bill, counter) => runningPage(bill, form, running, counter));
