/*
 * Lists a segment's symbols in the shared quote columns plus a time column, and leaves drawing and
 * the empty state to DataTable.
 */
import type { ReactNode } from "react";
import type { Instrument } from "@/core/symbols/instruments";
import type { Column } from "@/core/table/columns";
import { DataTable } from "@/core/table/DataTable";
import {
  FIRST_COLUMN_CLEAR,
  PriceBox,
  QUOTE_TABLE,
  QuoteMoment,
  quoteColumns,
} from "../quotes/quote-columns";

/**
 * Built once at module level, so each render passes DataTable the same array.
 */
const COLUMNS: readonly Column<Instrument>[] = [
  ...quoteColumns("Spot Price", PriceBox),
  {
    key: "Time",
    title: "Time",
    width: 80,
    align: "right",
    cell: (symbol) => <QuoteMoment symbol={symbol} />,
  },
];

/**
 * Falls back to the code only when the id is null or undefined; an id of 0 is kept.
 */
const keyOf = ({ symbolId, code }: Instrument) => symbolId ?? code;

interface QuoteTableProps {
  /** What is listed, for screen readers. */
  label: string;
  symbols: readonly Instrument[];
  empty: ReactNode;
}

/** A read-only quote table of one segment. */
export const QuoteTable = ({ label, symbols, empty }: QuoteTableProps) => (
  <DataTable
    label={label}
    columns={COLUMNS}
    rows={symbols}
    rowKey={keyOf}
    rowHeight={42}
    fixedWidths
    empty={empty}
    className={`${QUOTE_TABLE} ${FIRST_COLUMN_CLEAR} [&_tbody]:uppercase`}
  />
);
