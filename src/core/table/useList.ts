import { useMemo } from "react";
import { useSession } from "../session/session";
import { type Column, columnsForRole, type Sort } from "./columns";
import { type Search, type SearchFields, useSearch } from "./useSearch";
import { type Sorting, useSorting } from "./useSorting";

/** `rows` are searched and sorted: what the table, the cards and the documents show. */
export interface List<Row, C extends Column<Row> = Column<Row>> extends Sorting<Row>, Search<Row> {
  /** The columns that the viewer's role sees. */
  columns: readonly C[];
}

interface ListOptions<Row> {
  search?: SearchFields<Row>;
  /** The initial order; by default the rows stay as given. */
  sort?: Sort;
}

/** The search, sort and column state of a list. It lives in the screen, so it survives a switch to cards. */
export function useList<Row, C extends Column<Row>>(
  rows: readonly Row[],
  allColumns: readonly C[],
  { search, sort }: ListOptions<Row> = {},
): List<Row, C> {
  const role = useSession((session) => session.role);
  const columns = useMemo(() => columnsForRole(allColumns, role), [allColumns, role]);
  // Sorted first, so a keystroke only filters.
  const sorting = useSorting<Row>(rows, columns, sort);
  return { ...sorting, ...useSearch(sorting.rows, search), columns };
}
