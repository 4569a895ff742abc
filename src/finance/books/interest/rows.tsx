/*
 * Turns one interest entry into what the reader sees, either as the cells of a table or as a
 * single card. Both layouts take the position and the time from the same small formatters and the
 * deposit interest from the same blue text, so a change there shows in both. The money columns
 * share one factory that fixes their width and alignment, and the two interest columns add a
 * caption below the amount. Nothing is loaded or calculated here: the entry arrives with its
 * amounts ready.
 */
import type { ReactNode } from "react";
import { formatTime } from "@/core/format/dates";
import { fixed, formatMoney } from "@/core/format/numbers";
import { twoDigits } from "@/core/format/text";
import type { Column } from "@/core/table/columns";
import { Badge } from "@/core/ui/display/Badge";
import { CardFields } from "@/core/ui/display/CardFields";
import { chargeText, type InterestEntry } from "./interest";

const positionText = ({ position }: InterestEntry) => twoDigits(position);
/**
 * An empty result from `formatTime` becomes "--", so neither the table cell nor the card header is
 * left blank.
 */
const timeText = ({ time }: InterestEntry) => formatTime(time, "DD-MM-YYYY HH:mm:ss") || "--";

/** Blue in every brand, so that it is mistaken for neither a gain nor a loss. */
export const Earned = ({ amount }: { amount: number }) => (
  <span className="text-blue-700 dark:text-blue-400">{formatMoney(amount)}</span>
);

const Captioned = ({ caption, children }: { caption: string; children: ReactNode }) => (
  <div className="py-1.5 font-semibold">
    {children}
    <div className="font-normal text-2xs text-muted">{caption}</div>
  </div>
);

/**
 * The title doubles as the column's key, so two figures in one table need different titles.
 */
const figure = (title: string, render: (entry: InterestEntry) => ReactNode): Column<InterestEntry> => ({
  key: title,
  title,
  width: 72,
  align: "right",
  cell: (entry) => <div className="tabular-nums">{render(entry)}</div>,
});

export const INTEREST_COLUMNS: readonly Column<InterestEntry>[] = [
  { key: "position", title: "#", width: 32, cell: positionText },
  {
    key: "date",
    title: "Date",
    width: 96,
    // In a narrow window the time moves under the day.
    cell: (entry) => <div className="min-w-22 whitespace-normal tabular-nums">{timeText(entry)}</div>,
  },
  figure("Credit", (entry) => formatMoney(entry.credit)),
  figure("Balance", (entry) => formatMoney(entry.balance)),
  figure("Cash Deposit", (entry) => formatMoney(entry.cashDeposit)),
  figure("Credit Use", (entry) => formatMoney(entry.creditUse)),
  figure("Credit Diff", (entry) => formatMoney(entry.creditDiff)),
  figure("Interest Amount", (entry) => (
    <Captioned caption="Interest">
      <span className="text-sell">{chargeText(entry.interest)}</span>
    </Captioned>
  )),
  figure("Deposit Interest", (entry) => (
    <Captioned caption="Deposit Interest">
      <Earned amount={entry.depositInterest} />
    </Captioned>
  )),
  figure("Rate", (entry) => `${fixed(entry.monthlyRate, 4)}%`),
];

/**
 * The rates are printed as they arrive, without the `fixed` call of the table's Rate column, and
 * the yearly rate appears only here.
 */
export const InterestCard = ({ entry }: { entry: InterestEntry }) => (
  <div className="grid grid-cols-1 gap-2">
    <div className="flex flex-wrap items-center gap-x-2 gap-y-1 text-xs tabular-nums">
      <span className="font-semibold">#{positionText(entry)}</span>
      <span className="flex-1 whitespace-nowrap text-muted">{timeText(entry)}</span>
      <Badge>
        {entry.monthlyRate}% ({entry.yearlyRate}%)
      </Badge>
    </div>
    <CardFields
      fields={[
        { label: "CREDIT", value: formatMoney(entry.credit) },
        { label: "BALANCE", value: formatMoney(entry.balance) },
        { label: "CASH DEPOSIT", value: formatMoney(entry.cashDeposit) },
      ]}
    />
    <CardFields
      fields={[
        { label: "INTEREST", value: chargeText(entry.interest), tone: "sell" },
        { label: "DEPOSIT INTEREST", value: <Earned amount={entry.depositInterest} /> },
      ]}
    />
  </div>
);
