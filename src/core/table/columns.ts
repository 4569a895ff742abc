import type { ReactNode } from "react";
import { text } from "../read";

export type Value = string | number | null | undefined;

/** One column of a list. The table, the column chooser, the order of the rows and every document read this record. */
export interface Column<Row> {
  key: string;
  title: string;
  /** Its name in the column chooser, where the title alone would not do. */
  label?: string;
  /** Least width in pixels at the normal text size; a wider table shares the rest out in proportion. */
  width?: number;
  align?: "left" | "center" | "right";
  /** Stays at the left while the others scroll: for the first column. */
  pinned?: boolean;
  /** A view in the title's place, such as a tick for all rows. */
  head?: ReactNode;
  /** What the column says of a row: shown, ordered by and exported, unless the members below say otherwise. */
  value?: (row: Row) => Value;
  /** Turns the value into the text that is shown, and printed in documents. */
  format?: (value: Value) => string;
  /** A view in place of the text, such as a live price or a button. */
  cell?: (row: Row) => ReactNode;
  /** What the rows are ordered by; false makes the column unsortable. */
  sortBy?: ((row: Row) => Value) | false;
  /** What a workbook gets; false keeps the column out of documents. */
  exported?: ((row: Row) => Value) | false;
  /** Stands under the column, over all rows. A table with any total has a totals row. */
  total?: (rows: readonly Row[]) => ReactNode;
}

export type RowKey = string | number;

/** A value as its column writes it; "--" where there is none. */
export function valueText({ format }: Pick<Column<never>, "format">, value: Value): string {
  if (value === undefined || value === null || value === "") return "--";
  return format ? format(value) : text(value);
}

export interface Sort {
  key: string;
  direction: "asc" | "desc";
}

const collator = new Intl.Collator("en");

/** Figures may come as text and still order as figures. */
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

const sortValue = <Row>({ sortBy, value }: Column<Row>) => (sortBy === false ? undefined : (sortBy ?? value));

export const isSortable = <Row>(column: Column<Row>): boolean => sortValue(column) !== undefined;

/** The rows in order. Figures stand before texts; rows without a value come last in either direction. */
export function sortRows<Row>(
  rows: readonly Row[],
  columns: readonly Column<Row>[],
  sort: Sort | undefined,
): readonly Row[] {
  const column = columns.find(({ key }) => key === sort?.key);
  const read = column && sortValue(column);
  if (!read) return rows;
  const sign = sort?.direction === "desc" ? -1 : 1;
  const filled: { row: Row; value: Value }[] = [];
  const empty: Row[] = [];
  for (const row of rows) {
    const value = comparable(read(row));
    if (value === undefined || value === null) empty.push(row);
    else filled.push({ row, value });
  }
  filled.sort((a, b) => sign * compare(a.value, b.value));
  return [...filled.map(({ row }) => row), ...empty];
}

/** Moves one item to where another stands; a list that is shown filtered is moved whole. */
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
