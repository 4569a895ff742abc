import { type Fields, flag, text } from "@/core/read";
import { findSymbol } from "@/core/symbols/symbols";
import type { Side } from "@/core/valuation/positions";
import { type OrderKind, pendingKindOf, pendingPrice } from "../actions/orders";
import { entryModeOf, type Quantity } from "./quantity";

/** What the user has chosen and typed for an order. */
export interface Draft {
  side: Side | undefined;
  kind: OrderKind;
  price: string;
  /** What a phone's price fields show while they wait for their kind. */
  keptPrices: Record<"limit" | "stop", string>;
  quantity: Quantity;
  /** The quantity was typed, not worked out: only then does the field warn of the limits. */
  isTyped: boolean;
  /** Why the last try was not sent. */
  refusal: string;
}

const isFilled = (value: unknown): boolean => value !== undefined && value !== null && value !== "";

/** Positions and orders say less of their symbol than the symbol lists do. */
export const completed = (record: Fields): Fields => ({
  ...findSymbol(record.symbol_id),
  ...Object.fromEntries(Object.entries(record).filter(([, value]) => isFilled(value))),
});

const SIDES = new Map<string, Side>([
  ["0", "buy"],
  ["1", "sell"],
]);

/** A new order starts at the market; a change of a waiting one starts with what that order says. */
export function openingDraft(record: Fields, side: Side | undefined): Draft {
  const isModify = flag(record.pending_edit);
  const price = isModify ? pendingPrice(record) : "";
  return {
    side: (isModify && SIDES.get(text(record.buy_sell))) || side,
    kind: isModify ? pendingKindOf(record) : "market",
    price,
    keptPrices: { limit: price || "0.00", stop: price || "0.00" },
    quantity: { mode: entryModeOf(text(completed(record).type)), text: "" },
    isTyped: false,
    refusal: "",
  };
}

/** The draft on another symbol. Units typed for one must not become as many lots of the other. */
export function onSymbol({ quantity, ...draft }: Draft, record: Fields): Draft {
  const mode = entryModeOf(text(completed(record).type));
  return { ...draft, refusal: "", quantity: { mode, text: mode === quantity.mode ? quantity.text : "" } };
}
