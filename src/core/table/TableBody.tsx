/*
 * Renders the body of a table, mounting just the lines that `useVisibleRows` returns and filling
 * the space between and after them with empty rows. The data rows are first flattened into lines,
 * where an expanded row is followed by a line for its details. Indexes from there on, including
 * `data-row-index`, count lines and not data rows. Clicks and keys are handled once on the
 * `tbody`, which finds the line through that attribute. The rows and their cells are memoised
 * separately.
 */
import {
  type CSSProperties,
  Fragment,
  type KeyboardEvent,
  type MouseEvent,
  memo,
  useCallback,
  useEffect,
  useMemo,
  useRef,
} from "react";
import { cx } from "../ui/cx";
import type { Tone } from "../ui/tones";
import { type RowKey, renderCell } from "./columns";
import type { Expansion } from "./expansion";
import { type FittedColumn, partsOf } from "./fit";
import { Movable } from "./reorder";
import { cellClass, FURTHER_LINE, GONE, isFromControl, partClass, ROW_TINT } from "./row-styles";
import { useVisibleRows } from "./useVisibleRows";

export interface RowOptions<Row> {
  rowKey: (row: Row) => RowKey;
  /** A click or Enter on the row, outside its buttons and links. */
  onRow?: (row: Row) => void;
  onRowDoubleClick?: (row: Row) => void;
  /** The tooltip of every row. */
  rowHint?: string;
  /** A light background for rows that stand out. */
  tint?: (row: Row) => Tone | undefined;
}

interface TableBodyProps<Row> extends RowOptions<Row> {
  columns: readonly FittedColumn<Row>[];
  rows: readonly Row[];
  /** Those of the rows that the last load no longer had. */
  gone: ReadonlySet<Row>;
  shifts: number;
  active?: RowKey;
  /**
   * Its `keys` decide which rows get a detail line, `render` fills that line, and `toggle` answers
   * a click where no `onRow` is given.
   */
  expansion?: Expansion<Row>;
  isMovable: boolean;
  /**
   * Serves both as the height given to `useVisibleRows` and as the CSS height of a row, which a
   * table row treats as a minimum and outgrows when its content needs more.
   */
  height: number;
}

/** An expanded row takes two lines, so that the virtualiser measures each `tr` on its own. */
interface Line<Row> {
  row: Row;
  isDetail: boolean;
}

export function TableBody<Row>(props: TableBodyProps<Row>) {
  const { columns, rows, rowKey, onRowDoubleClick, tint, active, expansion, isMovable, height } = props;
  const openKeys = expansion?.keys;
  // With rows A and B and A expanded, the lines are A, A's details, B, so B has index 2 here
  // although it is the second row.
  const lines = useMemo(() => {
    const result: Line<Row>[] = [];
    for (const row of rows) {
      result.push({ row, isDetail: false });
      if (openKeys?.has(rowKey(row))) result.push({ row, isDetail: true });
    }
    return result;
  }, [rows, rowKey, openKeys]);
  const keyOf = useCallback(
    (index: number) => {
      const { row, isDetail } = lines[index] as Line<Row>;
      // The suffix keeps the two lines of an expanded row apart: row 7 has the keys 7 and
      // "7(detail)".
      return isDetail ? `${rowKey(row)}(detail)` : rowKey(row);
    },
    [lines, rowKey],
  );
  const view = useVisibleRows<HTMLTableSectionElement>(lines.length, keyOf, height, { shifts: props.shifts });
  const { measure, scrollToRow } = view;

  // Both lines of an expanded row match the key, but `findIndex` stops at the first, which is the
  // row itself and not its details.
  const activeIndex = active === undefined ? -1 : lines.findIndex(({ row }) => rowKey(row) === active);
  // Starts with the current value, so mounting does not scroll.
  const lastActive = useRef(active);
  useEffect(() => {
    // Without the first check, the table would jump back to the active row whenever sorting,
    // searching or expanding changes its index. A new active row that is not in the list causes no
    // scroll, not even if it turns up later, because the ref is updated regardless.
    if (active !== lastActive.current && activeIndex >= 0) scrollToRow(activeIndex);
    lastActive.current = active;
  }, [active, activeIndex, scrollToRow]);

  // One listener for all rows, so a new handler re-renders none of them.
  const delegate = (handler?: (row: Row) => void) => (event: MouseEvent | KeyboardEvent) => {
    if (!handler || isFromControl(event)) return;
    // `currentTarget` is the `tbody`, so its children are the table rows, spacers included.
    const element = [...event.currentTarget.children].find((child) => child.contains(event.target as Node));
    // A spacer has no index and a target outside the rows has no element: both give
    // `Number(undefined)`, which is NaN, and so no line.
    const line = lines[Number((element as HTMLElement | undefined)?.dataset.rowIndex)];
    if (line && !line.isDetail) handler(line.row);
  };
  // Stays undefined when there is neither a handler nor an expansion. The rows then get no tab
  // stop and no pointer cursor.
  const onRow = props.onRow ?? (expansion && ((row: Row) => expansion.toggle(rowKey(row))));
  const onKeyDown = (event: KeyboardEvent) => {
    // Enter counts when the row itself has the focus. On a button inside the row the target is
    // that button, which handles the key itself.
    if (event.key === "Enter" && event.target instanceof HTMLTableRowElement) delegate(onRow)(event);
  };

  // The two are different component types, so a change of `isMovable` mounts the rows anew.
  const RowView = isMovable ? MovableRow : PlainRow;
  return (
    <tbody
      ref={view.list}
      title={props.rowHint}
      onClick={delegate(onRow)}
      onDoubleClick={delegate(onRowDoubleClick)}
      onKeyDown={onKeyDown}
    >
      {view.rows.map(({ index, gap }) => {
        const { row, isDetail } = lines[index] as Line<Row>;
        return (
          <Fragment key={keyOf(index)}>
            {gap > 0 && <tr style={{ height: gap }} />}
            {isDetail ? (
              <tr ref={measure} data-row-index={index}>
                <td colSpan={columns.length} className="max-w-0 border-line border-b bg-page p-0!">
                  <div className="sticky left-0 w-[100cqw] px-5 py-3">{expansion?.render(row)}</div>
                </td>
              </tr>
            ) : (
              <RowView
                columns={columns as readonly FittedColumn<unknown>[]}
                row={row}
                id={keyOf(index)}
                index={index}
                height={height}
                measure={measure}
                tint={tint?.(row)}
                isActive={activeIndex === index}
                isClickable={onRow !== undefined}
                isGone={props.gone.has(row)}
              />
            )}
          </Fragment>
        );
      })}
      {view.rest > 0 && <tr style={{ height: view.rest }} />}
    </tbody>
  );
}

