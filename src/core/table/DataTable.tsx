import { ArrowDown, ArrowUp, ChevronsUpDown } from "lucide-react";
import { useLayoutEffect, useMemo, useRef } from "react";
import { sumOf } from "../format/numbers";
import { cx } from "../ui/cx";
import { type Column, isSortable, type RowKey } from "./columns";
import { type Expansion, expandColumn } from "./expansion";
import { type Density, type FittedColumn, isElastic, partsOf, rem, useFit, widthOf } from "./fit";
import { ListPlaceholder, type PlaceholderOptions } from "./ListPlaceholder";
import { Ruler } from "./Ruler";
import { DragHandle, Reorder } from "./reorder";
import { cellClass } from "./row-styles";
import { type RowOptions, TableBody } from "./TableBody";
import { type Sorting, useSorting } from "./useSorting";
import { useSteadyRows } from "./useSteadyRows";

export interface DataTableProps<Row> extends RowOptions<Row>, PlaceholderOptions {
  /** Keep the array outside the component, or memoised: a new one re-renders every row. */
  columns: readonly Column<Row>[];
  rows: readonly Row[];
  /** What is listed, for screen readers. */
  label: string;
  /** From `useSorting`, when the screen needs the order too: for a document, or for its cards. */
  sorting?: Sorting<Row>;
  /** The highlighted row; it is scrolled into view when it changes. */
  active?: RowKey;
  expansion?: Expansion<Row>;
  /** Gives every row a drag handle; the moved row takes the target's position (`moveItem`). */
  onMove?: (moved: RowKey, target: RowKey) => void;
  rowHeight?: number;
  /** Columns never grow with their content, which keeps layout cheap in tables full of ticking quotes. */
  fixedWidths?: boolean;
  /** Names the user's search or filter: when it changes, the table scrolls back to its first row. */
  scrollKey?: string;
  className?: string;
}

const HANDLES: Column<unknown> = {
  key: "(handle)",
  title: "",
  head: <span className="sr-only">Move</span>,
  width: 44,
  cell: () => (
    <span className="opacity-40 in-[tr:focus-within]:opacity-100 in-[tr:hover]:opacity-100">
      <DragHandle />
    </span>
  ),
};

/** Scrolls within the height that the screen gives it, or else within the window's. */
const FRAME =
  "table-scroller isolate min-h-0 overflow-auto bg-card text-ink -outline-offset-2 [:where(&)]:max-h-dvh [:where(&)]:text-dense";

/** A virtualised, sortable table. Screens that need cards on phones use `ResponsiveList`. */
export function DataTable<Row>(props: DataTableProps<Row>) {
  const { rowKey, expansion, onMove } = props;
  const own = useSorting(props.rows, props.columns);
  const sorting = props.sorting ?? own;
  const isMovable = onMove !== undefined;
  const chevrons = useMemo(() => expansion && expandColumn(expansion, rowKey), [expansion, rowKey]);
  const allColumns = useMemo(
    () =>
      [isMovable ? (HANDLES as Column<Row>) : undefined, chevrons, ...props.columns].filter(
        (column) => column !== undefined,
      ),
    [props.columns, chevrons, isMovable],
  );
  const frame = useRef<HTMLDivElement>(null);
  const steady = useSteadyRows(sorting.rows, rowKey, frame, props.load);
  const { rows } = steady;
  const { columns, density } = useFit(frame, allColumns, !props.fixedWidths);
  const lastScrollKey = useRef(props.scrollKey);
  useLayoutEffect(() => {
    if (frame.current && lastScrollKey.current !== props.scrollKey) frame.current.scrollTop = 0;
    lastScrollKey.current = props.scrollKey;
  }, [props.scrollKey]);
  const isEmpty = rows.length === 0;
  const table = (
    <div
      ref={frame}
      // Without focusable rows, the frame takes the focus so that the keyboard can scroll it.
      tabIndex={props.onRow || onMove ? undefined : 0}
      className={cx(FRAME, expansion && "@container", props.className, DENSITIES[density])}
    >
      <table
        aria-label={props.label}
        aria-rowcount={rows.length + 1}
        style={{ minWidth: props.fixedWidths ? rem(sumOf(columns, widthOf)) : undefined }}
        className={cx(
          "w-full border-separate border-spacing-0",
          props.fixedWidths && "table-fixed [&_:is(td,th).text-left]:truncate",
        )}
      >
        <thead className="sticky top-0 z-[2] bg-card">
          <tr className="bg-inherit">
            {columns.map((column) => (
              <Head key={column.key} column={column} sorting={sorting} isFixed={props.fixedWidths} />
            ))}
          </tr>
          {!props.fixedWidths && <Ruler columns={columns} rows={rows} />}
        </thead>
        {!isEmpty && (
          <TableBody
            columns={columns}
            rows={rows}
            gone={steady.gone}
            shifts={steady.shifts}
            rowKey={rowKey}
            onRow={props.onRow}
            onRowDoubleClick={props.onRowDoubleClick}
            rowHint={props.rowHint}
            tint={props.tint}
            active={props.active}
            expansion={expansion}
            isMovable={isMovable}
            height={props.rowHeight ?? 44}
          />
        )}
        {!isEmpty && columns.some(({ total }) => total) && <Totals columns={columns} rows={sorting.rows} />}
      </table>
      {isEmpty && (
        <div className="sticky left-0">
          <ListPlaceholder {...props} />
        </div>
      )}
    </div>
  );
  if (!onMove) return table;
  return (
    <Reorder keys={rows.map(rowKey)} onMove={onMove}>
      {table}
    </Reorder>
  );
}

