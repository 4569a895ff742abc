/*
 * Draws a landscape table of weekly bills with a totals row at its foot. The level and the
 * interest setting decide which figure columns appear. Each column object describes both its cells
 * and its total, and the same list feeds the body and the foot, so the two stay in line. Drawing
 * runs from the heading to the table and ends with the footers.
 */
import dayjs from "dayjs";
import { BORDER, DARK, MUTED, type Rgb, WHITE } from "@/core/documents/colours";
import { amountColumn, type DocumentColumn } from "@/core/documents/columns";
import type { PdfCell, PdfDocument } from "@/core/documents/pdf";
import { sumOf } from "@/core/format/numbers";
import { text } from "@/core/read";
import { billAmount } from "../amounts";
import type { BillForm, WeeklyBill } from "../bills";
import { ACCENT, BODY, colorOf, note, orNone, padding, strong } from "./style";

/**
 * The style gets the full list of bills, because a total's colour may depend on the sum.
 */
interface OverviewColumn extends DocumentColumn<WeeklyBill> {
  /** The look of its total. */
  totalStyle?: (bills: readonly WeeklyBill[]) => { color: Rgb; fill?: Rgb };
}

const PLAIN = { rule: { grouping: "device" }, summed: true } as const;
/**
 * Both rules below share this sign setting; OWED adds the reversal, so a change here reaches the
 * share and net columns as well.
 */
const SIGNED = { rule: { grouping: "device", sign: "plusFromZero" }, summed: true } as const;
/** From the upline's side. */
const OWED = { rule: { ...SIGNED.rule, reversed: true }, summed: true } as const;

const profitOf = ({ profitLoss }: WeeklyBill) => profitLoss;

/**
 * The total is coloured by the sum and not by its rows: -100 and 30 add up to -70, so the total
 * takes the loss colour although one row is green.
 */
const PROFIT: OverviewColumn = {
  ...amountColumn("Profit / Loss", profitOf, SIGNED),
  bold: true,
  color: (bill) => colorOf(profitOf(bill)),
  totalStyle: (bills) => ({ color: colorOf(sumOf(bills, profitOf)) }),
};

const COMMISSION: OverviewColumn = amountColumn("Comm", ({ commission }) => commission, PLAIN);

const INTEREST: OverviewColumn = amountColumn("Interest", ({ interest }) => interest, PLAIN);

const PERCENT: OverviewColumn = {
  title: "Share %",
  align: "center",
  paperText: ({ sharingPercent }) => `${sharingPercent}%`,
};

const SHARE: OverviewColumn = {
  ...amountColumn("Share Amt", ({ sharingAmount }) => sharingAmount, OWED),
  // Negated to agree with the reversed rule of OWED: a positive share amount is shown in the loss
  // colour.
  color: ({ sharingAmount }) => colorOf(-sharingAmount),
};

const COMMISSION_RETURN: OverviewColumn = amountColumn(
  "Comm Ret",
  ({ commissionReturn }) => commissionReturn,
  SIGNED,
);

/**
 * Serves a single row and the total alike, as a row is passed as a list of one. Rows returning 2
 * and 3 on interest of 10 and 20 give a total built from 5, with 30 in brackets. The figures are
 * summed before they are formatted.
 */
function interestText(bills: readonly WeeklyBill[]): string {
  const returned = sumOf(bills, ({ interestReturn }) => interestReturn);
  const interest = sumOf(bills, ({ overviewInterest }) => overviewInterest);
  return `${billAmount(returned, "plusFromZero")} (${billAmount(interest)})`;
}

const INTEREST_RETURN: OverviewColumn = {
  title: "Int Ret",
  align: "right",
  paperText: (bill) => interestText([bill]),
  total: interestText,
};

const NET: OverviewColumn = {
  ...amountColumn("Net Balance", ({ net }) => net, OWED),
  bold: true,
  color: ({ net }) => colorOf(-net),
  // White on dark whatever the sign, so the net total stands out from the coloured ones.
  totalStyle: () => ({ color: WHITE, fill: DARK }),
};

/**
 * A column without a total, such as the percentage, still yields a cell; leaving it out would
 * shift the later totals one column to the left.
 */
const totalCell = ({ total, totalStyle }: OverviewColumn, bills: readonly WeeklyBill[]): PdfCell => ({
  text: text(total?.(bills)),
  ...totalStyle?.(bills),
});

/**
 * Users have no sharing, return or net columns, and their interest is the plain charge. Other
 * levels show the returned interest instead.
 */
function figureColumns({ level, showsInterest }: BillForm): OverviewColumn[] {
  if (level.key === "user") return [PROFIT, COMMISSION, ...(showsInterest ? [INTEREST] : [])];
  return [
    PROFIT,
    COMMISSION,
    ...(level.showsPercent ? [PERCENT] : []),
    SHARE,
    COMMISSION_RETURN,
    ...(showsInterest ? [INTEREST_RETURN] : []),
    NET,
  ];
}

interface OverviewTexts {
  title: string;
  period: string;
  accountTitle: string;
}

/**
 * The edges of the landscape page, kept apart from the portrait pair in the shared styles. The
 * content is 285 - 12 = 273 wide.
 */
const [LEFT, RIGHT] = [12, 285];

/** One row per bill, with totals. */
export const overviewPdf = (
  bills: readonly WeeklyBill[],
  form: BillForm,
  texts: OverviewTexts,
): PdfDocument => ({
  landscape: true,
  async draw(pages) {
    // Read when the document is drawn, not when overviewPdf is called.
    const generated = dayjs().format("MMMM D, YYYY h:mm A");
    pages.box(LEFT, 10, RIGHT - LEFT, 2.5, { fill: ACCENT });
    pages.text(texts.title, LEFT, 20, strong(14));
    pages.text(`${texts.period}  •  Generated: ${generated}`, LEFT, 25, { size: 8.5, color: MUTED });
    const figures = figureColumns(form);
    // The "TOTALS" cell spans the account and week columns, so its span must change if a column is
    // added before the figures.
    await pages.table<WeeklyBill>({
      columns: [
        { title: texts.accountTitle, paperWidth: 35, paperText: ({ owner }) => orNone(owner.username) },
        { title: "Week Period Range", paperText: ({ weekRange }) => weekRange },
        ...figures,
      ],
      rows: bills,
      foot: [
        { text: "TOTALS", span: 2, align: "right" },
        ...figures.map((column) => totalCell(column, bills)),
      ],
      top: 29,
      margin: LEFT,
      color: BODY,
      padding: padding(3.5, 3),
      head: { padding: padding(4, 3), lines: DARK, align: "left" },
      lines: BORDER,
      lineWidth: 0.2,
      frame: BORDER,
    });
    // Comes after the awaited table, so that the pages it adds are there to be counted and given a
    // footer.
    pages.onEveryPage((page, pageCount) => {
      pages.text("CONFIDENTIAL • SYSTEM OVERVIEW STATEMENT SUMMARY", LEFT, 202, note(7));
      pages.text(`Page ${page} of ${pageCount}`, RIGHT, 202, { ...note(7), align: "right" });
    });
  },
});
