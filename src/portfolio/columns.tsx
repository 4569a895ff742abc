import type { ReactNode } from "react";
import { readTime } from "@/core/format/dates";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import { SymbolName } from "@/core/symbols/SymbolName";
import type { Column } from "@/core/table/columns";
import { cx } from "@/core/ui/cx";
import { TONE_TEXT } from "@/core/ui/tones";
import type { Deal } from "./records";

/** The second line of a cell. */
export const SMALL = "block truncate text-2xs leading-3.5";

/** The symbol with its expiry below. */
export const symbolColumn = (datePattern: string): Column<Pick<Deal, "symbol" | "expiry">> => ({
  key: "symbol",
  title: "Symbol",
  width: 160,
  pinned: true,
  value: ({ symbol }) => symbol,
  cell: (deal) => {
    const expiry = dateText(deal.expiry, datePattern);
    return (
      <span className="block uppercase">
        <SymbolName name={deal.symbol || "--"} className="leading-4 font-semibold" />
        {expiry && <span className={cx(SMALL, "text-muted")}>Exp: {expiry}</span>}
      </span>
    );
  },
});

/** The quantity with the side below. */
export const quantityColumn = (title: string): Column<Deal> => ({
  key: "qty",
  title,
  width: 84,
  align: "right",
  value: ({ qty }) => qty,
  cell: ({ qty, side }) => (
    <span className="block leading-4 font-medium">
      {text(qty)}
      <span className={cx(SMALL, "font-semibold", TONE_TEXT[side])}>{side.toUpperCase()}</span>
    </span>
  ),
});

/** A column whose whole cell has the colour of the deal's side. */
export const inSideColour = <Row extends Deal, C extends Pick<Column<Row>, "cell">>(column: C) => ({
  ...column,
  cell: (deal: Row) => <span className={TONE_TEXT[deal.side]}>{column.cell?.(deal)}</span>,
});

/** A date with its time on a second line, so that neither can break in the middle. */
export const StackedTime = ({ time }: { time: string }) => (
  <span className="block whitespace-pre text-xs leading-4 in-data-part:text-2xs">
    {time.replace(" ", "\n")}
  </span>
);

interface DateTimeColumn<Row> {
  key: string;
  title: string;
  time: (row: Row) => string;
  pattern: string;
  className?: string;
  empty?: string;
}

export const dateTimeColumn = <Row,>({
  key,
  title,
  time,
  pattern,
  className,
  empty = "--",
}: DateTimeColumn<Row>): Column<Row> => ({
  key,
  title,
  width: 68,
  value: (row) => dateText(time(row), pattern),
  sortBy: (row) => readTime(time(row)) ?? 0,
  cell: (row) => {
    const shown = dateText(time(row), pattern);
    if (!shown) return empty;
    return (
      <span className={className}>
        <StackedTime time={shown} />
      </span>
    );
  },
});

/** Widens a cell whose figure has outgrown it. Figures have equal digits, so their size rarely changes. */
const growth = new ResizeObserver((figures) => {
  for (const { target, contentRect } of figures) {
    const cell = target.parentElement;
    if (cell && contentRect.width > Number.parseFloat(getComputedStyle(cell).minWidth))
      cell.style.minWidth = `${Math.ceil(contentRect.width)}px`;
  }
});

function observeGrowth(cell: HTMLElement | null) {
  const figure = cell?.firstElementChild;
  if (!figure) return;
  growth.observe(figure);
  return () => growth.unobserve(figure);
}

interface LiveCellProps {
  minWidth: string;
  /** Lines of text. */
  lines?: number;
  children: ReactNode;
}

/** Has a size of its own, so a tick lays out this cell alone and not the whole table. */
export const LiveCell = ({ minWidth, lines = 1, children }: LiveCellProps) => (
  <span
    ref={observeGrowth}
    className="flex items-center justify-end leading-4 contain-layout contain-size"
    style={{ minWidth, height: `${lines}rem` }}
  >
    {children}
  </span>
);
