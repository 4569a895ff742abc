/*
 * Shows one of the fixed breakdowns, deposits or payouts, as a page with two totals, a scrolling
 * list of accounts and a footer. The `of` prop picks the entry, which supplies the wording as well
 * as the rows, so both pages share this markup. The totals are summed from the same rows that the
 * list shows and can't drift from them. Nothing is loaded and there is no state.
 */
import { ArrowUpRight, CalendarDays, ChevronRight, Landmark } from "lucide-react";
import type { ReactNode } from "react";
import { formatMoney } from "@/core/format/numbers";
import { formatDay } from "@/core/format/periods";
import { cx } from "@/core/ui/cx";
import { Badge } from "@/core/ui/display/Badge";
import { SampleDataBadge } from "@/core/ui/display/SampleDataBadge";
import { Page, PageBody } from "@/core/ui/page/Page";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { TONE_TEXT } from "@/core/ui/tones";
import { Tile } from "../Tile";
import { BREAKDOWNS, type Breakdown } from "./samples";

export default function AccountBreakdown({ of }: { of: keyof typeof BREAKDOWNS }) {
  const page = BREAKDOWNS[of];
  // Adds up one numeric column. For deposits the counts 42 + 28 + 15 + 7 give "92 Deposits" and
  // the volumes give 1,608,750; for payouts they come to 33 and 514,250. A page without rows would
  // show zeros, since the sum starts at 0.
  const sum = (field: "count" | "volume") => page.rows.reduce((total, row) => total + row[field], 0);
  return (
    <Page title={page.heading} subtitle={page.subtitle} actions={<SampleDataBadge />}>
      <SummaryCards
        figures={[
          { label: page.volumeLabel, value: formatMoney(sum("volume")), tone: page.amountTone },
          { label: page.totalCount[0], value: `${sum("count")} ${page.totalCount[1]}` },
        ]}
      />
      <section
        aria-label="Accounts"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the list has no control, and the keyboard must scroll it
        tabIndex={0}
        className="min-h-0 flex-1 overflow-y-auto -outline-offset-2"
      >
        <PageBody>
          {page.rows.map((row) => (
            <BankRow key={row.bankName} page={page} row={row} />
          ))}
        </PageBody>
      </section>
      <footer className="flex flex-wrap justify-between gap-x-4 border-t border-line bg-card px-3 py-2 text-xs text-muted sm:px-5">
        <span>Summary aggregated across {page.rows.length} endpoints</span>
        <span className="flex items-center gap-1">
          {page.hint}
          <ArrowUpRight aria-hidden="true" className="size-3.5" />
        </span>
      </footer>
    </Page>
  );
}

/**
 * One account as a card. The texts around the figures come from `page`, the figures from `row`.
 * Payouts set no `amountTone`, so the `&&` leaves their amount without a colour class. As space
 * shrinks the date goes first, below the lg width, and the arrow below sm; the count and the
 * amount stay.
 */
const BankRow = ({ page, row }: { page: Breakdown; row: Breakdown["rows"][number] }) => (
  <article className="flex gap-3 rounded-xl border border-line bg-card p-4 max-md:flex-col md:items-center">
    <div className="flex min-w-0 flex-1 items-center gap-3">
      <Tile>
        <Landmark />
      </Tile>
      <div>
        <h2 className="flex flex-wrap items-center gap-x-2 text-sm font-semibold">
          <span className="uppercase">{row.bankName}</span>
          <Badge>{row.type}</Badge>
        </h2>
        <p className="text-xs text-muted tabular-nums">{row.accountNo}</p>
      </div>
    </div>
    <div className="flex items-center">
      <Value label={page.rowCount[0]}>
        {row.count} {page.rowCount[1]}
      </Value>
      <Value label={page.amountLabel}>
        <span className={page.amountTone && TONE_TEXT[page.amountTone]}>{formatMoney(row.volume)}</span>
      </Value>
      <Value label={page.dateLabel} className="max-lg:hidden">
        <CalendarDays aria-hidden="true" className="size-3.5 text-muted" />
        {formatDay(row.lastDate)}
      </Value>
      <ChevronRight aria-hidden="true" className="size-4 text-muted max-sm:hidden" />
    </div>
  </article>
);

/**
 * A label above its value. From the md width up each one has the same fixed width, which keeps the
 * figures of different cards in line; below it they share the row equally. `className` is added to
 * these classes and lets the caller hide a value.
 */
const Value = ({
  label,
  className,
  children,
}: {
  label: string;
  className?: string;
  children: ReactNode;
}) => (
  <dl className={cx("flex-1 md:w-32 md:flex-none", className)}>
    <dt className="text-3xs font-medium tracking-wide text-muted uppercase">{label}</dt>
    <dd className="flex items-center gap-1 text-dense font-medium tabular-nums">{children}</dd>
  </dl>
);
