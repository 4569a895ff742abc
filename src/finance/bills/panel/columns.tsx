import { CalendarDays } from "lucide-react";
import type { ReactNode } from "react";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { TONE_TEXT, type Tone, toneOf } from "@/core/ui/tones";
import { SharingBrokersInline } from "../../sharing/summaries";
import { formatAbsAmount, formatOwed, formatSigned } from "../amounts";
import { type BillForm, namesOnScreen, type WeeklyBill } from "../bills";
import { BatchIconButton } from "../clients/BatchButtons";
import type { BillLevel } from "../levels";
import { RowActions } from "./actions";

type BillColumn = Column<WeeklyBill>;

export const amountColumn = (
  title: string,
  figure: (bill: WeeklyBill) => [text: ReactNode, tone: Tone],
): BillColumn => ({
  key: title,
  title,
  width: 60,
  align: "right",
  cell(bill) {
    const [text, tone] = figure(bill);
    return <span className={cx("font-semibold tabular-nums", TONE_TEXT[tone])}>{text}</span>;
  },
});

export const weekColumn = ({ marksCurrent }: { marksCurrent: boolean }): BillColumn => ({
  key: "week",
  title: "Billing Block",
  width: 180,
  cell: (bill) => (
    <div className="flex items-center gap-2">
      <CalendarDays aria-hidden="true" className="size-4 shrink-0 text-muted in-[tr:hover]:text-brand" />
      <div>
        <p className="flex items-center gap-1.5 font-medium">
          {bill.weekRange}
          {marksCurrent && bill.isCurrent && <Badge tone="buy">C</Badge>}
        </p>
        <SharingBrokersInline brokers={bill.sharingBrokers} className="max-w-56 whitespace-normal" />
        <p className="text-2xs text-muted">Block {bill.id}</p>
      </div>
    </div>
  ),
});

export const accountColumn = (level: BillLevel, title = level.accountTitle): BillColumn => ({
  key: "account",
  title,
  width: 72,
  cell({ owner }) {
    const { name, username } = namesOnScreen(owner, level);
    return (
      <div title={`${username} (${name})`} className="max-w-36 *:truncate">
        <p className="font-semibold uppercase">{username}</p>
        <p className="text-2xs text-muted">{name}</p>
      </div>
    );
  },
});

export const PROFIT_COLUMN = amountColumn("Profit / Loss", ({ profitLoss }) => [
  formatAbsAmount(profitLoss),
  toneOf(profitLoss),
]);

export const commissionColumn = (tone: Tone) =>
  amountColumn("Commission", ({ commission }) => [formatAbsAmount(commission), tone]);

export const actionColumn = (cell: BillColumn["cell"]): BillColumn => ({
  key: "action",
  title: "Action",
  width: 45,
  align: "center",
  actions: true,
  cell,
});

const PERCENT_COLUMN: BillColumn = {
  key: "percent",
  title: "Sharing",
  width: 56,
  align: "center",
  cell: ({ sharingPercent }) => <Badge>{sharingPercent}%</Badge>,
};

const INTEREST_RETURN_COLUMN = amountColumn("Interest Return", ({ interestReturn, interestNet }) => [
  <>
    {formatSigned(interestReturn)} <span className="block font-normal">({formatAbsAmount(interestNet)})</span>
  </>,
  toneOf(interestReturn),
]);

const uplineAmounts = ({ level, showsInterestReturn }: BillForm): BillColumn[] => [
  commissionColumn("buy"),
  ...(level.showsPercent ? [PERCENT_COLUMN] : []),
  amountColumn("Profit/Loss Sharing", ({ sharingAmount }) => [
    formatOwed(sharingAmount),
    sharingAmount < 0 ? "buy" : "sell",
  ]),
  amountColumn("Commission Return", ({ commissionReturn }) => [
    formatSigned(commissionReturn),
    toneOf(commissionReturn),
  ]),
  ...(showsInterestReturn ? [INTEREST_RETURN_COLUMN] : []),
  amountColumn("Net Amount", ({ net }) => [formatOwed(net), toneOf(-net)]),
];

/** With a `batch`, the button of the one-by-one download replaces the last heading. */
export function billColumns(form: BillForm, batch: readonly WeeklyBill[] | undefined): BillColumn[] {
  const actions = actionColumn((bill) => <RowActions bill={bill} form={form} />);
  return [
    weekColumn({ marksCurrent: true }),
    accountColumn(form.level),
    PROFIT_COLUMN,
    ...(form.level.key === "user" ? [commissionColumn("sell")] : uplineAmounts(form)),
    { ...actions, head: batch && <BatchIconButton batch={batch} /> },
  ];
}
