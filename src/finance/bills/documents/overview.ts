import dayjs from "dayjs";
import { BORDER, DARK, MUTED, WHITE } from "@/core/documents/colours";
import type { DocumentColumn } from "@/core/documents/columns";
import type { PdfCell, PdfDocument } from "@/core/documents/pdf";
import { sumOf } from "@/core/format/numbers";
import { formatCurrency, formatOwed, formatSigned } from "../amounts";
import type { BillForm, WeeklyBill } from "../bills";
import { ACCENT, BODY, colorOf, note, orNone, padding, strong } from "./style";

interface OverviewColumn extends DocumentColumn<WeeklyBill> {
  foot: (bills: readonly WeeklyBill[]) => PdfCell;
}

function amountColumn(
  title: string,
  amountOf: (bill: WeeklyBill) => number,
  format: (amount: number) => string,
): OverviewColumn {
  return {
    title,
    align: "right",
    paperText: (bill) => format(amountOf(bill)),
    foot: (bills) => format(sumOf(bills, amountOf)),
  };
}

const PROFIT: OverviewColumn = {
  title: "Profit / Loss",
  align: "right",
  bold: true,
  paperText: ({ profitLoss }) => formatSigned(profitLoss),
  color: ({ profitLoss }) => colorOf(profitLoss),
  foot(bills) {
    const total = sumOf(bills, (bill) => bill.profitLoss);
    return { text: formatSigned(total), color: colorOf(total) };
  },
};

const COMMISSION = amountColumn("Comm", (bill) => bill.commission, formatCurrency);

const PERCENT: OverviewColumn = {
  title: "Share %",
  align: "center",
  paperText: ({ sharingPercent }) => `${sharingPercent}%`,
  foot: () => "",
};

const SHARE: OverviewColumn = {
  ...amountColumn("Share Amt", (bill) => bill.sharingAmount, formatOwed),
  color: ({ sharingAmount }) => colorOf(-sharingAmount),
};

const COMMISSION_RETURN = amountColumn("Comm Ret", (bill) => bill.commissionReturn, formatSigned);

const interestText = (bills: readonly WeeklyBill[]): string =>
  `${formatSigned(sumOf(bills, (bill) => bill.interestReturn))} (${formatCurrency(sumOf(bills, (bill) => bill.overviewInterest))})`;

const INTEREST_RETURN: OverviewColumn = {
  title: "Int Ret",
  align: "right",
  paperText: (bill) => interestText([bill]),
  foot: interestText,
};

const NET: OverviewColumn = {
  title: "Net Balance",
  align: "right",
  bold: true,
  paperText: ({ net }) => formatOwed(net),
  color: ({ net }) => colorOf(-net),
  foot: (bills) => ({ text: formatOwed(sumOf(bills, (bill) => bill.net)), color: WHITE, fill: DARK }),
};

function amountColumns({ level, showsInterestReturn }: BillForm): OverviewColumn[] {
  if (level.key === "user") return [PROFIT, COMMISSION];
  return [
    PROFIT,
    COMMISSION,
    ...(level.showsPercent ? [PERCENT] : []),
    SHARE,
    COMMISSION_RETURN,
    ...(showsInterestReturn ? [INTEREST_RETURN] : []),
    NET,
  ];
}

interface OverviewTexts {
  title: string;
  period: string;
  accountTitle: string;
}

const [LEFT, RIGHT] = [12, 285];

/** One row per bill, with totals. */
export const overviewPdf = (
  bills: readonly WeeklyBill[],
  form: BillForm,
  texts: OverviewTexts,
): PdfDocument => ({
  landscape: true,
  async draw(pages) {
    const generated = dayjs().format("MMMM D, YYYY h:mm A");
    pages.box(LEFT, 10, RIGHT - LEFT, 2.5, { fill: ACCENT });
    pages.text(texts.title, LEFT, 20, strong(14));
    pages.text(`${texts.period}  •  Generated: ${generated}`, LEFT, 25, { size: 8.5, color: MUTED });
    const amounts = amountColumns(form);
    await pages.table<WeeklyBill>({
      columns: [
        { title: texts.accountTitle, paperWidth: 35, paperText: ({ owner }) => orNone(owner.username) },
        { title: "Week Period Range", paperText: ({ weekRange }) => weekRange },
        ...amounts,
      ],
      rows: bills,
      foot: [{ text: "TOTALS", span: 2, align: "right" }, ...amounts.map(({ foot }) => foot(bills))],
      top: 29,
      margin: LEFT,
      color: BODY,
      padding: padding(3.5, 3),
      head: { padding: padding(4, 3), lines: DARK, align: "left" },
      lines: BORDER,
      lineWidth: 0.2,
      frame: BORDER,
    });
    pages.onEveryPage((page, pageCount) => {
      pages.text("CONFIDENTIAL • SYSTEM OVERVIEW STATEMENT SUMMARY", LEFT, 202, note(7));
      pages.text(`Page ${page} of ${pageCount}`, RIGHT, 202, { ...note(7), align: "right" });
    });
  },
});
