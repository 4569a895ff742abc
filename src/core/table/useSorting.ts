import { useCallback, useMemo, useState } from "react";
import { type Column, type Sort, sortRows } from "./columns";

export interface Sorting<Row> {
  /** The rows in their order: what a table, its cards and its documents show. */
  rows: readonly Row[];
  sort: Sort | undefined;
  /** Orders by a column, ascending; by the same column again, the other way round. */
  sortBy: (key: string) => void;
}

/**
 * Keeps the order of a list. A column of live figures orders by what they are at that moment: rows never move by
 * themselves under the pointer.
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
