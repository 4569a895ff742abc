import { useMemo } from "react";
import { filterByLevels, type LevelFilter } from "@/core/accounts/filter/model";
import type { Load } from "@/core/api/useLoad";
import type { UserRole } from "@/core/roles";
import { useSession } from "@/core/session/session";
import { type Column, columnsForRole, type Sort } from "@/core/table/columns";
import { type List, useList } from "@/core/table/useList";
import type { SearchFields } from "@/core/table/useSearch";
import type { Deal } from "@/portfolio";
import { withoutActions } from "../RowAction";

/**
 * What was loaded for other accounts or dates never shows under the chosen ones, even when those fail to load. Only the
 * filter menus go on with it, which keeps them in place.
 */
export const withoutFormer = <L extends Load<unknown>>(load: L): L =>
  load.isOther ? { ...load, data: undefined, loaded: undefined, other: undefined } : load;

interface StaffListOptions<Row> extends Pick<LevelFilter, "choices"> {
  columns: readonly Column<Row>[];
  role: UserRole | undefined;
  search: SearchFields<Row>;
  sort?: Sort;
}

export interface StaffList<Row> extends List<Row> {
  /** The rows of the chosen levels, before the search. */
  unsearched: readonly Row[];
}

/** Narrows the loaded rows by level and search and sorts them, with the columns that the role and the login get. */
export function useStaffList<Row extends Deal>(
  rows: readonly Row[],
  { columns, role, choices, ...options }: StaffListOptions<Row>,
): StaffList<Row> {
  const isViewOnly = useSession(({ viewOnly }) => viewOnly);
  const offered = useMemo(
    () => columnsForRole(isViewOnly ? withoutActions(columns) : columns, role),
    [columns, role, isViewOnly],
  );
  const unsearched = useMemo(() => filterByLevels(rows, choices), [rows, choices]);
  return { ...useList(unsearched, offered, options), unsearched };
}
