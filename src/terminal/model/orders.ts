import { pipSize, priceText } from "@/chart";
import type { QuoteTick } from "@/core/channel/quotes";
import { numberProblem, readDecimal } from "@/core/format/decimal";
import { fixed } from "@/core/format/numbers";
import { exitPrice, oppositeSide, type Side } from "@/core/valuation/positions";
import { capitalised, type PendingType, pendingTypeText } from "./deals";
import type { Listing } from "./instruments";

/** What a new order can be: its side is always known. */
export type SidedType = PendingType & { side: Side };

/** Undefined is a market order, whose side is that of the pressed button. */
export const ORDER_TYPES: readonly (SidedType | undefined)[] = [
  undefined,
  { side: "buy", kind: "limit" },
  { side: "sell", kind: "limit" },
  { side: "buy", kind: "stop" },
  { side: "sell", kind: "stop" },
];

export const typeLabel = (type: PendingType | undefined): string =>
  type ? capitalised(pendingTypeText(type)) : "Market Execution";

/** The ask for a buy and the bid for a sell, else the last price. */
export const entryPrice = (side: Side, quote: QuoteTick): number | undefined =>
  exitPrice(oppositeSide(side), quote);

export const hasWholeLots = ({ type }: Listing): boolean => ["nse", "nse_cash", "sgx"].includes(type);

/** Five ticks for prices of up to two decimals, `fineTicks` for finer ones. */
export const priceStep = (digits: number, fineTicks = 1): number =>
  pipSize(digits) * (digits <= 2 ? 5 : fineTicks);

/** A field's text after a press on + or −, which leaves a text that is no number as it is. */
export const stepped = (typed: string, step: number, decimals: number): string =>
  numberProblem(typed, false, decimals)
    ? typed
    : fixed(Math.max(0, (readDecimal(typed) ?? 0) + step), decimals);

/** Why a pending order at this price would be on the wrong side of the market; "" when it is not, or without a quote. */
export function wrongSideMessage(type: PendingType, price: number, quote: QuoteTick, digits: number): string {
  const current = type.side && entryPrice(type.side, quote);
  if (!current || price <= 0) return "";
  const waitsBelow = (type.side === "buy") === (type.kind === "limit");
  if (waitsBelow ? price < current : price > current) return "";
  const word = waitsBelow ? "below" : "above";
  return `${typeLabel(type)} must be ${word} the current price ${priceText(current, digits)}`;
}
