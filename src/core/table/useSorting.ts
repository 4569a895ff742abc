import { useCallback, useMemo, useState } from "react";
import { type Column, type Sort, sortRows } from "./columns";

export interface Sorting<Row> {
  /** The rows in their order: what a table, its cards and its documents show. */
  rows: readonly Row[];
  sort: Sort | undefined;
  /** Sorts by a column, ascending; the same column again reverses the direction. */
  sortBy: (key: string) => void;
}

/**
 * The sort state of a list. A column of live figures sorts by their values at the time of the click, so rows never
 * jump under the pointer.
 */
export function useSorting<Row>(
  rows: readonly Row[],
  columns: readonly Column<Row>[],
  first?: Sort,
): Sorting<Row> {
  const [sort, setSort] = useState(first);
  const sortBy = useCallback(
    (key: string) =>
      setSort((now) => ({ key, direction: now?.key === key && now.direction === "asc" ? "desc" : "asc" })),
    [],
  );
  return { rows: useMemo(() => sortRows(rows, columns, sort), [rows, columns, sort]), sort, sortBy };
}
