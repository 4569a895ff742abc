import { ArrowDown, ArrowUp, ChevronsUpDown } from "lucide-react";
import { type ReactNode, useMemo } from "react";
import type { Load } from "../api/useLoad";
import { cx } from "../ui/cx";
import { EmptyState } from "../ui/EmptyState";
import { LoadFailed } from "../ui/LoadFailed";
import { SkeletonRows } from "../ui/Skeleton";
import { useBelow } from "../ui/useWindowSize";
import { type Column, isSortable, type RowKey, type Sort } from "./columns";
import { DragHandle, Reorder } from "./reorder";
import { Body, cellLook } from "./rows";
import { type Selection, tickColumn } from "./selection";
import { type Sorting, useSorting } from "./useSorting";
import { VirtualList } from "./VirtualList";

export interface DataTableProps<Row> {
  /** Keep the list outside the component, or memoised: a new one draws every row again. */
  columns: readonly Column<Row>[];
  rows: readonly Row[];
  rowKey: (row: Row) => RowKey;
  /** What is listed, for screen readers. */
  label: string;
  firstSort?: Sort;
  /** Of `useSorting`, when the screen needs the order too: for a document, or for cards of its own. */
  sorting?: Sorting<Row>;
  onRow?: (row: Row) => void;
  /** The marked row; it is scrolled into view when it changes. */
  active?: RowKey;
  selection?: Selection;
  /** Gives every row a handle; the moved row takes the place of the target (`moveItem`). */
  onMove?: (moved: RowKey, target: RowKey) => void;
  /** Stands in a row's place on narrow windows. */
  card?: (row: Row) => ReactNode;
  /** By default a window below 640 pixels takes cards; `useIsNarrow` gives another usual answer. */
  asCards?: boolean;
  /** The expected height of a card, its distance to the next included. */
  cardHeight?: number;
  rowHeight?: number;
  /** Of `useLoad`: tells why there are no rows yet. */
  load?: Pick<Load<unknown>, "isFirst" | "isLoading" | "failure" | "problem" | "reload">;
  /** Words of the screen's own in place of the table's. */
  loading?: ReactNode;
  failed?: ReactNode;
  empty?: ReactNode;
  className?: string;
}

/** Scrolls within the height that the screen gives it; where it gives none, within the window's. */
const FRAME = "min-h-0 overflow-auto bg-card text-ink [:where(&)]:max-h-dvh [:where(&)]:text-[13px]";

/** One list of columns shown as a table, and as cards on narrow windows. */
export function DataTable<Row>(props: DataTableProps<Row>) {
  const { columns, rowKey, card, cardHeight = 96, onMove, className } = props;
  const isNarrow = useBelow(640);
  const own = useSorting(props.rows, columns, props.firstSort);
  const sorting = props.sorting ?? own;
  const notice = sorting.rows.length === 0 && <Notice {...props} />;
  if (card && (props.asCards ?? isNarrow)) {
    return (
      <div className={cx(FRAME, className)}>
        {notice || (
          <VirtualList items={sorting.rows} itemKey={rowKey} height={cardHeight}>
            {card}
          </VirtualList>
        )}
      </div>
    );
  }
  const table = <Table {...props} sorting={sorting} notice={notice} />;
  if (!onMove) return table;
  return (
    <Reorder keys={sorting.rows.map(rowKey)} onMove={onMove}>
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

const DEFAULT_WIDTH = 110;
const HANDLES: Column<unknown> = {
  key: "(handle)",
  title: "",
  width: 44,
  cell: () => (
    <span className="opacity-40 in-[tr:focus-within]:opacity-100 in-[tr:hover]:opacity-100">
      <DragHandle />
    </span>
  ),
};

interface TableProps<Row> extends DataTableProps<Row> {
  sorting: Sorting<Row>;
  notice: ReactNode;
}

function Table<Row>({
  sorting,
  notice,
  selection,
  onMove,
  rowKey,
  label,
  className,
  ...props
}: TableProps<Row>) {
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
  const width = columns.reduce((sum, column) => sum + (column.width ?? DEFAULT_WIDTH), 0);
  return (
    <div className={cx(FRAME, className)}>
      <table
        aria-label={label}
        aria-rowcount={rows.length + 1}
        style={{ minWidth: width }}
        className="w-full table-fixed border-separate border-spacing-0"
      >
        <thead className="sticky top-0 z-[2] bg-card">
          <tr className="bg-inherit">
            {columns.map((column) => (
              <Head key={column.key} column={column} sorting={sorting} />
            ))}
          </tr>
        </thead>
        {!notice && (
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
        {!notice && columns.some(({ total }) => total) && <Totals columns={columns} rows={rows} />}
      </table>
      {notice && <div className="sticky left-0">{notice}</div>}
    </div>
  );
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
      style={{ width: column.width ?? DEFAULT_WIDTH }}
      className={cx(
        cellLook(column),
        "h-9 border-b text-[11px] font-semibold tracking-wide text-muted uppercase",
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
