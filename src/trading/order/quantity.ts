import { numberProblem, readDecimal } from "@/core/format/decimal";
import { roundTo } from "@/core/format/numbers";
import { num, text } from "@/core/read";
import { segmentOf } from "@/core/segments";

/** What a quantity field counts: whole units, or lots with decimals. */
export type EntryMode = "qty" | "lot";

/** A quantity as its field shows it. */
export interface Quantity {
  mode: EntryMode;
  text: string;
  /**
   * The exact units behind a computed text: 100 units in lots of 30 show as 3.3333. Another lot size changes that text
   * (`shownQuantity`), never the units.
   */
  exact?: number;
  /** The typed lots behind computed units, until somebody edits these. */
  lots?: string;
}

/** One amount in units and in lots. */
export interface Amount {
  units: number;
  lots: number;
}

/** The account's limits for a symbol, in units. 0 means no limit. */
export type ContractLimits = Record<"lot_size" | "min_qty" | "qty_per_order" | "total_quantity", string>;

export const entryModeOf = (type: string): EntryMode => segmentOf(type)?.entry ?? "lot";

/** Other spellings of the segments whose orders are sent in lots. */
const SHORT_NAMES = ["comex", "crypto", "forex"];

/** Whether the orders of a symbol type carry lots; all others carry units. */
export const isSentInLots = (type: string): boolean =>
  segmentOf(type)?.sentAs === "lots" || SHORT_NAMES.includes(type);

/** The typed number, when it is one above 0. For a price, `decimals` are those of its symbol. */
export function positive(typed: string, decimals?: number): number | undefined {
  const value = readDecimal(typed, decimals) ?? 0;
  return value > 0 ? value : undefined;
}

/** Computed from the field's text each time, so that a lot size that arrives late is applied. */
export function amountOf({ mode, text, exact }: Quantity, lotSize: number): Amount | undefined {
  if (exact !== undefined) return exact > 0 ? { units: exact, lots: exact / lotSize } : undefined;
  const entered = positive(text);
  if (!entered) return undefined;
  if (mode === "lot") return { units: roundTo(entered * lotSize, 8), lots: entered };
  return Number.isInteger(entered) ? { units: entered, lots: entered / lotSize } : undefined;
}

export const orderQuantity = (type: string, { units, lots }: Amount): string =>
  text(isSentInLots(type) ? lots : units);

/** Whether the entry must be converted with the lot size before it is sent. */
export const needsLotSize = (type: string, { mode, exact }: Quantity): boolean =>
  isSentInLots(type) !== (mode === "lot" && exact === undefined);

/** The field for a number of units. */
export function quantityOfUnits(mode: EntryMode, units: number, lotSize: number): Quantity {
  const shown = mode === "qty" ? units : roundTo(units / lotSize, 4);
  return { mode, text: String(shown), exact: units };
}

/** The field at the lot size that is known by now, which may differ from the one that its text was computed with. */
export const shownQuantity = (quantity: Quantity, lotSize: number): Quantity =>
  quantity.exact === undefined
    ? quantity
    : { ...quantity, ...quantityOfUnits(quantity.mode, quantity.exact, lotSize) };

/** Converts the field to another entry mode. */
export function inMode(quantity: Quantity, mode: EntryMode, lotSize: number): Quantity {
  // The lot size may have changed since they were typed.
  if (mode === "lot" && quantity.lots) return { mode, text: quantity.lots };
  const amount = amountOf(quantity, lotSize);
  if (!amount) return { mode, text: "" };
  const shown = quantityOfUnits(mode, mode === "qty" ? Math.round(amount.units) : amount.units, lotSize);
  return mode === "qty" && quantity.exact === undefined ? { ...shown, lots: quantity.text } : shown;
}

/**
 * The quantity after a change of symbol, whose own modes are given. Mode and text stay within a class of symbols (entered
 * in units, or in lots). When the class changes the mode, the field is emptied: 300 units must not become 300 lots.
 */
export function switchedQuantity({ mode, text }: Quantity, from: EntryMode, to: EntryMode): Quantity {
  const next = from === to ? mode : to;
  return { mode: next, text: next === mode ? text : "" };
}

/** One press on + or −, which leaves a text that is no number as it is. */
export function steppedQuantity(
  { mode, text: typed }: Quantity,
  direction: 1 | -1,
  lotSize: number,
): Quantity {
  if (numberProblem(typed)) return { mode, text: typed };
  const current = readDecimal(typed) ?? 0;
  if (mode === "qty") return { mode, text: String(Math.max(1, Math.trunc(current) + direction * lotSize)) };
  const step = current < 1 || lotSize < 10 ? 0.01 : 1;
  return { mode, text: String(Math.max(0.01, roundTo(current + direction * step, 4))) };
}

/** A limit formatted in lots. */
export const inLots = (units: string, lotSize: number): string => (num(units) / lotSize).toFixed(2);

const NO_DECIMALS = "Decimal quantity is not allowed in Qty mode";
const WHOLE_NUMBERS_ONLY = `${NO_DECIMALS}. Whole numbers only.`;

/** A refusal as it stands under the field; its toast has the full text. */
export const inlineRefusal = (refusal: string): string =>
  refusal === WHOLE_NUMBERS_ONLY ? NO_DECIMALS : refusal;

/** The warning shown while typing; it does not block the order. */
export function quantityWarning(
  quantity: Quantity,
  lotSize: number,
  limits: ContractLimits | undefined,
): string {
  const { mode, text: typed } = quantity;
  if (!typed.trim()) return "";
  const isLots = mode === "lot";
  const amount = amountOf(quantity, lotSize);
  if (!amount) {
    const value = readDecimal(typed);
    if (!isLots) return Number.isInteger(value) ? "Quantity must be at least 1" : WHOLE_NUMBERS_ONLY;
    if (value === undefined) return numberProblem(typed);
    // Typing 0.05 passes through "0." and "0.0".
    return /^0?\.0?$/.test(typed) ? "" : "Lot must be greater than 0";
  }
  const { min_qty = "0", qty_per_order = "0" } = limits ?? {};
  if (isLots && typed.endsWith(".")) return "";
  if (num(min_qty) > 0 && amount.units < num(min_qty))
    return isLots ? `Min lot: ${inLots(min_qty, lotSize)}` : `Min required: ${min_qty}`;
  if (num(qty_per_order) > 0 && amount.units > num(qty_per_order))
    return isLots ? `Max lot: ${inLots(qty_per_order, lotSize)}` : `Max per order: ${qty_per_order}`;
  return "";
}

/** Why a quantity cannot be ordered within the limits; "" when it can. */
export function quantityRefusal(
  quantity: Quantity,
  lotSize: number,
  limits: ContractLimits | undefined,
): string {
  const { mode, text: typed } = quantity;
  const isLots = mode === "lot";
  const amount = amountOf(quantity, lotSize);
  if (!amount) {
    if (isLots) return "Please enter a valid lot (e.g. 0.01, 0.05, 1)";
    return positive(typed) ? WHOLE_NUMBERS_ONLY : "Please enter a valid quantity (min: 1)";
  }
  const both = (units: string) => `${units} (${isLots ? `${num(units) / lotSize} Lots` : `${units} Qty`})`;
  const { min_qty = "0", qty_per_order = "0" } = limits ?? {};
  if (num(min_qty) > 0 && amount.units < num(min_qty)) return `Minimum quantity required is ${both(min_qty)}`;
  if (num(qty_per_order) > 0 && amount.units > num(qty_per_order))
    return `Maximum quantity per order is ${both(qty_per_order)}`;
  return "";
}
