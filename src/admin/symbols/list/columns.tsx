/*
 * Defines the columns of the symbol table and the mark that the table and the cards share.
 * `termColumns` is a function because the colour of allowed symbols varies by caller, while
 * `QUOTE_COLUMNS` is fixed and can be added by lists that show prices. `markTone` is the one place
 * that turns a mark into a colour.
 */
import { text } from "@/core/read";
import { ABOVE_SUPER } from "@/core/roles";
import type { Column } from "@/core/table/columns";
import { Badge } from "@/core/ui/display/Badge";
import type { SymbolParams } from "../rows";
import { TERMS, type TermKey } from "../terms";
import { expiryText, quantityText } from "./formats";

/** The colour of allowed symbols. Blocked ones are always red. */
export type AllowTone = "buy" | "purple";

/**
 * An unmarked row gives undefined, not a tone, so callers must allow for that.
 */
export const markTone = ({ mark }: SymbolParams, allowTone: AllowTone) =>
  mark && (mark === "allow" ? allowTone : "sell");

/** `SymbolList` styles the whole row by the `data-mark` in it. */
export function MarkBadge({ row, allowTone }: { row: SymbolParams; allowTone: AllowTone }) {
  // Without a badge there is no `data-mark` either, so an unmarked row is not muted.
  if (!row.mark) return null;
  return (
    <span data-mark={row.mark} className="flex">
      <Badge tone={markTone(row, allowTone)}>{row.mark.toUpperCase()}</Badge>
    </span>
  );
}

const termColumn = (key: TermKey, title: string, joins?: number): Column<SymbolParams> => ({
  key,
  title,
  width: 48,
  joins,
  align: "right",
  // Quantities are formatted as numbers, and a null one reads "N/A". Margins are printed as they
  // came, since an amount may be text that is no number.
  cell: ({ terms }) => (TERMS[key].kind === "quantity" ? quantityText(terms[key]) : text(terms[key])),
});

export const termColumns = (allowTone: AllowTone): Column<SymbolParams>[] => [
  {
    key: "name",
    title: "Symbol",
    width: 150,
    pinned: true,
    cell: (row) => (
      <span className="flex items-center gap-2">
        <span className="rounded bg-well px-1.5 py-0.5 font-semibold">{row.name}</span>
        <MarkBadge row={row} allowTone={allowTone} />
      </span>
    ),
  },
  { key: "expiry", title: "Expiry", width: 80, cell: ({ expiry }) => expiryText(expiry) },
  termColumn("min_qty", "Min Qty"),
  termColumn("qty_per_order", "Qty Order", 4),
  termColumn("total_quantity", "Total Qty", 5),
  termColumn("margin", "M"),
  termColumn("margin_buy", "M Buy", 3),
  termColumn("margin_sell", "M Sell", 2),
  termColumn("lot_size", "Lot Size"),
];

const quoteColumn = (
  key: "bid" | "ask" | "ltp",
  title: string,
  color: string,
  joins?: number,
): Column<SymbolParams> => ({
  key,
  title,
  width: 64,
  joins,
  align: "right",
  roles: ABOVE_SUPER,
  // Prices share the quantity format with at most three decimals, so 1.23456 is shown as 1.235
  // where the device writes a decimal point.
  cell: (row) => <span className={color}>{quantityText(row[key])}</span>,
});

export const QUOTE_COLUMNS = [
  quoteColumn("bid", "Bid", "text-buy"),
  quoteColumn("ask", "Ask", "text-sell", 1),
  quoteColumn("ltp", "Ltp", "text-brand", 6),
];

/**
 * Gives the display name alone: a row named ALPHA with the symbol ALPHA27MARFUT yields just
 * "ALPHA".
 */
export const searchedName = ({ name }: SymbolParams) => [name];
