/*
 * Sums the positions per side in one pass, and finds the net quantity and the largest position on
 * the way.
 */
import { QUANTITY_DECIMALS, roundTo } from "@/core/format/numbers";
import type { Position } from "@/portfolio";

interface SideTotal {
  count: number;
  qty: number;
}

export interface Quantities {
  buy: SideTotal;
  sell: SideTotal;
  net: number;
  /** The position with the largest quantity; the first of equals. */
  top: { symbol: string; qty: number };
}

/** Drops the floating-point error of summed fractions. */
const roundQty = (qty: number): number => roundTo(qty, QUANTITY_DECIMALS);

export function quantitiesOf(positions: readonly Position[]): Quantities {
  const totals = { buy: { count: 0, qty: 0 }, sell: { count: 0, qty: 0 } };
  let top = { symbol: "-", qty: 0 };
  for (const { side, qty, symbol } of positions) {
    totals[side].count += 1;
    // Rounding at each step keeps the error from building up: 0.1 + 0.2 gives 0.30000000000000004
    // before it.
    totals[side].qty = roundQty(totals[side].qty + qty);
    if (qty > top.qty) top = { symbol, qty };
  }
  return { ...totals, net: roundQty(totals.buy.qty - totals.sell.qty), top };
}
