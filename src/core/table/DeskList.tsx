import type { ReactNode } from "react";
import type { Load } from "../api/useLoad";
import { FigureStrip } from "../ui/display/FigureStrip";
import { type Figure, notKnown } from "../ui/display/figures";

import { StaleNotice } from "../ui/states/StaleNotice";
import { DataTable, type DataTableProps } from "./DataTable";

interface DeskListProps<Row> extends Omit<DataTableProps<Row>, "load" | "className"> {
  load: Load<unknown>;
  figures: readonly Figure[];
  /** Search, dates and buttons over the table. */
  toolbar?: ReactNode;
  /** Title of the notice shown when a reload failed. */
  staleTitle?: string;
}

/** A screen that is a list, on wide windows: its figures, its toolbar, and the table that fills the rest. */
export function DeskList<Row>({ figures, toolbar, staleTitle, ...table }: DeskListProps<Row>) {
  return (
    <div className="flex h-full min-h-0 flex-col">
      <h1 className="sr-only">{table.label}</h1>
      <FigureStrip figures={table.load.data === undefined ? notKnown(figures) : figures} />
      {toolbar}
      {table.rows.length > 0 && <StaleNotice title={staleTitle} load={table.load} />}
      {/* The extra padding keeps the first column clear of the drawer handle. */}
      <DataTable {...table} className="flex-1 [&_:is(td,th):first-child]:pl-5" />
    </div>
  );
}
