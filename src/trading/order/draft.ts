import type { PlacedOrder } from "@/core/placed-order";
import { text } from "@/core/read";
import type { SymbolFields } from "@/core/symbols/record";
import { findSymbol } from "@/core/symbols/symbols";
import type { Side } from "@/core/valuation/positions";
import { type OrderKind, UNKNOWN_SIDE } from "../actions";
import {
  type EntryMode,
  entryModeOf,
  needsLotSize,
  positive,
  type Quantity,
  quantityOfUnits,
} from "./quantity";

/** What the user has chosen and typed for an order. */
export interface Draft {
  side: Side | undefined;
  kind: OrderKind;
  price: string;
  /** The phone's limit and stop fields keep their text while another order kind is selected. */
  keptPrices: Record<"limit" | "stop", string>;
  quantity: Quantity;
  /** The field warns about the limits only for a typed quantity, not a computed one. */
  isTyped: boolean;
  /** The validation error of the last submit. */
  refusal: string;
}

const isFilled = (value: unknown): boolean => value !== undefined && value !== null && value !== "";

/** Fills in the symbol's fields that position and order records lack. */
export const withSymbolFields = (record: SymbolFields): SymbolFields => ({
  ...findSymbol(record.symbol_id),
  ...Object.fromEntries(Object.entries(record).filter(([, value]) => isFilled(value))),
});

const NO_PRICES = { limit: "0.00", stop: "0.00" };

/** A price belongs to one order, with its symbol and side. */
export const NO_PRICE: Pick<Draft, "price" | "keptPrices"> = { price: "", keptPrices: NO_PRICES };

const defaultModeOf = (record: SymbolFields) => entryModeOf(text(withSymbolFields(record).type));

/** A new order starts as a market order; a modification starts with the pending order's values. */
export function openingDraft(record: SymbolFields, side: Side | undefined, pending?: PlacedOrder): Draft {
  const price = pending?.price ? text(pending.price) : "";
  return {
    side: pending?.side ?? side,
    kind: pending?.kind ?? "market",
    price,
    keptPrices: price ? { limit: price, stop: price } : NO_PRICES,
    quantity: { mode: defaultModeOf(record), text: "" },
    isTyped: false,
    refusal: "",
  };
}

/**
 * The draft after a symbol switch. Mode and quantity stay within a class of symbols (entered in units, or in lots).
 * When the class changes the mode, the field is emptied: 300 units must not become 300 lots. So is the price, which
 * belongs to the other symbol.
 */
export function switchedDraft({ quantity, ...draft }: Draft, from: SymbolFields, to: SymbolFields): Draft {
  const mode = defaultModeOf(from) === defaultModeOf(to) ? quantity.mode : defaultModeOf(to);
  return {
    ...draft,
    refusal: "",
    ...NO_PRICE,
    quantity: { mode, text: mode === quantity.mode ? quantity.text : "" },
  };
}

/** A change of the quantity also ends the message about the last one. */
export const withQuantity = (quantity: Quantity, isTyped = false): Partial<Draft> => ({
  quantity,
  isTyped,
  refusal: "",
});

/** Another kind of order. It has its own price: that of a stop loss lies on the wrong side of the market for a limit. */
export const withKind = ({ keptPrices }: Draft, kind: OrderKind): Partial<Draft> => ({
  kind,
  price: kind === "market" || !positive(keptPrices[kind]) ? "" : keptPrices[kind],
});

export const withPrice = ({ kind, keptPrices }: Draft, price: string): Partial<Draft> => ({
  price,
  keptPrices: { ...keptPrices, [kind]: price },
});

/**
 * The quantity of a pending order. It keeps its exact units, even when they are no whole number of lots, and shows
 * nothing while they cannot be converted to lots.
 */
export function pendingQuantity(
  { qty }: PlacedOrder,
  mode: EntryMode,
  { lotSize, isLotSizeKnown }: { lotSize: number; isLotSizeKnown: boolean },
): Quantity {
  const quantity = quantityOfUnits(mode, qty, lotSize);
  return isLotSizeKnown || mode === "qty" ? quantity : { ...quantity, text: "" };
}

/** Why a draft cannot be sent as an order of this side; "" when it can. `quantityProblem` is its layout's own check. */
export function draftRefusal(
  { kind, price, quantity }: Draft,
  side: Side | undefined,
  { type, isLotSizeFinal, decimals }: { type: string; isLotSizeFinal: boolean; decimals?: number },
  quantityProblem: string,
): string {
  if (!type || (!isLotSizeFinal && needsLotSize(type, quantity)))
    return "The terms of this symbol are not known yet. Please try again.";
  if (quantityProblem) return quantityProblem;
  if (kind !== "market" && !positive(price, decimals)) return "Please enter a valid target execution price";
  return side ? "" : UNKNOWN_SIDE;
}
