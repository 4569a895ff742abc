import { type AmountFormat, formatAmount, roundTo } from "../format/numbers";
import { type Column, type Value, valueText } from "../table/columns";
import { GAIN, LOSS, type Rgb } from "./colours";

/** A column of a document. The list on screen has its own, `Column`. */
export interface DocumentColumn<Row>
  extends Pick<Column<Row>, "title" | "align" | "value" | "format" | "total"> {
  /** Replaces `value` in documents; false leaves the column out. */
  exported?: ((row: Row, index: number) => Value) | false;
  /** Limits the column to one kind of file. */
  only?: "pdf" | "sheet";
  /** Width in a workbook, in characters. */
  sheetWidth?: number;
  /** The PDF's heading, where it differs from the workbook's. */
  paperTitle?: string;
  /** The PDF's cell text, where it differs from the formatted value. */
  paperText?: (row: Row) => string;
  /** Width in a PDF, in millimetres. Columns without one share the rest. */
  paperWidth?: number;
  bold?: boolean;
  color?: (row: Row) => Rgb | undefined;
}

export const documentColumns = <Row>(columns: readonly DocumentColumn<Row>[], kind: "pdf" | "sheet") =>
  columns.filter(
    ({ exported, value, paperText, only = kind }) =>
      only === kind && exported !== false && (exported ?? value ?? (kind === "pdf" && paperText)),
  );

export const documentValue = <Row>(
  { exported, value }: DocumentColumn<Row>,
  row: Row,
  index: number,
): Value => (exported ? exported(row, index) : value?.(row));

export const documentText = <Row>(column: DocumentColumn<Row>, row: Row, index = 0): string =>
  column.paperText?.(row) ?? valueText(column, documentValue(column, row, index));

/** One cell per column with `label` in the first. Totals that are React elements cannot be exported and stay empty. */
export function totalsRow<Row>(
  columns: readonly DocumentColumn<Row>[],
  rows: readonly Row[],
  label: string,
): Value[] {
  return columns.map(({ total }, index) => {
    const value = index === 0 ? label : total?.(rows);
    return typeof value === "string" || typeof value === "number" ? value : undefined;
  });
}

export const signColor = (amount: number): Rgb => (roundTo(amount) < 0 ? LOSS : GAIN);

/** The row number from 1. */
export const serialColumn = <Row>(overrides?: Partial<DocumentColumn<Row>>): DocumentColumn<Row> => ({
  title: "Sr. No.",
  paperTitle: "#",
  align: "center",
  sheetWidth: 8,
  exported: (_, index) => index + 1,
  ...overrides,
});

interface AmountOptions<Row> extends Partial<DocumentColumn<Row>> {
  /** Green from 0 upwards and red below, in a PDF. */
  signed?: boolean;
  /** Adds its sum to the totals row. */
  summed?: boolean;
  /** How the amounts are written; by default as in most statements, with two decimals and no grouping. */
  rule?: AmountFormat;
}

/** A document's column of amounts, as right-aligned text. Lists have their own, in `table/amount-column.tsx`. */
export function amountColumn<Row>(
  title: string,
  amountOf: (row: Row) => number,
  { signed, summed, rule = { grouping: "none" }, ...overrides }: AmountOptions<Row> = {},
): DocumentColumn<Row> {
  return {
    title,
    align: "right",
    exported: (row) => formatAmount(amountOf(row), rule),
    color: signed ? (row) => signColor(amountOf(row)) : undefined,
    total: summed
      ? (rows) =>
          formatAmount(
            rows.reduce((sum, row) => sum + amountOf(row), 0),
            rule,
          )
      : undefined,
    ...overrides,
  };
}
