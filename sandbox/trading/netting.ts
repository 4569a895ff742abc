import { roundTo } from "../../src/core/format/numbers.ts";
import { toMicros, units } from "./money.ts";

/** 0 buys, 1 sells. */
export type Side = 0 | 1;

export const opposite = (side: Side): Side => (side === 0 ? 1 : 0);

export interface Fill {
  buy_sell: Side;
  qty: number;
  rate: number;
}

/** What an account holds of one symbol. */
export interface Holding extends Fill {
  /** What was paid or received for it, in millionths of the quoted money. The average `rate` is for reading only. */
  cost: number;
}

export interface Netting {
  /** What is held afterwards; nothing when the fill closed it all. */
  left: Holding | undefined;
  /** Units that the fill took from the holding, and units that it opened or added. */
  closed: number;
  opened: number;
  /** Result of the closed units in millionths of the quoted money. */
  gain: number;
}

const open = (fill: Fill, qty: number): Holding => ({ ...fill, qty, cost: toMicros(qty * fill.rate) });

/**
 * One holding for each account and symbol: fills of its side add up, others reduce, close or turn it. Closed units
 * take their part of the cost along and the last ones take the rest, so over its life a holding gains exactly what
 * was received less what was paid.
 */
export function net(holding: Holding | undefined, fill: Fill, digit: number): Netting {
  if (!holding) return { left: open(fill, fill.qty), closed: 0, opened: fill.qty, gain: 0 };

  if (holding.buy_sell === fill.buy_sell) {
    const qty = units(holding.qty + fill.qty);
    const rate = roundTo((holding.qty * holding.rate + fill.qty * fill.rate) / qty, digit + 4);
    const cost = holding.cost + toMicros(fill.qty * fill.rate);
    return { left: { ...holding, qty, rate, cost }, closed: 0, opened: fill.qty, gain: 0 };
  }

  const closed = Math.min(holding.qty, fill.qty);
  const opened = units(fill.qty - closed);
  const kept = units(holding.qty - closed);
  const cost = kept === 0 ? holding.cost : roundTo((holding.cost * closed) / holding.qty, 0);
  const value = toMicros(closed * fill.rate);
  const gain = holding.buy_sell === 0 ? value - cost : cost - value;
  const remaining = kept > 0 ? { ...holding, qty: kept, cost: holding.cost - cost } : undefined;
  return { left: opened > 0 ? open(fill, opened) : remaining, closed, opened, gain };
}
