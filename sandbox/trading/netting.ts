import { roundTo } from "../../src/core/format/numbers.ts";
import { units } from "./money.ts";

/** 0 buys, 1 sells. */
export type Side = 0 | 1;

export const opposite = (side: Side): Side => (side === 0 ? 1 : 0);

export interface Fill {
  buy_sell: Side;
  qty: number;
  rate: number;
}

export interface Netting {
  /** The remaining position at its average rate; undefined if the fill closed it. */
  left: Fill | undefined;
  /** Units that the fill closed, and units that it opened or added. */
  closed: number;
  opened: number;
  /** Result of the closed units in the quote currency. */
  gain: number;
}

/** The profit of a position at `price`, in the quote currency. */
export const gainOf = ({ buy_sell, qty, rate }: Fill, price: number): number =>
  roundTo(buy_sell === 0 ? price - rate : rate - price, 8) * qty;

/**
 * The average rate is rounded to a few more decimals than the price. Results use this rounded rate, so they can be
 * checked by hand.
 */
const average = (one: Fill, other: Fill, qty: number, digit: number): number =>
  roundTo((one.qty * one.rate + other.qty * other.rate) / qty, Math.max(4, digit + 2));

/**
 * One position per account and symbol: a fill on its side adds to it; an opposite one reduces, closes or reverses
 * it.
 */
export function net(held: Fill | undefined, fill: Fill, digit: number): Netting {
  if (!held) return { left: fill, closed: 0, opened: fill.qty, gain: 0 };

  if (held.buy_sell === fill.buy_sell) {
    const qty = units(held.qty + fill.qty);
    const left = { ...held, qty, rate: average(held, fill, qty, digit) };
    return { left, closed: 0, opened: fill.qty, gain: 0 };
  }

  const closed = Math.min(held.qty, fill.qty);
  const opened = units(fill.qty - closed);
  const kept = units(held.qty - closed);
  const remaining = kept > 0 ? { ...held, qty: kept } : undefined;
  return {
    left: opened > 0 ? { ...fill, qty: opened } : remaining,
    closed,
    opened,
    gain: gainOf({ ...held, qty: closed }, fill.rate),
  };
}