/** Tighter cells. The outer edges keep their padding, which holds the first column clear of the drawer handle. */
const TIGHT =
  "tracking-tight [&_:is(td,th):not(:first-child)]:pl-1.5! [&_:is(td,th):not(:last-child)]:pr-1.5! [&_th]:whitespace-normal [&_th]:leading-3.5";
const DENSITIES: Record<Density, string> = {
  normal: "",
  tight: `${TIGHT} text-xs!`,
  small: `${TIGHT} text-2xs!`,
};

const ARROWS = { asc: ArrowUp, desc: ArrowDown, none: ChevronsUpDown };
const ARIA_SORT = { asc: "ascending", desc: "descending", none: undefined } as const;

interface HeadProps<Row> {
  column: FittedColumn<Row>;
  sorting: Sorting<Row>;
}

const directionOf = <Row,>({ key, sortKey = key }: Column<Row>, { sort }: Sorting<Row>) =>
  sort?.key === sortKey ? sort.direction : "none";

function Head<Row>({ column, sorting, isFixed = false }: HeadProps<Row> & { isFixed?: boolean }) {
  const width = rem(widthOf(column));
  // A fixed column also grows with a larger font that the browser enforces, which `rem` does not follow.
  const fixedWidth = isFixed && `max(${width}, ${widthOf(column) / 7.5}ch)`;
  const minWidth = fixedWidth || (isElastic(column) ? undefined : width);
  const parts = partsOf(column);
  const sorted = parts.find((part) => directionOf(part, sorting) !== "none") ?? column;
  return (
    <th
      scope="col"
      title={column.hint}
      aria-sort={ARIA_SORT[directionOf(sorted, sorting)]}
      style={{ width: column.share ? `${column.share}%` : minWidth, minWidth }}
      className={cx(
        cellClass({ ...column, truncate: false }),
        "h-9 border-b py-1 text-2xs font-semibold tracking-wide text-muted uppercase [:where(&)]:relative",
      )}
    >
      {column.joined
        ? parts.map((part) => (
            <div key={part.key} title={part.hint} className="relative">
              <HeadTitle column={part} sorting={sorting} />
            </div>
          ))
        : (column.head ?? <HeadTitle column={column} sorting={sorting} />)}
    </th>
  );
}

function HeadTitle<Row>({ column, sorting }: HeadProps<Row>) {
  const direction = directionOf(column, sorting);
  const Arrow = ARROWS[direction];
  if (!isSortable(column)) return column.title;
  return (
    <button
      type="button"
      onClick={() => sorting.sortBy(column.sortKey ?? column.key)}
      // The pseudo-element stretches the click area over the whole header cell.
      className={cx(
        "group uppercase tracking-wide after:absolute after:inset-0 hover:text-ink",
        direction !== "none" && "text-ink",
      )}
    >
      <span className="relative">
        {column.title}
        {/* Out of the flow, so the title stays aligned with the cells under it. */}
        <Arrow
          className={cx(
            "-translate-y-1/2 absolute top-1/2 size-3",
            column.align === "right" ? "right-full mr-0.5" : "left-full ml-0.5",
            direction === "none" && "opacity-0 group-hover:opacity-60",
          )}
        />
      </span>
    </button>
  );
}

function Totals<Row>({ columns, rows }: { columns: readonly FittedColumn<Row>[]; rows: readonly Row[] }) {
  return (
    <tfoot className="sticky bottom-0 z-[2] bg-card font-semibold">
      <tr className="bg-inherit">
        {columns.map((column) => (
          <td key={column.key} className={cx(cellClass(column), "h-10 border-t")}>
            {column.total?.(rows)}
            {column.joined?.map(({ key, total }) => (
              <div key={key}>{total?.(rows)}</div>
            ))}
          </td>
        ))}
      </tr>
    </tfoot>
  );
}
