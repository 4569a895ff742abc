import type { Rgb } from "../colours";

/** Plain data that describes a PDF, so it can be posted to the worker. Lengths are millimetres, text sizes points. */

export type Align = "left" | "center" | "right";

export interface Font {
  size: number;
  bold?: boolean;
  italic?: boolean;
}

export interface TextStyle extends Font {
  color?: Rgb;
  /** Which point of the text `x` refers to. */
  align?: Align;
  letterSpacing?: number;
  /** A longer text is set smaller, so that it stays whole and on one line. */
  maxWidth?: number;
  /** A text that would become much smaller is broken between two words instead. */
  maxLines?: 2;
}

/** A line of text, or its parts where they differ in colour. */
export type PdfText = string | readonly { text: string; color?: Rgb }[];

export interface BoxStyle {
  fill?: Rgb;
  border?: Rgb;
  borderWidth?: number;
  radius?: number;
}

export interface LineStyle {
  color: Rgb;
  width?: number;
  /** The length of its dashes. */
  dash?: number;
}

interface StyledCell extends Partial<Font> {
  text: string;
  /** How many columns it covers. */
  span?: number;
  color?: Rgb;
  fill?: Rgb;
  align?: Align;
}

export type PdfCell = string | StyledCell;
export type PdfRow = readonly PdfCell[];

export type Padding = number | { top: number; right: number; bottom: number; left: number };

export interface TableStyle {
  /** Left and right. */
  margin?: number;
  /** Where it continues on further pages. */
  topMargin?: number;
  size?: number;
  padding?: Padding;
  color?: Rgb;
  /** Headings are aligned like their columns unless `align` is given. */
  head?: { fill?: Rgb; color?: Rgb; size?: number; padding?: Padding; align?: Align; lines?: Rgb };
  /** The fill of every second row; false for none. */
  stripe?: Rgb | false;
  /** The colour of the cell borders; none without it. */
  lines?: Rgb;
  lineWidth?: number;
  /** The colour of a border around the whole table. */
  frame?: Rgb;
  /** Horizontal rules in place of borders: above and below the head, and under each row. */
  rules?: Record<"head" | "row", { color: Rgb; width: number }>;
}

export interface TableCommand extends TableStyle {
  top: number;
  columns: readonly { title: string; width?: number; align?: Align; bold?: boolean }[];
  foot?: PdfRow;
}

type Area = [x: number, y: number, width: number, height: number];

export type PdfCommand =
  | { kind: "start"; landscape: boolean }
  | { kind: "text"; text: PdfText; x: number; y: number; style: TextStyle }
  | { kind: "box"; area: Area; style: BoxStyle }
  | { kind: "line"; points: [x1: number, y1: number, x2: number, y2: number]; style: LineStyle }
  | { kind: "picture"; picture: Blob; area: Area }
  | { kind: "addPage" }
  | { kind: "setPage"; page: number }
  /** Body rows for the next "table". */
  | { kind: "rows"; rows: readonly PdfRow[] }
  | { kind: "table"; table: TableCommand }
  | { kind: "finish" };

export interface PdfProgress {
  pageCount: number;
  /** Where the last table ended on its last page. */
  tableEnd: number;
  /** Set after "finish". */
  file?: Blob;
}
