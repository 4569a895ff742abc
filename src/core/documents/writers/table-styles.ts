/*
 * Turns the options of a table command into finished cell styles, one per column for each section.
 * `sectionStyles` layers table-wide options, section options and column options by spreading, so
 * the later key wins. `styleOf` then lays a single cell's own settings over the style of its
 * column.
 */
import { DARK, INK, PALE, type Rgb, STRIPE, WHITE } from "../colours";
import type { Align, Font, Padding, PdfCell, TableCommand } from "./pdf-commands";

export interface Line {
  color: Rgb;
  width: number;
}

export interface CellStyle extends Font {
  color: Rgb;
  fill?: Rgb;
  align: Align;
  padding: Exclude<Padding, number>;
  border?: Line;
  topRule?: Line;
  bottomRule?: Line;
}

const allSides = (padding: Padding) =>
  typeof padding === "number" ? { top: padding, right: padding, bottom: padding, left: padding } : padding;

/**
 * Without a colour this gives undefined, and spreading that adds no key, so a border set earlier
 * stays in place.
 */
const borderOf = (color: Rgb | undefined, width = 0.1) => color && { border: { color, width } };

/** The styles of each section by column. The first, third ... row of the body is striped. */
export function sectionStyles({ columns, head = {}, rules, stripe = STRIPE, ...table }: TableCommand) {
  const { size = 8, padding = 2, color = INK, lines, lineWidth } = table;
  const plain = { size, color, padding: allSides(padding), ...borderOf(lines, lineWidth) };
  const headStyle = {
    ...plain,
    size: head.size ?? size,
    bold: true,
    color: head.color ?? WHITE,
    fill: head.fill ?? DARK,
    padding: allSides(head.padding ?? padding),
    ...borderOf(head.lines),
    ...(rules && { border: undefined, topRule: rules.head, bottomRule: rules.head }),
  };
  // `border` is set to undefined on purpose: left out, the box from `plain` would be drawn along
  // with the rules.
  const bodyStyle = { ...plain, ...(rules && { border: undefined, bottomRule: rules.row }) };
  const footStyle = { ...plain, bold: true, color: DARK, fill: PALE };
  const body = columns.map(({ align = "left", bold }): CellStyle => ({ ...bodyStyle, align, bold }));
  return {
    head: columns.map(({ align = "left" }): CellStyle => ({ ...headStyle, align: head.align ?? align })),
    body,
    striped: stripe ? body.map((style) => ({ ...style, fill: stripe })) : body,
    foot: columns.map(({ align = "left" }): CellStyle => ({ ...footStyle, align })),
  };
}

/** The style of a cell: that of its column, with what the cell has of its own. */
export function styleOf(cell: PdfCell, style: CellStyle): CellStyle {
  if (typeof cell === "string") return style;
  const {
    bold,
    italic,
    size = style.size,
    color = style.color,
    fill = style.fill,
    align = style.align,
  } = cell;
  // Weight and slant are replaced together: a cell with only `italic: true` in a bold column is
  // not bold, while one that names neither keeps both from its column.
  const font = bold === undefined && !italic ? style : { bold, italic };
  return { ...style, bold: font.bold, italic: font.italic, size, color, fill, align };
}
