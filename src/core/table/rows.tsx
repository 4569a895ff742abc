import {
  type CSSProperties,
  Fragment,
  type KeyboardEvent,
  type MouseEvent,
  memo,
  useCallback,
  useEffect,
  useRef,
} from "react";
import { cx } from "../ui/cx";
import { type Column, type RowKey, valueText } from "./columns";
import { Movable } from "./reorder";
import { useVisibleRows } from "./useVisibleRows";

const ALIGN = { left: "text-left", center: "text-center", right: "text-right" };

/**
 * Texts end in dots where they find no room; a figure would then read as another one, and each cut costs at every
 * drawing. A pinned cell takes its row's ground, to cover what scrolls beneath it.
 */
export const cellLook = ({ align = "left", pinned }: Pick<Column<unknown>, "align" | "pinned">) =>
  cx(
    "whitespace-nowrap border-line px-3",
    align === "left" && "truncate",
    ALIGN[align],
    pinned && "sticky left-0 z-[1] bg-inherit",
  );

interface BodyProps<Row> {
  columns: readonly Column<Row>[];
  rows: readonly Row[];
  rowKey: (row: Row) => RowKey;
  onRow?: (row: Row) => void;
  active?: RowKey;
  isMovable: boolean;
  height: number;
}

export function Body<Row>({ columns, rows, rowKey, onRow, active, isMovable, height }: BodyProps<Row>) {
  const keyOf = (index: number) => rowKey(rows[index] as Row);
  const {
    list,
    rows: visible,
    rest,
    measure,
    show,
  } = useVisibleRows<HTMLTableSectionElement>(rows.length, keyOf, height);

  const place = active === undefined ? -1 : rows.findIndex((row) => rowKey(row) === active);
  const lastShown = useRef(active);
  useEffect(() => {
    if (active !== lastShown.current && place >= 0) show(place);
    lastShown.current = active;
  }, [active, place, show]);

  // One listener for all rows: a new `onRow` then draws none of them again.
  const open = ({ target }: MouseEvent | KeyboardEvent) => {
    if (!(target instanceof Element) || target.closest("button, a, input, select, label")) return;
    const index = target.closest<HTMLElement>("tr[data-row-index]")?.dataset.rowIndex;
    if (index !== undefined) onRow?.(rows[Number(index)] as Row);
  };
  const openByKey = (event: KeyboardEvent) => {
    if (event.key === "Enter" && event.target instanceof HTMLTableRowElement) open(event);
  };

  const RowView = isMovable ? MovableRow : PlainRow;
  return (
    <tbody ref={list} onClick={onRow && open} onKeyDown={onRow && openByKey}>
      {visible.map(({ index, gap }) => (
        <Fragment key={keyOf(index)}>
          {gap > 0 && <tr style={{ height: gap }} />}
          <RowView
            columns={columns as readonly Column<unknown>[]}
            row={rows[index]}
            id={keyOf(index)}
            index={index}
            height={height}
            measure={measure}
            isActive={place === index}
            isOpenable={onRow !== undefined}
          />
        </Fragment>
      ))}
      {rest > 0 && <tr style={{ height: rest }} />}
    </tbody>
  );
}

interface RowProps {
  columns: readonly Column<unknown>[];
  row: unknown;
  id: RowKey;
  index: number;
  height: number;
  measure?: (element: HTMLElement | null) => void;
  isActive: boolean;
  isOpenable: boolean;
}

const GROUND = "bg-card hover:bg-[color-mix(in_srgb,var(--text)_4%,var(--card))]";
const MARKED =
  "bg-[color-mix(in_srgb,var(--primary)_10%,var(--card))] [&>td:first-child]:shadow-[inset_3px_0_var(--primary)]";

/** Drawn by the cells: an outline would go under the pinned one and the neighbouring rows. */
const RING =
  "outline-none focus-visible:*:shadow-[inset_0_2px_var(--brand-ink),inset_0_-2px_var(--brand-ink)]!";

interface PlainRowProps extends RowProps {
  style?: CSSProperties;
  /** Hears of the row's element besides `measure`. */
  hold?: (element: HTMLElement | null) => void;
}

const PlainRow = memo(function PlainRow(props: PlainRowProps) {
  const { columns, row, index, height, measure, hold, isActive, isOpenable, style } = props;
  const take = useCallback(
    (element: HTMLElement | null) => {
      measure?.(element);
      hold?.(element);
    },
    [measure, hold],
  );
  return (
    <tr
      ref={take}
      data-row-index={index}
      aria-rowindex={index + 2}
      aria-current={isActive || undefined}
      tabIndex={isOpenable ? 0 : undefined}
      style={{ height, ...style }}
      // Positioned, a row is painted on its own: a tick or a scroll does not paint the whole table again.
      className={cx(
        "relative scroll-mt-9",
        isActive ? MARKED : GROUND,
        isOpenable && cx("cursor-pointer", RING),
      )}
    >
      {columns.map((column) => (
        <td key={column.key} className={cx(cellLook(column), "border-b")}>
          {column.cell ? column.cell(row) : valueText(column, column.value?.(row))}
        </td>
      ))}
    </tr>
  );
});

const MovableRow = memo(function MovableRow(props: RowProps) {
  return (
    <Movable id={props.id}>{(hold, style) => <PlainRow {...props} hold={hold} style={style} />}</Movable>
  );
});
