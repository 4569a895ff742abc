/*
 * Turns bills into named PDF files, one function for each kind of export. Each picks its bills,
 * builds the document and file name, and passes both to deliverBillPdf, which adds the message
 * texts and saves. When there is nothing to export, the user gets a toast or an alert and no file
 * is made.
 */
import type { PdfDocument } from "@/core/documents/pdf";
import { namedFile, savePdfFile } from "@/core/documents/save";
import { today } from "@/core/format/periods";
import { toast } from "@/core/toast";
import { type BillAccount, type BillForm, billsOfWeek, type WeeklyBill } from "../bills";
import type { RunningDocuments } from "../levels";
import { currentWeekTest, weekText } from "../weeks";
import { clientPackPdf } from "./client-pack";
import { invoiceFileName, invoicePdf, runningBillsPdf, statementPackPdf } from "./invoices";
import { overviewPdf } from "./overview";

const FAILED = "Failed to generate PDF";

/** `failure` replaces both error texts, that of writing and that of sharing. */
async function deliverBillPdf(fileName: string, doc: PdfDocument, failure?: string): Promise<void> {
  // Without a failure text, writing and sharing each keep an error of their own.
  const texts = {
    shared: "PDF generated & opened!",
    downloaded: "PDF downloaded!",
    failed: failure ?? FAILED,
    shareFailed: failure ?? "Failed to share PDF",
  };
  await savePdfFile({ ...namedFile(fileName), texts, doc });
}

/**
 * For a broker the general text is passed on purpose as the failure: it then also replaces the
 * separate text for sharing. The other levels pass nothing and keep both.
 */
export const exportBillInvoicePdf = (bill: WeeklyBill, form: BillForm) =>
  deliverBillPdf(
    invoiceFileName(bill, form),
    invoicePdf(bill, form),
    form.level.key === "broker" ? FAILED : undefined,
  );

/** The given bills of one account. */
export async function exportStatementPackPdf(bills: readonly WeeklyBill[], form: BillForm): Promise<void> {
  const { key, word } = form.level;
  // The first bill speaks for all, as they belong to one account; an empty list has no owner and
  // ends in the toast.
  const owner = bills[0]?.owner;
  if (!owner) {
    toast.error("No billing data available to export");
  } else if (key === "user") {
    // The user level has its own layout and a dated name, such as "a1_All_Bills_" and today's
    // date; the others give "All_Bills_Super_a1.pdf".
    const fileName = `${owner.username || "User"}_All_Bills_${today()}.pdf`;
    await deliverBillPdf(fileName, clientPackPdf(bills, form), "Failed to generate PDF packet");
  } else {
    await deliverBillPdf(`All_Bills_${word}_${owner.username || "user"}.pdf`, statementPackPdf(bills, form));
  }
}

/** Shows an alert when there are none. */
function runningBills(accounts: readonly BillAccount[]): WeeklyBill[] | undefined {
  // An empty result becomes undefined after the alert, so the callers need only one test before
  // they stop.
  const bills = billsOfWeek(accounts, currentWeekTest());
  if (bills.length > 0) return bills;
  window.alert(`No records found matching the current dynamic week: ${weekText()}`);
}

export async function exportRunningBillsPdf(
  accounts: readonly BillAccount[],
  form: BillForm,
  running: RunningDocuments,
) {
  const bills = runningBills(accounts);
  if (bills)
    await deliverBillPdf(`${running.invoicesFile}_${today()}.pdf`, runningBillsPdf(bills, form, running));
}

export async function exportBillOverviewPdf(
  accounts: readonly BillAccount[],
  form: BillForm,
  running: RunningDocuments,
) {
  // Stopping here also makes sure that there is a first bill to take the week from.
  const bills = runningBills(accounts);
  if (!bills) return;
  const doc = overviewPdf(bills, form, {
    title: `${form.level.word.toUpperCase()} BILLING OVERVIEW`,
    // The bills' own week, which may start on another day than ours.
    period: `Target Week: ${bills[0]?.weekRange}`,
    accountTitle: running.overviewTitle,
  });
  await deliverBillPdf(`${running.overviewFile}_${today()}.pdf`, doc);
}

/**
 * The week to cover, counted back from the current one at 0, with its words for the heading and
 * the file name.
 */
export interface OverviewScope {
  weeksBack: number;
  title: string;
  fileWord: string;
}

/** It holds every client's figures, so it never carries one client's name. */
export async function exportClientBillOverview(
  accounts: readonly BillAccount[],
  form: BillForm,
  scope: OverviewScope,
) {
  // Bills are matched by text: a weekRange has to be written exactly as weekText writes that week.
  // The running bills go through currentWeekTest instead.
  const week = weekText(scope.weeksBack);
  const bills = billsOfWeek(accounts, (weekRange) => weekRange === week);
  if (bills.length === 0) return window.alert(`No historical ledger billing records found matching: ${week}`);
  const doc = overviewPdf(bills, form, {
    title: `(ALL USERS) USER BILLING OVERVIEW (${scope.title})`,
    period: `Target Period Range: ${week}`,
    accountTitle: "User",
  });
  await deliverBillPdf(`ALL USERS_User_Bills_Summary_${scope.fileWord}.pdf`, doc);
}
