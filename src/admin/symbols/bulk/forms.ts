/*
 * Describes the variants of the bulk editor as data, so that the code around them needs no
 * branches for each. A form names its editable fields, the ways to apply a multiplier, its texts,
 * and the functions that choose rows and save one. saveDraft calls `save` for each marked row and
 * builds its messages from the form's texts.
 */
import { type SaveTerms, saveRuleInBulk, saveSymbol } from "../actions";
import { contractRows, ruledRows, type SymbolParams } from "../rows";
import { offOn, STATUS_FIELD, type TermField } from "../terms";
import type { MultiplierMode } from "./edits";

/** What differs between the bulk editor of the viewer's own symbols and that of an account below. */
export interface BulkForm {
  title: string;
  subtitle: string;
  /**
   * The order matters: it is that of the columns, and editProblem reports the first faulty field
   * of a row in it.
   */
  fields: readonly TermField[];
  /**
   * The type demands at least one mode, so the first can be used without a check.
   */
  modes: readonly [MultiplierMode, ...MultiplierMode[]];
  applyLabel: string;
  acceptsZero: boolean;
  invalidMultiplier: string;
  /** One row for each request. */
  rowsOf: (rows: readonly SymbolParams[]) => SymbolParams[];
  /**
   * Gets the row with its terms as read at the start of the save, and the row's changes apart from
   * them.
   */
  save: SaveTerms;
  /**
   * saveDraft calls this when some rows were saved but not all, with the number saved.
   */
  savedText: (count: number) => string;
  /** For a refusal without a reason. */
  refusedText: string;
}

/**
 * In a cell, the text for no limit and a loaded amount both take precedence over a placeholder
 * given here.
 */
const LIMITS_AND_MARGINS: TermField[] = [
  { key: "min_qty", label: "Min Qty" },
  { key: "qty_per_order", label: "Max Order Qty" },
  { key: "total_quantity", label: "Total Qty" },
  { key: "margin", label: "Margin" },
  { key: "margin_buy", label: "Margin Buy", placeholder: "0" },
  { key: "margin_sell", label: "Margin Sell", placeholder: "0" },
];

/**
 * None of these has `sets`, so the figure is multiplied by each row's lot size: 5 with lots of 75
 * gives 375. A lot size of 0 counts as 1.
 */
const LOT_MODES = [
  { value: "per_order", key: "qty_per_order", label: "Qty per Order (Lot × Multiplier)" },
  { value: "total_order", key: "total_quantity", label: "Total Quantity (Lot × Multiplier)" },
  { value: "min_qty", key: "min_qty", label: "Min Qty (Lot × Multiplier)" },
] as const;

/**
 * Unlike the account forms, this one can change the lot size. Its last two modes have `sets` and
 * write the figure as it is, the same for all rows.
 */
const own: BulkForm = {
  title: "Bulk Symbol Parameters Editor",
  subtitle: "Edit symbols in bulk or individually. Only modified rows will be sent to the backend.",
  fields: [
    { key: "lot_size", label: "Lot Size" },
    ...LIMITS_AND_MARGINS,
    STATUS_FIELD,
    { key: "only_sq", label: "Only SQ", choices: offOn("Normal", "SQ Only") },
    { key: "only_sq_day", label: "Only SQ Day", placeholder: "0" },
  ],
  modes: [
    ...LOT_MODES,
    { value: "lot_size", key: "lot_size", label: "Lot Size (Set to Value)", sets: "lot size" },
    { value: "only_sq_day", key: "only_sq_day", label: "Only SQ Day (Set to Value)", sets: "only sq day" },
  ],
  applyLabel: "Apply",
  acceptsZero: true,
  invalidMultiplier: "Please enter a valid numeric value",
  rowsOf: contractRows,
  save: saveSymbol,
  savedText: (count) => `Successfully updated ${count} edited symbol(s)`,
  refusedText: "Failed to update edited symbols",
};

/**
 * The flag steers both the subtitle and the field list, which keeps the two in agreement.
 */
const accountForm = (withBrokerage: boolean): BulkForm => ({
  title: "User Script Parameters Editor",
  subtitle: `Bulk edit min qty, order limits, margins, block/allow status${withBrokerage ? " and brokerage" : ""}. Only edited rows are updated.`,
  fields: [
    ...LIMITS_AND_MARGINS,
    { key: "block", label: "Block", choices: offOn("0 (Normal)", "1 (Blocked)") },
    { key: "allow", label: "Allow", choices: offOn("0 (Normal)", "1 (Allowed)") },
    ...(withBrokerage ? [{ key: "brokerage", label: "Brokerage" } as const] : []),
  ],
  modes: LOT_MODES,
  applyLabel: "Apply Multiplier",
  acceptsZero: false,
  invalidMultiplier: "Please enter a valid numeric multiplier",
  rowsOf: ruledRows,
  save: saveRuleInBulk,
  savedText: (count) => `Successfully updated ${count} user symbol(s)`,
  refusedText: "Failed to update user symbol configurations",
});

export const BULK_FORMS = { own, staff: accountForm(false), client: accountForm(true) };
