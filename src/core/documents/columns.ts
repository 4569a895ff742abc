import { type Column, type Value, valueText } from "../table/columns";

/** Red, green and blue, each up to 255. */
export type Rgb = readonly [number, number, number];

/** A column of a document: one of the list on the screen as it is, or with what only paper and sheets have. */
export interface DocumentColumn<Row>
  extends Pick<Column<Row>, "title" | "align" | "value" | "format" | "exported"> {
  /** Its width on paper in millimetres; columns without one share the rest. */
  paperWidth?: number;
  /** Its width in a workbook, in characters. */
  sheetWidth?: number;
  bold?: boolean;
  /** The colour of its text on paper, where a row's differs from the others. */
  color?: (row: Row) => Rgb | undefined;
}

export const documentColumns = <Row>(columns: readonly DocumentColumn<Row>[]) =>
  columns.filter(({ exported, value }) => exported !== false && (exported ?? value));

export const documentValue = <Row>({ exported, value }: DocumentColumn<Row>, row: Row): Value =>
  (exported || value)?.(row);

export const documentText = <Row>(column: DocumentColumn<Row>, row: Row): string =>
  valueText(column, documentValue(column, row));
