import { ArrowDown, ArrowUp, ChevronsUpDown } from "lucide-react";
import { type ReactNode, useMemo } from "react";
import type { Load } from "../api/useLoad";
import { cx } from "../ui/cx";
import { EmptyState } from "../ui/states/EmptyState";
import { LoadFailed } from "../ui/states/LoadFailed";
import { SkeletonRows } from "../ui/states/Skeleton";
import { type Column, isSortable, type RowKey } from "./columns";
import { DragHandle, Reorder } from "./reorder";
import { Body, cellLook } from "./rows";
import { type Selection, tickColumn } from "./selection";
import { type Sorting, useSorting } from "./useSorting";

export interface DataTableProps<Row> {
  /** Keep the list outside the component, or memoised: a new one draws every row again. */
  columns: readonly Column<Row>[];
  rows: readonly Row[];
  rowKey: (row: Row) => RowKey;
  /** What is listed, for screen readers. */
  label: string;
  /** Of `useSorting`, when the screen needs the order too: for a document, or for its cards on phones. */
  sorting?: Sorting<Row>;
  onRow?: (row: Row) => void;
  /** The marked row; it is scrolled into view when it changes. */
  active?: RowKey;
  selection?: Selection;
  /** Gives every row a handle; the moved row takes the place of the target (`moveItem`). */
  onMove?: (moved: RowKey, target: RowKey) => void;
  rowHeight?: number;
  /** Of `useLoad`: tells why there are no rows yet. */
  load?: Pick<Load<unknown>, "isFirst" | "isLoading" | "failure" | "problem" | "reload">;
  /** Words of the screen's own in place of the table's. */
  loading?: ReactNode;
  failed?: ReactNode;
  empty?: ReactNode;
  className?: string;
}

const DEFAULT_WIDTH = 110;
/** Columns grow with the text size that the user has chosen. */
const rem = (pixels: number): string => `${pixels / 16}rem`;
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

/** Scrolls within the height that the screen gives it; where it gives none, within the window's. */
const FRAME = "min-h-0 overflow-auto bg-card text-ink [:where(&)]:max-h-dvh [:where(&)]:text-dense";

/** A list as a table. Phones have a `CardList` in its place. */
export function DataTable<Row>(props: DataTableProps<Row>) {
  const { rowKey, selection, onMove } = props;
  const own = useSorting(props.rows, props.columns);
  const sorting = props.sorting ?? own;
  const { rows } = sorting;
  const isMovable = onMove !== undefined;
  const columns = useMemo(
    () => [
      ...(isMovable ? [HANDLES as Column<Row>] : []),
      ...(selection ? [tickColumn(selection, rows, rowKey)] : []),
      ...props.columns,
    ],
    [props.columns, rows, rowKey, selection, isMovable],
  );
  const isEmpty = rows.length === 0;
  const table = (
    <div
      // Rows that nothing can be done with hold nothing to focus: the list itself takes the keys that scroll it.
      tabIndex={props.onRow || onMove ? undefined : 0}
      className={cx(FRAME, "-outline-offset-2", props.className)}
    >
      <table
        aria-label={props.label}
        aria-rowcount={rows.length + 1}
        style={{ minWidth: rem(columns.reduce((sum, { width = DEFAULT_WIDTH }) => sum + width, 0)) }}
        className="w-full table-fixed border-separate border-spacing-0"
      >
        <thead className="sticky top-0 z-[2] bg-card">
          <tr className="bg-inherit">
            {columns.map((column) => (
              <Head key={column.key} column={column} sorting={sorting} />
            ))}
          </tr>
        </thead>
        {!isEmpty && (
          <Body
            columns={columns}
            rows={rows}
            rowKey={rowKey}
            onRow={props.onRow}
            active={props.active}
            isMovable={isMovable}
            height={props.rowHeight ?? 44}
          />
        )}
        {!isEmpty && columns.some(({ total }) => total) && <Totals columns={columns} rows={rows} />}
      </table>
      {isEmpty && (
        <div className="sticky left-0">
          <Notice {...props} />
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

function Notice<Row>({ load, loading, failed, empty }: DataTableProps<Row>) {
  if (load?.isFirst) return loading ?? <SkeletonRows />;
  if (load?.failure)
    return failed ?? <LoadFailed message={load.problem} busy={load.isLoading} onRetry={load.reload} />;
  return empty ?? <EmptyState title="Nothing to show" />;
}

const ARROWS = { asc: ArrowUp, desc: ArrowDown, none: ChevronsUpDown };
const ARIA_SORT = { asc: "ascending", desc: "descending", none: undefined } as const;

function Head<Row>({ column, sorting }: { column: Column<Row>; sorting: Sorting<Row> }) {
  const direction = sorting.sort?.key === column.key ? sorting.sort.direction : "none";
  const Arrow = ARROWS[direction];
  return (
    <th
      scope="col"
      aria-sort={ARIA_SORT[direction]}
      style={{ width: rem(column.width ?? DEFAULT_WIDTH) }}
      className={cx(
        cellLook(column),
        "h-9 border-b text-2xs font-semibold tracking-wide text-muted uppercase",
      )}
    >
      {column.head ??
        (isSortable(column) ? (
          <button
            type="button"
            onClick={() => sorting.sortBy(column.key)}
            className={cx(
              "group inline-flex h-9 max-w-full items-center gap-1 uppercase hover:text-ink",
              direction !== "none" && "text-ink",
              // The title stays in line with the figures under it.
              column.align === "right" && "flex-row-reverse",
            )}
          >
            <span className="truncate">{column.title}</span>
            <Arrow
              className={cx("size-3 shrink-0", direction === "none" && "opacity-0 group-hover:opacity-60")}
            />
          </button>
        ) : (
          column.title
        ))}
    </th>
  );
}

function Totals<Row>({ columns, rows }: { columns: readonly Column<Row>[]; rows: readonly Row[] }) {
  return (
    <tfoot className="sticky bottom-0 z-[2] bg-card font-semibold">
      <tr className="bg-inherit">
        {columns.map((column) => (
          <td key={column.key} className={cx(cellLook(column), "h-10 border-t")}>
            {column.total?.(rows)}
          </td>
        ))}
      </tr>
    </tfoot>
  );
}
