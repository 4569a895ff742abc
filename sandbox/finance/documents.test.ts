// @vitest-environment node
import { afterAll, beforeAll, expect, test } from "vitest";
import { num, record } from "../../src/core/read.ts";
import { type BillForm, readBillBook, type WeeklyBill } from "../../src/finance/bills/bills.ts";
import { invoicePdf, runningBillsPdf, statementPackPdf } from "../../src/finance/bills/documents/invoices.ts";
import { BILL_LEVEL } from "../../src/finance/bills/levels.ts";
import { printedLines } from "../../src/finance/bills/testing.ts";
import { startTestBroker, type TestBroker } from "../testing.ts";
import { toCents } from "../trading/money.ts";

let sandbox: TestBroker;

beforeAll(async () => {
  sandbox = await startTestBroker(undefined, { ticksPerSecond: 0 });
});
afterAll(() => sandbox.close());

/** "+10.00 (50.00)" becomes [1000, 5000]. */
const amountsIn = (text: string): number[] =>
  [...text.matchAll(/(-?) ?([\d,]+\.\d\d)/g)].map(
    ([, minus, digits = ""]) => (minus ? -1 : 1) * toCents(num(digits.replaceAll(",", ""))),
  );

/** Costs are printed without a sign: the commission, and in parentheses the interest. */
function centsOf(line: string): number {
  // A line reads "label|text". "Interest Return|50.00 (10.00)" gives 5000 - 1000 = 4000, and
  // "Gross Commission|12.00" gives -1200.
  const [label = "", text = ""] = line.split("|");
  const [amount = 0, cost = 0] = amountsIn(text);
  if (/^(Gross )?Commission( Accrued)?$/.test(label)) return -amount;
  return label === "Interest Return" ? amount - cost : amount;
}

/**
 * Gives the three writers one signature, so the test can loop over them; two of them take a list
 * and get the single bill wrapped in one.
 */
const documents = {
  invoice: invoicePdf,
  "statement pack": (bill: WeeklyBill, form: BillForm) => statementPackPdf([bill], form),
  "running bill": (bill: WeeklyBill, form: BillForm) =>
    runningBillsPdf([bill], form, { parent: "admin", invoicesFile: "", overviewFile: "", overviewTitle: "" }),
};

// The owner opens the bills of each level, and every document of every bill is printed and added
// up again from its text.
test.each(["admin", "super", "master", "broker"] as const)(
  "the lines of every document of a bill add up to its net: %s",
  async (key) => {
    const answer = await (await sandbox.login("owner"))(`${key}_bill`);
    const level = BILL_LEVEL[key];
    const { accounts, showsInterest } = readBillBook({ data: record(answer.data) }, level);
    const bills = accounts.flatMap((account) => account.bills);
    // Without a bill that has interest, the rule for interest lines would go untested.
    expect(bills.some(({ interestNet }) => interestNet !== 0)).toBe(true);
    for (const bill of bills) {
      for (const [name, write] of Object.entries(documents)) {
        const lines = await printedLines(write(bill, { level, showsInterest }));
        // The net stands on the line just before the one that names who pays. If that line is
        // missing, the net counts as 0.
        const net = lines[lines.findIndex((line) => /^(Payable to|Receivable from)/.test(line)) - 1] ?? "";
        // Only lines with a label and an amount in the second cell are added. The comparison below
        // subtracts from 0, since a plain negation could give -0, which toEqual tells apart from
        // 0.
        const sum = lines
          .filter((line) => /^[^|]+\|[^|]*\d\.\d\d/.test(line))
          .reduce((cents, line) => cents + centsOf(line), 0);
        // What is payable is printed with a minus.
        expect([name, bill.weekRange, sum]).toEqual([name, bill.weekRange, 0 - (amountsIn(net)[0] ?? 0)]);
      }
    }
  },
);
