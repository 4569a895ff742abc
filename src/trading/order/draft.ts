import type { Problem } from "@/core/api/submit";
import type { PlacedOrder } from "@/core/placed-order";
import { text } from "@/core/read";
import { completeInstrument, type Instrument } from "@/core/symbols/instruments";
import { findSymbol } from "@/core/symbols/symbols";
import type { Side } from "@/core/valuation/positions";
import { type OrderKind, TERMS_UNKNOWN, UNKNOWN_SIDE } from "../actions";
import {
  type EntryMode,
  entryModeOf,
  needsLotSize,
  positive,
  type Quantity,
  quantityOfUnits,
  switchedQuantity,
} from "./quantity";

/** What the user has chosen and typed for an order. */
export interface Draft {
  side: Side | undefined;
  kind: OrderKind;
  /** What was typed for each kind. A stop loss lies on the wrong side of the market for a limit. */
  prices: Partial<Record<"limit" | "stop", string>>;
  quantity: Quantity;
  /** The field warns about the limits only for a typed quantity, not a computed one. */
  isTyped: boolean;
  /** The validation error of the last submit. */
  refusal: string;
}

/** Fills in what position and order records lack of their symbol. */
export const completed = ({ record, symbolId }: Instrument): Instrument =>
  completeInstrument(record, findSymbol(symbolId));

const defaultModeOf = (symbol: Instrument) => entryModeOf(completed(symbol).type);

/** A new order starts as a market order. */
export const openingDraft = (symbol: Instrument, side: Side | undefined, pending?: PlacedOrder): Draft => ({
  side: pending?.side ?? side,
  kind: pending?.kind ?? "market",
  prices: {},
  quantity: { mode: defaultModeOf(symbol), text: "" },
  isTyped: false,
  refusal: "",
});

/** The draft of the next order in the same symbol. */
export const nextDraft = (draft: Draft): Draft => ({
  ...draft,
  ...withQuantity({ mode: draft.quantity.mode, text: "" }),
  prices: {},
});

/** The draft after a symbol switch. The price belongs to the other symbol. */
export const switchedDraft = (draft: Draft, from: Instrument, to: Instrument): Draft => ({
  ...draft,
  refusal: "",
  prices: {},
  quantity: switchedQuantity(draft.quantity, defaultModeOf(from), defaultModeOf(to)),
});

/** A change of the quantity also ends the message about the last one. */
export const withQuantity = (
  quantity: Quantity,
  isTyped = false,
): Pick<Draft, "quantity" | "isTyped" | "refusal"> => ({
  quantity,
  isTyped: isTyped && quantity.text !== "",
  refusal: "",
});

/** The price of the chosen kind: as typed, else that of the pending order. */
export const priceOf = ({ kind, prices }: Draft, pending?: PlacedOrder): string =>
  kind === "market" ? "" : (prices[kind] ?? text(pending?.price || ""));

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

/** Why an order cannot be sent; undefined when it can. `quantityProblem` is its layout's own check. */
export function orderProblem(
  { side, kind, quantity }: Draft,
  price: string,
  { type, isLotSizeFinal, decimals }: { type: string; isLotSizeFinal: boolean; decimals?: number },
  quantityProblem: string,
): Problem<"quantity" | "price"> | undefined {
  if (!type || (!isLotSizeFinal && needsLotSize(type, quantity))) return [TERMS_UNKNOWN];
  if (quantityProblem) return [quantityProblem, "quantity"];
  if (kind !== "market" && !positive(price, decimals))
    return ["Please enter a valid target execution price", "price"];
  return side ? undefined : [UNKNOWN_SIDE];
}
