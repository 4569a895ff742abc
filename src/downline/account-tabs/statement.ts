import { type AccountRef, accountAt } from "@/core/accounts/chain";
import { levelsBelow } from "@/core/accounts/levels";
import { GAIN, LOSS } from "@/core/documents/colours";
import { type DocumentColumn, serialColumn } from "@/core/documents/columns";
import type { TableStyle } from "@/core/documents/pdf";
import type { StatementLayout } from "@/core/documents/statement";
import { digitsOf, fixed, QUANTITY_DECIMALS, sumOf } from "@/core/format/numbers";
import { dateText } from "@/core/format/periods";
import { text } from "@/core/read";
import { type Deal, plainRate } from "@/portfolio";
import type { TabAccount } from "./account";

/** What the statements of positions and of trades have in common. */

export const sheetLabel = ({ username, name, user_id }: TabAccount): string =>
  username || name || `User_${user_id}`;

export const paperLabel = ({ username, name, user_id }: TabAccount): string =>
  username || name || `User #${user_id}`;

/** Two decimals, or more where the symbol has more. */
export const statementRate = ({ digits }: Deal, rate: number): string =>
  digits === undefined ? plainRate(rate) : fixed(rate, Math.max(2, digitsOf(digits)));

const accountText = ({ id, username }: AccountRef): string =>
  username && id ? `${username} (#${id})` : username || "—";

/** The levels leave these tables no spare room, so every column names its width. */
export type StatementColumn<Row> = DocumentColumn<Row> & { paperWidth: number };

interface StatementColumns<Row> {
  /** The role of the statement's account. */
  role: number;
  symbolTitle: string;
  /** The columns after the quantity. */
  own: readonly StatementColumn<Row>[];
  /** Of the columns before those, in millimetres. */
  paperWidths: Record<"number" | "level" | "symbol" | "expiry" | "side" | "qty", number>;
  /**
   * In characters, from the second column on, however many of them are levels. A column with a `sheetWidth` of its own
   * takes none of these, so a new one does not shift them.
   */
  sheetWidths: readonly number[];
}

export function statementColumns<Row extends Deal>({
  role,
  symbolTitle,
  own,
  paperWidths,
  sheetWidths,
}: StatementColumns<Row>): StatementColumn<Row>[] {
  const levels = levelsBelow(role).map(({ key, word }) => ({
    title: word,
    value: (deal: Row) => accountText(accountAt(deal, key)),
    paperWidth: paperWidths.level,
  }));
  const columns: StatementColumn<Row>[] = [
    { ...serialColumn(), paperWidth: paperWidths.number },
    ...levels,
    { title: symbolTitle, value: ({ symbol }) => symbol || "—", paperWidth: paperWidths.symbol },
    {
      title: "Expiry",
      value: ({ expiry }) => dateText(expiry, "DD-MMM-YYYY") || "—",
      paperWidth: paperWidths.expiry,
    },
    {
      title: "Side",
      value: ({ side }) => side.toUpperCase(),
      bold: true,
      color: ({ side }) => (side === "buy" ? GAIN : LOSS),
      paperWidth: paperWidths.side,
    },
    {
      title: "Qty",
      align: "right",
      value: ({ qty }) => qty,
      paperText: ({ qty }) => text(qty),
      total: (rows) => sumOf(rows, ({ qty }) => Math.abs(qty), QUANTITY_DECIMALS),
      paperWidth: paperWidths.qty,
    },
    ...own,
  ];
  const widths = sheetWidths.values();
  return columns.map((column) => ({ ...column, sheetWidth: column.sheetWidth ?? widths.next().value }));
}

const PAGE_WIDTH = 297;

/** With many level columns the table is set smaller, since a narrower column would break a figure over two lines. */
export function fittedLayout<Row>(
  layout: StatementLayout,
  columns: readonly StatementColumn<Row>[],
): StatementLayout {
  const needed = sumOf(columns, ({ paperWidth }) => paperWidth);
  const scale = Math.min(1, (PAGE_WIDTH - 2 * layout.margin) / needed);
  const scaled = ({ size, padding }: Pick<TableStyle, "size" | "padding"> = {}) => ({
    size: size && size * scale,
    padding: typeof padding === "number" ? padding * scale : padding,
  });
  const { table } = layout;
  return { ...layout, table: { ...table, ...scaled(table), head: { ...table.head, ...scaled(table.head) } } };
}
