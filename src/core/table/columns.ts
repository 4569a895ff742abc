import type { ReactNode } from "react";
import { formatMoney } from "../format/numbers";
import { num, text } from "../read";
import { isOneOf } from "../roles";

export type Value = string | number | null | undefined;

/** One column of a list. The table, its cards, the column chooser and sorting read this record. */
export interface Column<Row> {
  key: string;
  title: string;
  /** Its name in the column chooser, if it differs from the title. */
  label?: string;
  /** The tooltip of its header cell. */
  hint?: string;
  /** The roles that see the column; all by default. */
  roles?: readonly number[];
  /** Minimum width in pixels at the normal text size. Spare room is shared in proportion. */
  width?: number;
  /** Per cent of the table's width, where there is room for it. */
  share?: number;
  align?: "left" | "center" | "right";
  /**
   * For names and free text: ends in an ellipsis where the table has no room for more than `width`. With a `value`, the
   * column is only as wide as its longest text. Any other column grows to fit, so dates and figures are never cut.
   */
  truncate?: boolean;
  /**
   * For a column that matters less: when the table has no room for all, it moves into the cell before it, as a further
   * line. The lowest number goes first.
   */
  joins?: number;
  /** Stays at the left while the table scrolls sideways: for the first column. */
  pinned?: boolean;
  /** The last column, with the row's buttons: stays at the right while the table scrolls sideways. */
  actions?: boolean;
  /** Rendered in place of the title, such as a "select all" checkbox. */
  head?: ReactNode;
  /** The value that is shown and sorted, unless the members below override it. */
  value?: (row: Row) => Value;
  /** Turns the value into text. */
  format?: (value: Value) => string;
  /** Rendered in place of the text, such as a live price or a button. */
  cell?: (row: Row) => ReactNode;
  /** The sort key (a timestamp for dates, 0 or 1 for flags); false makes the column unsortable. */
  sortBy?: ((row: Row) => Value) | false;
  /** Columns that show parts of one value share a sort key: they sort alike and all carry the arrow. */
  sortKey?: string;
  /** "text" compares lower-cased text by character code, digits included. By default numeric text sorts as numbers. */
  sortAs?: "text";
  /** The column's cell in the totals row. A table has that row if any column has a total. */
  total?: (rows: readonly Row[]) => ReactNode;
}

/** A column in a record, where its name is its key. */
export type KeylessColumn<Row> = Omit<Column<Row>, "key">;

/** The columns of a record, in its order. */
export const keyedColumns = <C extends object>(
  columns: Readonly<Record<string, C>>,
): (C & { key: string })[] => Object.entries(columns).map(([key, column]) => ({ ...column, key }));

export type RowKey = string | number;

/** A value in its column's format; "--" where there is none. */
export function valueText({ format }: Pick<Column<never>, "format">, value: Value): string {
  if (value === undefined || value === null || value === "") return "--";
  return format ? format(value) : text(value);
}

/** The `format` of a money column. */
export const asMoney = (value: Value): string => formatMoney(num(value));

export const renderCell = <Row>(column: Column<Row>, row: Row): ReactNode =>
  column.cell ? column.cell(row) : valueText(column, column.value?.(row));

export const columnsForRole = <C extends Pick<Column<never>, "roles">>(
  columns: readonly C[],
  role: number | undefined,
): C[] => columns.filter(({ roles }) => !roles || isOneOf(role, roles));

export interface Sort {
  key: string;
  direction: "asc" | "desc";
}

const collator = new Intl.Collator("en");

/** Numbers may arrive as text and still sort as numbers. */
function comparable(value: Value): Value {
  if (typeof value === "string" && value.trim() !== "" && Number.isFinite(Number(value)))
    return Number(value);
  return typeof value === "number" && Number.isNaN(value) ? undefined : value;
}

function compare(a: Value, b: Value): number {
  if (typeof a === "number" && typeof b === "number") return a - b;
  if (typeof a === "string" && typeof b === "string") return collator.compare(a, b);
  return typeof a === "number" ? -1 : 1;
}

const lowerCased = (value: Value): Value =>
  value === undefined || value === null ? undefined : String(value).toLowerCase();

const compareByCode = (a: Value, b: Value): number => (a === b ? 0 : String(a) < String(b) ? -1 : 1);

const sortValue = <Row>({ sortBy, value }: Column<Row>) => (sortBy === false ? undefined : (sortBy ?? value));

export const isSortable = <Row>(column: Column<Row>): boolean => sortValue(column) !== undefined;

/** A stable sort. Numbers come before texts; rows without a value come last in either direction. */
export function sortRows<Row>(
  rows: readonly Row[],
  columns: readonly Column<Row>[],
  sort: Sort | undefined,
): readonly Row[] {
  const column = sort && columns.find(({ key, sortKey }) => key === sort.key || sortKey === sort.key);
  const read = column && sortValue(column);
  if (!read) return rows;
  const sign = sort.direction === "desc" ? -1 : 1;
  const [prepare, order] = column.sortAs === "text" ? [lowerCased, compareByCode] : [comparable, compare];
  const filled: { row: Row; value: Value }[] = [];
  const empty: Row[] = [];
  for (const row of rows) {
    const value = prepare(read(row));
    if (value === undefined || value === null) empty.push(row);
    else filled.push({ row, value });
  }
  filled.sort((a, b) => sign * order(a.value, b.value));
  return [...filled.map(({ row }) => row), ...empty];
}

/** Moves one item to another's position. Pass the full list, also when a filter hides part of it. */
export function moveItem<Item>(
  items: readonly Item[],
  keyOf: (item: Item) => RowKey,
  moved: RowKey,
  target: RowKey,
): Item[] {
  const from = items.findIndex((item) => keyOf(item) === moved);
  const to = items.findIndex((item) => keyOf(item) === target);
  const result = [...items];
  if (from >= 0 && to >= 0) result.splice(to, 0, ...result.splice(from, 1));
  return result;
}
