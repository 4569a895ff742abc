/*
 * Checks what the bill exports print, from file names to signs and totals. Saving is replaced by a
 * mock, so each export hands over its document without writing a file, and the test turns that
 * document into lines of text. The bills and the form come from bookOf, which builds them for a
 * level out of raw rows.
 */
import dayjs from "dayjs";
import { afterEach, expect, test, vi } from "vitest";
import { savePdfFile } from "@/core/documents/save";
import { today } from "@/core/format/periods";
import { BILL_LEVEL, type RunningDocuments } from "../levels";
import { bookOf, printedLines } from "../testing";
import { BILL_DATE, weekText } from "../weeks";
import {
  exportBillInvoicePdf,
  exportBillOverviewPdf,
  exportClientBillOverview,
  exportRunningBillsPdf,
  exportStatementPackPdf,
} from "./exports";

// Only savePdfFile is replaced; the rest of the module stays real, as the exports also need its
// namedFile.
vi.mock("@/core/documents/save", async (original) => ({
  ...(await original<object>()),
  savePdfFile: vi.fn(),
}));
// Clearing the recorded calls keeps printed() from finding a document of an earlier test, which
// matters most where nothing should be written.
afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
  vi.unstubAllGlobals();
});

const runningOf = (key: "super" | "master" | "broker") => BILL_LEVEL[key].running as RunningDocuments;

/** The file name, texts and table rows of the document saved last. */
async function printed(): Promise<string[]> {
  // Without a saved document there is no last call, and the result is an empty list.
  const [request] = vi.mocked(savePdfFile).mock.lastCall ?? [];
  return request ? [request.fileName, ...(await printedLines(request.doc))] : [];
}

/**
 * The lines may come in any order and among others.
 */
const expectPrinted = async (...lines: string[]) =>
  expect(await printed()).toEqual(expect.arrayContaining(lines));

/**
 * The sharing amount is 30% of the loss: -1,200 × 0.3 = -360.
 */
const LOSING_WEEK = {
  profit_loss: -1200,
  commission: -5,
  sharing: 30,
  sharing_amount: -360,
  commission_return: -50,
  interest: 9,
  interest_amount: 10,
  interest_amount_net: 9,
  interest_amount_amt: 8,
  net_profit_loss: -300,
};

// The net changes its sign on paper: -300 prints as "+ 300.00", receivable from the master, and 40
// as "- 40.00", payable to the broker.
test.each([
  [
    "master",
    LOSING_WEEK,
    [
      "Master_Bill_a1_70.pdf",
      "Profit / Loss|- 1,200.00",
      "Commission|5.00",
      "Sharing (30%)|+ 360.00",
      "Commission Return|-50.00",
      "+ 300.00",
      "Receivable from Master",
    ],
  ],
  [
    "broker",
    { net_profit_loss: 40, sharing_amount: 2 },
    ["Sharing : All", "Sharing|- 2.00", "- 40.00", "Payable to Broker"],
  ],
  ["super", LOSING_WEEK, ["Interest Return|+10.00 (9.00)"]],
] as const)("the invoice of a %s", async (key, row, lines) => {
  const { bills, form } = bookOf(key, [row], { nse_cash: 1 });
  for (const bill of bills) await exportBillInvoicePdf(bill, form);
  await expectPrinted(...lines);
});

test.each([
  ["super", ["All_Bills_Super_a1.pdf", "Profit / Loss| -1,200.00", "Commission|-5.00"]],
  ["user", [`a1_All_Bills_${today()}.pdf`, "Total P&L: -1,200.00 | Commission: -5.00 | Interest: 9.00"]],
] as const)("the statement pack of a %s", async (key, lines) => {
  const { bills, form } = bookOf(key, [LOSING_WEEK]);
  // The same bill is given twice to get a second page.
  await exportStatementPackPdf([...bills, ...bills], form);
  await expectPrinted(...lines, "Document: #PACK-1", "Page 2 of 2");
});

test("running bills take every bill whose dates cover today", async () => {
  // A week that began yesterday and ends today. It need not be the week that weekText gives, so it
  // is found only by its dates covering today. The first account's bill is a week old and drops
  // out, which leaves a2 and a3 on two cards.
  const weekRange = `${dayjs(today()).subtract(1, "day").format(BILL_DATE)} - ${dayjs(today()).format(BILL_DATE)}`;
  const { accounts, form } = bookOf("master", [{ weekRange: weekText(1) }, { weekRange }, LOSING_WEEK]);
  await exportRunningBillsPdf(accounts, form, runningOf("master"));
  await expectPrinted("@a2", "@a3", "Master Profile Card 2 of 2", "Commission Bonus Return Payback|-50.00");
});

test.each([
  ["super", "Dec 5, 2026"],
  ["user", "Dec 05, 2026"],
] as const)("the statement pack of a %s carries India's date", async (key, date) => {
  // Half past midnight in India is still 19:00 on December 4 in UTC, so a date taken in UTC would
  // print the wrong day.
  vi.setSystemTime(new Date("2026-12-05T00:30+05:30"));
  const { bills, form } = bookOf(key, [LOSING_WEEK]);
  await exportStatementPackPdf(bills, form);
  await expectPrinted(date);
});

test("without a running bill nothing is written", async () => {
  // The export reports an empty result through the browser's alert, which is stubbed here to read
  // its text.
  vi.stubGlobal("alert", vi.fn());
  const { accounts, form } = bookOf("master", [{ weekRange: weekText(1) }]);
  await exportBillOverviewPdf(accounts, form, runningOf("master"));
  expect(alert).toHaveBeenCalledWith(`No records found matching the current dynamic week: ${weekText()}`);
  expect(await printed()).toEqual([]);
});

// The nets add up to -300 + 100 = -200 and print as +200.00, and the interest amounts to 10 + 15 =
// 25. The broker's row has one cell fewer, the empty one before the sharing.
test.each([
  ["master", "TOTALS|-1,200.00|-5.00||+360.00|-50.00|+25.00 (8.00)|+200.00"],
  ["broker", "TOTALS|-1,200.00|-5.00|+360.00|-50.00|+25.00 (8.00)|+200.00"],
  ["super", "TOTALS|-1,200.00|-5.00||+360.00|-50.00|+25.00 (8.00)|+200.00"],
] as const)("the totals of the %s overview", async (key, totals) => {
  const { accounts, form } = bookOf(key, [LOSING_WEEK, { net_profit_loss: 100, interest_amount: 15 }], {
    nse_cash: 1,
  });
  await exportBillOverviewPdf(accounts, form, runningOf(key));
  await expectPrinted(totals);
});

// Only the second client has a bill in the week before, so the totals repeat that client's
// figures.
test("the clients' overview covers the chosen week and is named after no client", async () => {
  const { accounts, form } = bookOf("user", [
    LOSING_WEEK,
    { weekRange: weekText(1), profit_loss: 7, commission: 2, interest: 1 },
  ]);
  await exportClientBillOverview(accounts, form, { weeksBack: 1, title: "LAST", fileWord: "Last" });
  await expectPrinted(
    "ALL USERS_User_Bills_Summary_Last.pdf",
    `a2|${weekText(1)}|+7.00|2.00|1.00`,
    "TOTALS|+7.00|2.00|1.00",
  );
});
