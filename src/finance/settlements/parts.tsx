/*
 * Building blocks that the settlement screens share, from the period's text up to the card, the
 * strip and the gate in front of a loaded statement. Loaded decides whether figures may be shown
 * at all and calls its child function only with an existing statement. Inside it, the screens set
 * cards, tables and strips in a StatementColumn.
 */
import type { ReactNode } from "react";
import type { TonedText } from "@/core/format/numbers";
import { formatDay, type Period } from "@/core/format/periods";
import type { Column } from "@/core/table/columns";
import { DataTable, type DataTableProps } from "@/core/table/DataTable";
import { cx } from "@/core/ui/cx";
import { CardFields } from "@/core/ui/display/CardFields";
import type { Figure } from "@/core/ui/display/figures";
import { SummaryCards } from "@/core/ui/page/SummaryCards";
import { LoadFailed } from "@/core/ui/states/LoadFailed";
import { Loading } from "@/core/ui/states/Loading";
import { StaleNotice } from "@/core/ui/states/StaleNotice";
import { TONE_TEXT } from "@/core/ui/tones";
import type { StripFigure } from "./signs";
import type { SettlementLoad, Statement } from "./useSettlement";

export const periodText = ({ start, end }: Period, separator = "→"): string =>
  `${formatDay(start)} ${separator} ${formatDay(end)}`;

export const Toned = ({ value, tone }: TonedText) => <span className={TONE_TEXT[tone]}>{value}</span>;

/**
 * The "TOTAL" text names the totals row, so a statement's other columns need to supply only their
 * amounts.
 */
export const userColumn = <Row,>(cell: (row: Row) => ReactNode): Column<Row> => ({
  key: "user",
  title: "USER",
  width: 96,
  cell,
  total: () => "TOTAL",
});

/**
 * The label and the class come after the spread, so a className passed by a caller is replaced and
 * not merged. Inside an element marked data-snapshot the table loses its height limit, so all its
 * rows are laid out.
 */
export const StatementTable = <Row,>(props: Omit<DataTableProps<Row>, "label">) => (
  <DataTable
    {...props}
    label="Settlement"
    className="in-data-snapshot:max-h-none [&_:is(td,th):first-child]:pl-4 [&_:is(td,th):last-child]:pr-4"
  />
);

interface PhoneRowProps {
  heading: string;
  badge: ReactNode;
  fields: readonly Figure[];
}

/** A table row below 640 px. */
export const PhoneRow = ({ heading, badge, fields }: PhoneRowProps) => (
  <div className="grid grid-cols-1 gap-2 px-4 py-3">
    <div className="flex items-center justify-between gap-3">
      <h3 className="wrap-anywhere font-semibold text-sm uppercase">{heading}</h3>
      {badge}
    </div>
    <CardFields perRow={2} fields={fields} />
  </div>
);

interface StatementCardProps {
  username: string;
  subtitle?: string;
  /** The card may shrink to four rows and scroll its table, which keeps the totals under it in view. */
  isLong?: boolean;
  children: ReactNode;
}

/**
 * Without isLong the card keeps its full height in the column. With it, the card may give up
 * height, but not below 20rem.
 */
export const StatementCard = ({ username, subtitle, isLong, children }: StatementCardProps) => (
  <section
    className={cx(
      "flex flex-col overflow-hidden rounded-xl border border-line bg-card",
      isLong ? "min-h-80" : "shrink-0",
    )}
  >
    <header className="wrap-anywhere shrink-0 border-line border-b px-4 py-3">
      <h2 className="font-semibold text-md uppercase">{username}</h2>
      {subtitle && <p className="text-muted text-xs">{subtitle}</p>}
    </header>
    {children}
  </section>
);

/**
 * The advice is taken out of each figure and passed on as a rendered note in its own tone. A
 * figure without advice gets an undefined note.
 */
export const Strip = ({ figures }: { figures: readonly StripFigure[] }) => (
  <div data-unbroken="" className="shrink-0 overflow-hidden rounded-xl border border-line *:border-b-0">
    <SummaryCards
      figures={figures.map(({ advice, ...figure }) => ({ ...figure, note: advice && <Toned {...advice} /> }))}
    />
  </div>
);

/** The column of a statement's cards. On phones it keeps its full height and the page scrolls. */
export const StatementColumn = ({ children }: { children: ReactNode }) => (
  <div className="flex min-h-0 flex-col gap-3 p-3 max-sm:shrink-0 sm:p-5">{children}</div>
);

interface LoadedProps {
  load: SettlementLoad;
  children: (statement: Statement) => ReactNode;
}

/** The statement, or why there is none: a failed load must never look like a settled week. */
export function Loaded({ load, children }: LoadedProps) {
  // A reload hides the old statement while no failure is recorded. After a failure the code goes
  // on instead, so a retry leaves the old figures or the error in place.
  if (load.isFirst || (load.isLoading && !load.failure)) return <Loading text="Loading settlement data..." />;
  if (!load.statement) return <LoadFailed message={load.problem} onRetry={load.reload} />;
  return (
    <>
      <StaleNotice load={load} />
      {children(load.statement)}
    </>
  );
}
