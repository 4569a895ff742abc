/*
 * Defines the columns of the bills table and puts them together for a level. `billColumns` takes
 * week, account and profit for every level, then either the client's charges or the upline
 * amounts, and ends with the row's actions. The amount columns share one width and a few sign and
 * tone rules, so that a change to a rule reaches all columns built on it. Several columns are
 * exported for use in other tables.
 */
import { CalendarDays } from "lucide-react";
import type { AmountRule } from "@/core/format/numbers";
import { amountColumn } from "@/core/table/amount-column";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { TONE_TEXT, type Tone, toneAboveZero, toneOf } from "@/core/ui/tones";
import { SharingBrokersInline } from "../../sharing/summaries";
import { billAmount } from "../amounts";
import { type BillForm, namesOnScreen, type WeeklyBill } from "../bills";
import { BatchIconButton } from "../clients/BatchButtons";
import type { BillLevel } from "../levels";
import { RowActions } from "./buttons";

type BillColumn = Column<WeeklyBill>;

const AMOUNT = { width: 60, className: "font-semibold tabular-nums" };
/**
 * For amounts shown without a sign. Each column adds its own tone, and `as const` keeps the
 * literal types that an `AmountRule` asks for.
 */
const BARE = { grouping: "device", sign: "none" } as const;
const SIGNED: AmountRule = { grouping: "device", sign: "plusFromZero", tone: toneOf };
/**
 * For the sharing and net amounts, the same two that the phone cards negate. Table and cards must
 * agree on the direction, so change both together.
 */
const OWED: AmountRule = { ...SIGNED, reversed: true };

/**
 * The "C" badge needs both `marksCurrent` and a current bill, so a table can leave the mark out
 * altogether.
 */
export const weekColumn = ({ marksCurrent }: { marksCurrent: boolean }): BillColumn => ({
  key: "week",
  title: "Billing Block",
  width: 176,
  truncate: true,
  sortBy: false,
  // The cell is markup with a badge, brokers and the block number, so the plain week text is given
  // separately as the column's value.
  value: ({ weekRange }) => weekRange,
  cell: (bill) => (
    <div className="flex items-center gap-2">
      <CalendarDays aria-hidden="true" className="size-4 shrink-0 text-muted in-[tr:hover]:text-brand" />
      <div>
        <p className="flex flex-wrap items-center gap-x-1.5 whitespace-normal font-medium">
          {bill.weekRange}
          {marksCurrent && bill.isCurrent && <Badge tone="buy">C</Badge>}
        </p>
        <SharingBrokersInline brokers={bill.sharingBrokers} className="max-w-56 whitespace-normal" />
        <p className="text-2xs text-muted">Block {bill.id}</p>
      </div>
    </div>
  ),
});

/**
 * The heading follows the level unless the caller passes a title of its own.
 */
export const accountColumn = (level: BillLevel, title = level.accountTitle): BillColumn => ({
  key: "account",
  title,
  width: 72,
  joins: 4,
  // Long names are cut off in the cell, so the tooltip repeats both in full.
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

export const PROFIT_COLUMN: BillColumn = amountColumn({
  ...AMOUNT,
  title: "Profit / Loss",
  amount: ({ profitLoss }) => profitLoss,
  rule: { ...BARE, tone: toneOf },
});

/**
 * The tone is fixed by the caller and not by the amount: "sell" for a client, who is charged the
 * commission, and "buy" in the upline table.
 */
const commissionColumn = (tone: Tone): BillColumn =>
  amountColumn({
    ...AMOUNT,
    title: "Commission",
    joins: 2,
    amount: ({ commission }) => commission,
    rule: { ...BARE, tone },
  });

const INTEREST_COLUMN: BillColumn = amountColumn({
  ...AMOUNT,
  title: "Interest",
  amount: ({ interest }) => interest,
  rule: { ...BARE, tone: "sell" },
});

/**
 * The charges that `clientFigures` shows on the phone card, under the same `showsInterest`
 * condition.
 */
export const clientCharges = (withInterest: boolean): BillColumn[] => [
  commissionColumn("sell"),
  ...(withInterest ? [INTEREST_COLUMN] : []),
];

/**
 * Takes the cell from the caller, so other tables can have the same narrow column with different
 * buttons.
 */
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
  joins: 3,
  align: "center",
  cell: ({ sharingPercent }) => <Badge>{sharingPercent}%</Badge>,
};

/**
 * Written by hand because its cell holds two amounts, the return and below it the net interest in
 * brackets. It borrows width and text style from `AMOUNT` to line up with its neighbours. Only the
 * return decides the tone.
 */
const INTEREST_RETURN_COLUMN: BillColumn = {
  key: "interest",
  title: "Interest Return",
  joins: 7,
  width: AMOUNT.width,
  align: "right",
  cell: ({ interestReturn, interestNet }) => (
    <span className={cx(AMOUNT.className, TONE_TEXT[toneOf(interestReturn)])}>
      {billAmount(interestReturn, "plusFromZero")}{" "}
      <span className="block font-normal">({billAmount(interestNet, "none")})</span>
    </span>
  ),
};

/**
 * Percent and interest appear only where the level or the bill book shows them. The order matches
 * the order in which the tiles of the phone card are listed, apart from the percentage, which the
 * card puts into a title.
 */
const uplineAmounts = ({ level, showsInterest }: BillForm): BillColumn[] => [
  commissionColumn("buy"),
  ...(level.showsPercent ? [PERCENT_COLUMN] : []),
  amountColumn({
    ...AMOUNT,
    title: "Profit/Loss Sharing",
    joins: 5,
    // Overrides the tone of `OWED` alone and keeps its sign and reversal.
    amount: ({ sharingAmount }) => sharingAmount,
    rule: { ...OWED, tone: toneAboveZero },
  }),
  amountColumn({
    ...AMOUNT,
    title: "Commission Return",
    joins: 6,
    amount: ({ commissionReturn }) => commissionReturn,
    rule: SIGNED,
  }),
  ...(showsInterest ? [INTEREST_RETURN_COLUMN] : []),
  amountColumn({ ...AMOUNT, title: "Net Amount", amount: ({ net }) => net, rule: OWED }),
];

/** With a `batch`, the button of the one-by-one download replaces the last heading. */
export function billColumns(form: BillForm, batch: readonly WeeklyBill[] | undefined): BillColumn[] {
  // The cell closes over `form`, so the columns have to be built again when the form changes, or
  // the rows would act on the old level.
  const actions = actionColumn((bill) => <RowActions bill={bill} form={form} />);
  return [
    weekColumn({ marksCurrent: true }),
    accountColumn(form.level),
    PROFIT_COLUMN,
    ...(form.level.key === "user" ? clientCharges(form.showsInterest) : uplineAmounts(form)),
    { ...actions, head: batch && <BatchIconButton batch={batch} /> },
  ];
}