interface RowProps {
  columns: readonly FittedColumn<unknown>[];
  row: unknown;
  id: RowKey;
  index: number;
  height: number;
  measure?: (element: HTMLElement | null) => void;
  tint?: Tone;
  isActive: boolean;
  isClickable: boolean;
  isGone: boolean;
}

const PLAIN = "bg-card hover:bg-[color-mix(in_srgb,var(--text)_4%,var(--card))]";
const ACTIVE =
  "bg-[color-mix(in_srgb,var(--primary)_10%,var(--card))] [&>td:first-child]:shadow-[inset_3px_0_var(--primary)]";

/** Painted by the cells: an outline would be hidden by the pinned cell and the neighbouring rows. */
const FOCUS_RING =
  "outline-none focus-visible:*:shadow-[inset_0_2px_var(--brand-ink),inset_0_-2px_var(--brand-ink)]!";

interface PlainRowProps extends RowProps {
  style?: CSSProperties;
  dragRef?: (element: HTMLElement | null) => void;
}

/**
 * The memo holds because the parent passes values, such as the tint already worked out for this
 * row, and not the functions behind them. An active row's look replaces its tint, and a tint
 * replaces the plain look with its hover.
 */
const PlainRow = memo(function PlainRow(props: PlainRowProps) {
  const { columns, row, index, height, measure, dragRef, tint, isActive, isClickable, isGone, style } = props;
  // React detaches and attaches a ref again when its function changes, so one made on each render
  // would call `measure` every time.
  const ref = useCallback(
    (element: HTMLElement | null) => {
      measure?.(element);
      dragRef?.(element);
    },
    [measure, dragRef],
  );
  return (
    <tr
      ref={ref}
      data-row-index={index}
      aria-rowindex={index + 2}
      aria-current={isActive || undefined}
      inert={isGone}
      tabIndex={isClickable ? 0 : undefined}
      style={{ height, ...style }}
      // A positioned row is painted on its own, so a tick or a scroll does not repaint the whole table.
      className={cx(
        "relative scroll-mt-9",
        isActive ? ACTIVE : tint ? ROW_TINT[tint] : PLAIN,
        isClickable && "cursor-pointer",
        isGone && GONE,
        FOCUS_RING,
      )}
    >
      <Cells columns={columns} row={row} />
    </tr>
  );
});

/** Memoised apart from the row, whose index changes with every search and sort. */
const Cells = memo(function Cells({ columns, row }: Pick<RowProps, "columns" | "row">) {
  // A joined column stacks its parts in one cell, each in its own `div` with its own class, and
  // the parts after the first also get the style of a further line.
  return columns.map((column) => (
    <td key={column.key} className={cx(cellClass(column), "border-b")}>
      {column.joined
        ? partsOf(column).map((part, line) => (
            <div key={part.key} data-part="" className={cx(partClass(part), line > 0 && FURTHER_LINE)}>
              {renderCell(part, row)}
            </div>
          ))
        : renderCell(column, row)}
    </td>
  ));
});

const MovableRow = memo(function MovableRow(props: RowProps) {
  return (
    <Movable id={props.id}>{(ref, style) => <PlainRow {...props} dragRef={ref} style={style} />}</Movable>
  );
});
