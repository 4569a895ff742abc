import { useMemo } from "react";
import { type ColumnChoice, useColumnChoice } from "@/core/table/ColumnChooser";
import type { Column } from "@/core/table/columns";

/** The stored choice covers all columns, since every role on a device shares it; shown are those `offered` as well. */
export function useStoredColumns<Row>(
  storageKey: string,
  all: readonly Column<Row>[],
  offered: readonly Column<Row>[],
  defaults?: Record<string, boolean>,
): ColumnChoice<Row> {
  const choice = useColumnChoice(storageKey, all, defaults);
  const columns = useMemo(
    () => offered.filter((column) => choice.columns.includes(column)),
    [offered, choice.columns],
  );
  return { ...choice, columns };
}
